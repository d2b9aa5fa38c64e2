import { buildPages, findChromium, installPackages, main, runInTurn } from "./setup.mjs";

// Journeys, pictures and measurements: what needs a browser and the built app.
main(async () => {
  await installPackages();
  const [program, ...words] = process.argv.slice(2);
  const CHROMIUM = await findChromium();
  const [APP_FOLDER, GALLERY_FOLDER] = await Promise.all([buildPages("app"), buildPages("gallery")]);
  const env = { CHROMIUM, APP_FOLDER, GALLERY_FOLDER };
  process.exitCode = await runInTurn("npx", ["tsx", `journeys/support/${program}.ts`, ...words], env);
});
