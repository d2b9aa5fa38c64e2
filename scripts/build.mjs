import { createHash } from "node:crypto";
import { existsSync, readdirSync, readFileSync, renameSync, rmSync, statSync, writeFileSync } from "node:fs";
import { readFile, writeFile } from "node:fs/promises";
import { join } from "node:path";
import { promisify } from "node:util";
import { brotliCompress, gzip as gzipCompress } from "node:zlib";
import { ROOT, run } from "./setup.mjs";

const brotli = promisify(brotliCompress);
const gzip = promisify(gzipCompress);

const EXPO_ENV = { EXPO_OFFLINE: "1", EXPO_NO_TELEMETRY: "1", CI: "1" };

export function exportApp(platforms, folder, { root = "app", env = {} } = {}) {
  const chosen = platforms.flatMap((platform) => ["-p", platform]);
  return run("npx", ["expo", "export", ...chosen, "--output-dir", folder], {
    env: { ...EXPO_ENV, NODE_ENV: "production", EXPO_PUBLIC_ROOT: root, ...env },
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
  const unfinished = join(builds, `unfinished-${root}-${process.pid}`);
  const { code, output } = await exportApp(["web"], unfinished, { root });
  if (code !== 0) {
    rmSync(unfinished, { recursive: true, force: true });
    throw new Error(`Building ${ROOTS[root]} failed.\n${output.trim()}`);
  }
  loadSharedCodeLate(unfinished);
  if (root === "app") askAtOnce(unfinished);
  await compress(unfinished);
  // Somebody else may have built the same in the meantime.
  if (existsSync(folder)) rmSync(unfinished, { recursive: true });
  else renameSync(unfinished, folder);
  removeOldBuilds(builds);
  return folder;
}

/**
 * What several screens share, the bundler puts into a file that the page loads at once, however late those screens
 * come. Here it comes with the first of them; dictionaries need none of it.
 */
function loadSharedCodeLate(folder) {
  const file = join(folder, "index.html");
  const page = readFileSync(file, "utf8").replace(
    /<script src="([^"]*\/__common-[^"]*)" defer><\/script>/,
    (_, shared) => {
      nameSharedCode(folder, shared);
      return `<script>{
      let load;
      const isDictionary = (path) => /\\/[a-z]{2}(-[A-Z]{2})?-\\w+\\.js$/.test(path);
      Object.defineProperty(window, "__loadBundleAsync", {
        set: (original) => { load = original; },
        get: () => (path) => path === "${SHARED}"
          ? load("${shared}")
          : Promise.all([isDictionary(path) || load("${shared}"), load(path)]),
      });
    }</script>`;
    },
  );
  writeFileSync(file, page);
}

const SHARED = "shared";

/**
 * The bundler takes shared code for loaded and gives an `import()` of it no file to wait for. The first script, which
 * runs before it, is told here which of its imports lie there.
 */
function nameSharedCode(folder, shared) {
  const common = readFileSync(join(folder, shared), "utf8");
  const ids = new Set([...common.matchAll(/,(\d+),[[{][^\n]*[\]}]\);?$/gm)].map(([, id]) => id));
  const scripts = join(folder, "_expo/static/js/web");
  for (const name of readdirSync(scripts).filter((one) => /^index-.*\.js$/.test(one))) {
    const file = join(scripts, name);
    const code = readFileSync(file, "utf8").replace(
      /(\{(?:"\d+":\d+,)*)"paths":\{([^}]*)\}/g,
      (_, imports, paths) => {
        const late = [...imports.matchAll(/:(\d+)/g)].filter(([, id]) => ids.has(id));
        const all = [...(paths ? [paths] : []), ...late.map(([, id]) => `"${id}":"${SHARED}"`)];
        return `${imports}"paths":{${all.join()}}`;
      },
    );
    writeFileSync(file, code);
  }
}

/**
 * The language and the stored session tell which code the start is going to need. The page asks for it while the
 * first script is still on its way.
 */
function askAtOnce(folder) {
  const scripts = "/_expo/static/js/web";
  const names = readdirSync(join(folder, scripts));
  const find = (wanted) => {
    const name = names.find((one) => one.startsWith(`${wanted}-`) && one.endsWith(".js"));
    if (!name) throw new Error(`The build has no ${wanted}, which the start is said to need.`);
    return `${scripts}/${name}`;
  };
  const languages = readdirSync(join(ROOT, "src/i18n/locales")).map((name) => name.replace(".json", ""));
  const dictionaries = Object.fromEntries(
    languages.filter((one) => one !== "en").map((one) => [one, find(one)]),
  );
  const signedIn = ["__common", "MainTabs", "HomeScreen"].map(find);
  const file = join(folder, "index.html");
  const page = readFileSync(file, "utf8").replace(
    "</head>",
    `<script>{
      const stored = (key) => {
        try { return JSON.parse(localStorage.getItem(key)) ?? {}; } catch { return {}; }
      };
      const { effectiveUiLocale, uiLocale } = stored("corvane-user-settings");
      const language = effectiveUiLocale || uiLocale || navigator.language;
      const dictionaries = ${JSON.stringify(dictionaries)};
      const [spoken] = language.split("-");
      const name = /^zh-(TW|HK|Hant)/i.test(language)
        ? "zh-TW"
        : Object.keys(dictionaries).find((one) => one.split("-")[0] === spoken);
      const needed = [
        ...(name ? [dictionaries[name]] : []),
        ...(stored("corvane-auth").state?.token ? ${JSON.stringify(signedIn)} : []),
      ];
      for (const href of needed) {
        document.head.append(Object.assign(document.createElement("link"), { rel: "preload", as: "script", href }));
      }
    }</script></head>`,
  );
  writeFileSync(file, page);
}

/** Puts the compressed forms of each file beside it, for the server to choose from. */
async function compress(folder) {
  const files = readdirSync(folder, { recursive: true }).filter((name) => /\.(js|html|ttf|svg)$/.test(name));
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

const SOURCES = [
  "scripts/build.mjs",
  "src",
  "public",
  "index.ts",
  "journeys/support/BareApp.tsx",
  "journeys/support/BareList.tsx",
  "app.config.js",
  "babel.config.js",
  "metro.config.js",
  "tsconfig.json",
  "package-lock.json",
];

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
  const config = readFileSync(join(ROOT, "app.config.js"), "utf8");
  for (const [, name] of config.matchAll(/env\.([A-Z_]+)/g))
    hash.update(`${name}=${process.env[name] ?? ""}`);
  return hash.digest("hex").slice(0, 12);
}

function removeOldBuilds(builds) {
  const age = (name) => statSync(join(builds, name)).mtimeMs;
  const old = readdirSync(builds)
    .sort((a, b) => age(b) - age(a))
    .slice(8);
  for (const name of old) rmSync(join(builds, name), { recursive: true, force: true });
}
