/**
 * Builds the tutors' page as one self-contained HTML text and writes it as a JavaScript module
 * that the app can import. Styles and scripts are bundled with esbuild and placed inline, together
 * with a table of pronunciations cut down to the words in the content lists. Some of the page's
 * own sources are also run here, in Node, to get at their constants. The module is written to
 * src/avatarPage/built.js.
 */
const { createHash } = require("node:crypto");
const { existsSync, readFileSync, writeFileSync } = require("node:fs");
const { join } = require("node:path");
const { buildSync } = require("esbuild");

const ROOT = join(__dirname, "..");
const read = (path) => readFileSync(join(ROOT, path), "utf8");

/**
 * Nothing is written to disk: the result is taken from memory as text. Later options win over the
 * ones above.
 */
const bundle = (file, options) =>
  buildSync({
    absWorkingDir: ROOT,
    entryPoints: [`src/avatarPage/${file}`],
    bundle: true,
    minify: true,
    write: false,
    target: "es2021",
    ...options,
  }).outputFiles[0].text.trim();

function load(file) {
  const module = { exports: {} };
  // The bundle gets a `module` to fill and no `require`, so what is loaded this way must not need
  // Node's modules at run time.
  new Function("module", bundle(file, { format: "cjs" }))(module);
  return module.exports;
}

/** How all words are said that are frequent or stand in a sentence for learners. */
function pronunciations() {
  const { PHONE_CODES } = load("lipSync/pronunciation.ts");
  const texts = ["taughtWords.tsv", "commonWords.txt"].map((name) => read(`backend/content/${name}`));
  // A set, so a word in both lists counts once. The pattern keeps forms such as "don't" whole.
  const words = new Set(
    texts
      .join("\n")
      .toLowerCase()
      .match(/[a-z]+(?:'[a-z]+)?/g),
  );
  const all = read("node_modules/cmu-pronouncing-dictionary/index.js");
  // Reads the dictionary as text, line by line. A second way to say a word, marked like "(1)",
  // loses its mark and becomes another line for the same word. In "HH AH0" each phone turns into
  // its code, the stress digit stays behind it, and the spaces go.
  return [...all.matchAll(/^ {2}"([a-z']+)(?:\(\d\))?": "(.+)",?$/gm)]
    .filter(([, word]) => words.has(word))
    .map(
      ([, word, said]) =>
        `${word}\t${said.replace(/([A-Z]+)(\d?) ?/g, (_, phone, stress) => PHONE_CODES[phone] + stress)}`,
    )
    .join("\n");
}

function writePage() {
  const slots = load("slots.ts");
  // esbuild puts the value in as source code, so the text has to be a quoted literal.
  const define = { PRONUNCIATIONS: JSON.stringify(pronunciations()) };
  return `<!doctype html>
<html lang="en"><head><meta charset="utf-8">
<meta name="viewport" content="width=device-width,initial-scale=1,maximum-scale=1,user-scalable=no">
<style>${bundle("page.css")}</style></head><body><script>
window.__QX_AVATAR_PERSONA__=${slots.AVATAR_EMBED_PERSONA_SLOT};
window.__QX_AVATAR_ASSET_STATE__=${slots.AVATAR_EMBED_ASSET_STATE_SLOT};
window.__QX_AVATAR_ASSET_CHANNEL__=${slots.AVATAR_EMBED_ASSET_CHANNEL_SLOT};
window.__QX_AVATAR_PLACE__=${slots.AVATAR_EMBED_PLACE_SLOT};
</script><script>${bundle("main.ts", { define })}</script></body></html>`;
}

/** Writes the page of the living tutors into one text, which the app carries along. */
exports.buildAvatarPage = () => {
  const page = writePage();
  const digest = createHash("sha256").update(page).digest("hex").slice(0, 16);
  const file = join(ROOT, "src/avatarPage/built.js");
  const module = `export const AVATAR_EMBED_HTML_TEMPLATE = ${JSON.stringify(page)};
export const AVATAR_EMBED_HTML_DIGEST = "${digest}";
`;
  // Several builds may go on at once: only news are written.
  if (!existsSync(file) || readFileSync(file, "utf8") !== module) writeFileSync(file, module);
};
