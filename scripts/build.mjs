/*
 * Exports the app with Expo and keeps finished browser builds in dist, under names made from a
 * hash of their sources. A build runs in a temporary folder, where its scripts are reworked and
 * compressed, and gets its final name at the very end. So a folder with a final name is a complete
 * build and can be handed out again at once.
 */
import { createHash } from "node:crypto";
import { existsSync, readdirSync, readFileSync, renameSync, rmSync, statSync } from "node:fs";
import { readFile, writeFile } from "node:fs/promises";
import { join } from "node:path";
import { promisify } from "node:util";
import { brotliCompress, gzip as gzipCompress } from "node:zlib";
import { askAtOnce, loadSharedCodeLate } from "./lateCode.mjs";
import { ROOT, run } from "./setup.mjs";

const brotli = promisify(brotliCompress);
const gzip = promisify(gzipCompress);

const EXPO_ENV = { EXPO_OFFLINE: "1", EXPO_NO_TELEMETRY: "1", CI: "1" };

/**
 * For ["web"] the arguments become -p web. APP_ROOT tells the bundler's configuration which root
 * to use, and a caller's `env` comes last, so it can override the defaults.
 */
export function exportApp(platforms, folder, { root = "app", env = {}, flags = [] } = {}) {
  const chosen = platforms.flatMap((platform) => ["-p", platform]);
  return run("node_modules/.bin/expo", ["export", ...chosen, ...flags, "--output-dir", folder], {
    env: { ...EXPO_ENV, NODE_ENV: "production", APP_ROOT: root, ...env },
  });
}

const ROOTS = { app: "the app", gallery: "the gallery of controls", bare: "a bare app" };

/**
 * Builds the app, or one of the other roots, for the browser, unless these very sources were built before, and
 * gives the folder. Every build has a folder of its own, so that a server that still runs keeps the files it serves.
 */
export async function buildPages(root = "app") {
  const builds = join(ROOT, "dist");
  const folder = join(builds, `${root}-${sourceStamp()}`);
  if (existsSync(folder)) return folder;
  console.log(`Building ${ROOTS[root]} for the browser…`);
  // The process id keeps builds that run side by side apart. It lies in the same parent folder, so
  // finishing takes just a rename.
  const unfinished = join(builds, `unfinished-${root}-${process.pid}`);
  const { code, output } = await exportApp(["web"], unfinished, { root });
  if (code !== 0) {
    rmSync(unfinished, { recursive: true, force: true });
    throw new Error(`Building ${ROOTS[root]} failed.\n${output.trim()}`);
  }
  const needsOf = loadSharedCodeLate(unfinished);
  if (root === "app") askAtOnce(unfinished, needsOf);
  // Has to follow the work on the scripts, or the compressed forms would hold an earlier state
  // than the files beside them.
  await compress(unfinished);
  // Somebody else may have built the same in the meantime.
  if (existsSync(folder)) rmSync(unfinished, { recursive: true });
  else renameSync(unfinished, folder);
  removeOldBuilds(builds);
  return folder;
}

/** Puts the compressed forms of each file beside it, for the server to choose from. */
async function compress(folder) {
  const files = readdirSync(folder, { recursive: true }).filter((name) => /\.(js|html|ttf|svg)$/.test(name));
  // `packed` is a promise of the compressed bytes, awaited here before the file is written.
  const pack = async (file, ending, packed) => writeFile(`${file}.${ending}`, await packed);
  await Promise.all(
    files.map(async (name) => {
      const file = join(folder, name);
      const content = await readFile(file);
      await pack(file, "br", brotli(content));
      await pack(file, "gz", gzip(content, { level: 9 }));
    }),
  );
}

/**
 * Whatever shapes a browser build belongs in here. A change to a file that is not listed leaves
 * the stamp as it is, and the old build is used again.
 */
const SOURCES = [
  "scripts/build.mjs",
  "scripts/lateCode.mjs",
  "scripts/avatarPage.js",
  "backend/content/commonWords.txt",
  "backend/content/taughtWords.tsv",
  "src",
  "public",
  "index.ts",
  "journeys/support/BareApp.tsx",
  "journeys/support/BareList.tsx",
  "journeys/support/bareRoot.ts",
  "app.config.js",
  "babel.config.js",
  "metro.config.js",
  "tsconfig.json",
  "package-lock.json",
  "patches",
];

/**
 * Hashes the paths along with the contents, so a renamed file counts as a change. Names are sorted
 * to give the same stamp whatever order the system lists them in. Tests are left out, and so is
 * built.js, which the build itself writes from sources that are hashed anyway.
 */
function sourceStamp() {
  const hash = createHash("sha256");
  const add = (path) => {
    if (!existsSync(join(ROOT, path))) return;
    if (statSync(join(ROOT, path)).isDirectory()) {
      for (const name of readdirSync(join(ROOT, path)).sort()) add(join(path, name));
    } else if (!/\.test\.tsx?$|\/built\.js$/.test(path)) {
      hash.update(path).update(readFileSync(join(ROOT, path)));
    }
  };
  for (const path of SOURCES) add(path);
  // Settings from the environment change a build too. Their names are picked out of the
  // configuration's text: for `env.APP_ENV` the name and its current value go into the hash, and
  // an unset one counts as empty.
  const config = readFileSync(join(ROOT, "app.config.js"), "utf8");
  for (const [, name] of config.matchAll(/env\.([A-Z_]+)/g))
    hash.update(`${name}=${process.env[name] ?? ""}`);
  return hash.digest("hex").slice(0, 12);
}

/**
 * Keeps the eight folders changed last, of all roots together and with unfinished ones among them.
 * Of eleven, the three oldest go.
 */
function removeOldBuilds(builds) {
  const age = (name) => statSync(join(builds, name)).mtimeMs;
  const old = readdirSync(builds)
    .sort((a, b) => age(b) - age(a))
    .slice(8);
  for (const name of old) rmSync(join(builds, name), { recursive: true, force: true });
}
