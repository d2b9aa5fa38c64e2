import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { installPackages, main } from "../setup.mjs";
import { buildForPhones, PHONES, tryOnPhones } from "./bundles.mjs";

// The app as phones get it, without a phone: `npm run phones`, or for one of the two `npm run phones -- ios`.
main(async () => {
  await installPackages();
  const wanted = process.argv.slice(2);
  const phones = wanted.length > 0 ? wanted : PHONES;
  const folder = mkdtempSync(join(tmpdir(), "phones-"));
  try {
    console.log(`Building the app for ${phones.join(" and ")}…`);
    const build = await buildForPhones(folder, phones);
    const { code, output } = build.code === 0 ? await tryOnPhones(folder, phones) : build;
    console.log(output.trim());
    process.exitCode = code;
  } finally {
    rmSync(folder, { recursive: true });
  }
});
