import { buildPages } from "./build.mjs";
import { findChromium, installPackages, main, runInTurn } from "./setup.mjs";

// Journeys, pictures and measurements: what needs a browser and the built app.
main(async () => {
  await installPackages();
  const [program, ...words] = process.argv.slice(2);
  const CHROMIUM = await findChromium();
  const other = program === "bench" ? "bare" : "gallery";
  const [APP_FOLDER, folder] = await Promise.all([buildPages("app"), buildPages(other)]);
  const env = { CHROMIUM, APP_FOLDER, [`${other.toUpperCase()}_FOLDER`]: folder };
  process.exitCode = await runInTurn("npx", ["tsx", `journeys/support/${program}.ts`, ...words], env);
});
