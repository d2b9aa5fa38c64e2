// What has to be there before anything else runs. Only Node itself may be used here: on a fresh clone there is
// nothing more.
import { spawn } from "node:child_process";
import { createHash } from "node:crypto";
import { existsSync, readdirSync, readFileSync, renameSync, rmSync, statSync, writeFileSync } from "node:fs";
import { dirname, join, resolve } from "node:path";
import { fileURLToPath } from "node:url";

export const ROOT = resolve(dirname(fileURLToPath(import.meta.url)), "..");

/** Runs a script's work; whatever stops it is said without the stack, which would tell nobody anything. */
export async function main(work) {
  try {
    await work();
  } catch (error) {
    console.error(error.message);
    process.exitCode = 1;
  }
}

/** Runs a command quietly and gives its exit code and everything it printed. */
export function run(command, args, { env = {}, ...options } = {}) {
  return new Promise((done) => {
    const child = spawn(command, args, {
      cwd: ROOT,
      env: { ...process.env, FORCE_COLOR: "0", ...env },
      ...options,
    });
    let output = "";
    child.stdout?.on("data", (text) => (output += text));
    child.stderr?.on("data", (text) => (output += text));
    child.on("error", (error) => done({ code: 1, output: error.message }));
    child.on("close", (code) => done({ code: code ?? 1, output }));
  });
}

export async function installPackages() {
  if (Number(process.versions.node.split(".")[0]) < 20) throw new Error("Selvano needs Node 20 or newer.");
  if (packagesAreInstalled()) return;
  console.log("Installing packages…");
  const fresh = !existsSync(join(ROOT, "node_modules"));
  const { code, output } = await run("npm", [fresh ? "ci" : "install", "--no-audit", "--no-fund"]);
  if (code !== 0) throw new Error(`The packages could not be installed.\n${output.trim()}`);
}

/** npm keeps a list of what it installed; each package that the project asks for must be there as asked. */
function packagesAreInstalled() {
  const read = (file) => JSON.parse(readFileSync(join(ROOT, file), "utf8")).packages;
  try {
    const installed = read("node_modules/.package-lock.json");
    return Object.entries(read("package-lock.json")).every(
      ([path, { version, optional, devOptional }]) =>
        path === "" || optional || devOptional || installed[path]?.version === version,
    );
  } catch {
    return false;
  }
}

const EXPO_ENV = { EXPO_OFFLINE: "1", EXPO_NO_TELEMETRY: "1", CI: "1" };

export function exportApp(platforms, folder, root = "app") {
  const chosen = platforms.flatMap((platform) => ["-p", platform]);
  return run("npx", ["expo", "export", ...chosen, "--output-dir", folder], {
    env: { ...EXPO_ENV, NODE_ENV: "production", EXPO_PUBLIC_ROOT: root },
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
  const { code, output } = await exportApp(["web"], unfinished, root);
  if (code !== 0) {
    rmSync(unfinished, { recursive: true, force: true });
    throw new Error(`Building ${ROOTS[root]} failed.\n${output.trim()}`);
  }
  loadSharedCodeLate(unfinished);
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
    (_, shared) => `<script>{
      let load;
      const isDictionary = (path) => /\\/[a-z]{2}(-[A-Z]{2})?-\\w+\\.js$/.test(path);
      Object.defineProperty(window, "__loadBundleAsync", {
        set: (original) => { load = original; },
        get: () => (path) => Promise.all([isDictionary(path) || load("${shared}"), load(path)]),
      });
    }</script>`,
  );
  writeFileSync(file, page);
}

const SOURCES = [
  "src",
  "public",
  "index.ts",
  "journeys/support/BareApp.tsx",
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
    } else if (!/\.test\.tsx?$/.test(path)) {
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

/** Runs a command that speaks for itself, and gives its exit code. */
export function runInTurn(command, args, env = {}) {
  return new Promise((done) => {
    const child = spawn(command, args, { cwd: ROOT, stdio: "inherit", env: { ...process.env, ...env } });
    child.on("close", (code) => done(code ?? 1));
  });
}

/** The browser for journeys and pictures, with fonts for what the app shows. */
export async function findChromium() {
  const names = ["chromium", "chromium-browser", "google-chrome"];
  const find = async () => {
    const { output } = await run("sh", ["-c", names.map((name) => `command -v ${name}`).join(" || ")]);
    return output.trim();
  };
  const fonts = await run("fc-list", [":lang=zh"]);
  const found = await find();
  if (found && fonts.code === 0 && fonts.output.trim()) return found;

  console.log("Installing Chromium and fonts…");
  const packages = "chromium fonts-noto-cjk fonts-noto-color-emoji";
  const install = `apt-get update && apt-get install -y --no-install-recommends ${packages}`;
  const { code, output } = await run("sh", ["-c", install], { env: { DEBIAN_FRONTEND: "noninteractive" } });
  const browser = await find();
  if (browser && code === 0) return browser;
  const reason = output.trim().split("\n").at(-1);
  if (!browser)
    throw new Error(`Put a Chromium on the PATH, as ${names.join(" or ")}: apt could not (${reason}).`);
  console.warn(`Chinese texts may show as boxes: their fonts could not be installed (${reason}).`);
  return browser;
}
