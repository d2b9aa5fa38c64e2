// Mends packages whose makers have not done it yet. Each file in `patches` is the diff of the package that it is named
// after. npm runs this after each install; only Node itself may be used here.
import { existsSync, readdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";

const PATCHES = new URL("../patches/", import.meta.url);
const PACKAGES = new URL("../node_modules/", import.meta.url);

/** The lines of a hunk without those that begin with a sign. */
const without = (sign, hunk) =>
  hunk
    .split("\n")
    .filter((line) => line && !line.startsWith(sign))
    .map((line) => `${line.slice(1)}\n`)
    .join("");

function hunksOf(name, patch) {
  const parts = patch.split(/^--- .*\n/m).slice(1);
  return parts.flatMap((part) => {
    const [header, ...hunks] = part.split(/^@@.*\n/m);
    const { href } = new URL(`${name}/${header.trim().replace("+++ b/", "")}`, PACKAGES);
    return hunks.map((hunk) => ({ href, before: without("+", hunk), after: without("-", hunk) }));
  });
}

const mended = new Map();
const textOf = (href) => mended.get(href) ?? readFileSync(new URL(href), "utf8");

function change(href, from, to) {
  const text = textOf(href);
  if (text.split(from).length !== 2) {
    const advice = "If `npm ci` does not help, the package has changed, and the patch has to follow.";
    throw new Error(`The patch does not fit ${href.slice(PACKAGES.href.length)}. ${advice}`);
  }
  mended.set(
    href,
    text.replace(from, () => to),
  );
}

for (const file of readdirSync(PATCHES)) {
  const name = file.replace(/\.patch$/, "");
  const patch = readFileSync(new URL(file, PATCHES), "utf8");
  // The package keeps what it was mended with: a newer patch begins with what the makers wrote.
  const { href: kept } = new URL(`${name}/mended.patch`, PACKAGES);
  const last = existsSync(new URL(kept)) ? textOf(kept) : "";
  if (last === patch) continue;
  for (const { href, before, after } of hunksOf(name, last)) change(href, after, before);
  for (const { href, before, after } of hunksOf(name, patch)) {
    if (!textOf(href).includes(after)) change(href, before, after);
  }
  mended.set(kept, patch);
}
// Only when everything fits. A file is replaced, not written into: other checkouts may share it.
for (const [href, text] of mended) {
  const fresh = new URL(`${href}.${process.pid}`);
  writeFileSync(fresh, text);
  renameSync(fresh, new URL(href));
}
