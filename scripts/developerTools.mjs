import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { ROOT } from "./setup.mjs";

const TOOLS = /^features\/devtools\/\w+\//;
/** Shorter ones may well be somebody else's too. */
const LONG_NAME = 12;

const readAll = (folder, isWanted) =>
  readdirSync(folder, { recursive: true })
    .filter(isWanted)
    .map((name) => ({ name, content: readFileSync(join(folder, name)) }));

/** What the developers' tools call their parts, and nothing else in the app does. */
function namesOfTools() {
  const sources = readAll(join(ROOT, "src"), (name) => /(?<!\.test)\.tsx?$/.test(name));
  const others = sources.filter(({ name }) => !/devtools\/|app\/(developerTools|voicePreviews)/.test(name));
  return sources
    .filter(({ name }) => TOOLS.test(name))
    .flatMap(({ content }) => [...String(content).matchAll(/export (?:async )?(?:function|const) (\w+)/g)])
    .map(([, name]) => name)
    .filter((name) => name.length >= LONG_NAME && !others.some(({ content }) => content.includes(name)));
}

/** Which parts of the developers' tools are in a build, and which are not. */
export function findDeveloperTools(build) {
  const scripts = readAll(build, (name) => /\.(js|hbc)$/.test(name));
  const isThere = (name) => scripts.some(({ content }) => content.includes(name));
  const names = namesOfTools();
  return { found: names.filter(isThere), missing: names.filter((name) => !isThere(name)) };
}
