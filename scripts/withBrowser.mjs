import { buildPages } from "./build.mjs";
import { findChromium, installPackages, main, runWithBrowser } from "./setup.mjs";

// Journeys, pictures and measurements: what needs a browser and the built app.
main(async () => {
  await installPackages();
  const [program, ...words] = process.argv.slice(2);
  const CHROMIUM = await findChromium();
  const roots = program === "bench" ? ["app", "gallery", "bare"] : ["app", "gallery"];
  const folders = await Promise.all(roots.map((root) => buildPages(root)));
  const env = Object.fromEntries(roots.map((root, at) => [`${root.toUpperCase()}_FOLDER`, folders[at]]));
  const { code } = await runWithBrowser(program, words, { env: { CHROMIUM, ...env } });
  process.exitCode = code;
});
