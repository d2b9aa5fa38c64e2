// Mends packages whose makers have not done it yet. Each file in `patches` is the diff of the package that it is named
// after. npm runs this after each install; only Node itself may be used here.
import { readdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";

const PATCHES = new URL("../patches/", import.meta.url);
const PACKAGES = new URL("../node_modules/", import.meta.url);

/** The lines of a hunk without those that begin with a sign. */
const without = (sign, hunk) =>
  hunk
    .split("\n")
    .filter((line) => line && !line.startsWith(sign))
    .map((line) => `${line.slice(1)}\n`)
    .join("");

const mended = new Map();
for (const patch of readdirSync(PATCHES)) {
  const name = patch.replace(/\.patch$/, "");
  for (const part of readFileSync(new URL(patch, PATCHES), "utf8")
    .split(/^--- .*\n/m)
    .slice(1)) {
    const [header, ...hunks] = part.split(/^@@.*\n/m);
    const path = header.trim().replace("+++ b/", "");
    const file = new URL(`${name}/${path}`, PACKAGES);
    const found = readFileSync(file, "utf8");
    let text = found;
    for (const hunk of hunks) {
      const [before, after] = [without("+", hunk), without("-", hunk)];
      if (text.includes(after)) continue;
      if (text.split(before).length !== 2) {
        const advice = "If `npm ci` does not help, the package has changed, and the patch has to follow.";
        throw new Error(`patches/${patch} does not fit ${path}. ${advice}`);
      }
      text = text.replace(before, () => after);
    }
    if (text !== found) mended.set(file, text);
  }
}
// Only when everything fits. A file is replaced, not written into: other checkouts may share it.
for (const [file, text] of mended) {
  const fresh = new URL(`${file}.${process.pid}`);
  writeFileSync(fresh, text);
  renameSync(fresh, file);
}
