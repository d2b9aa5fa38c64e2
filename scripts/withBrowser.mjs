import { buildPages, findChromium, installPackages, main, runInTurn } from "./setup.mjs";

main(async () => {
  await installPackages();
  const [program, ...words] = process.argv.slice(2);
  const env = { CHROMIUM: await findChromium(), APP_FOLDER: await buildPages() };
  process.exitCode = await runInTurn("npx", ["tsx", `journeys/support/${program}.ts`, ...words], env);
});
