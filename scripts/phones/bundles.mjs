import { readdirSync } from "node:fs";
import { join } from "node:path";
import { exportApp } from "../build.mjs";
import { ROOT, run } from "../setup.mjs";

export const PHONES = ["ios", "android"];

const COMPILERS = { linux: "linux64-bin/hermesc", darwin: "osx-bin/hermesc", win32: "win64-bin/hermesc.exe" };

/** What learners get, but as text: phones get it compiled. */
export const buildForPhones = (folder, phones = PHONES) =>
  exportApp(phones, folder, { env: { APP_ENV: "production" }, flags: ["--no-bytecode", "--no-minify"] });

/** Goes through the whole app as phones get it; also compiles it, since only their engine knows what it can read. */
export async function tryOnPhones(folder, phones = PHONES) {
  const results = await Promise.all(
    phones.flatMap((phone) => {
      const scripts = join(folder, "_expo/static/js", phone);
      const bundle = join(scripts, readdirSync(scripts)[0]);
      return [compile(bundle), run("node_modules/.bin/tsx", ["scripts/phones/run.ts", phone, bundle])];
    }),
  );
  return {
    code: results.find(({ code }) => code !== 0)?.code ?? 0,
    output: results.map(({ output }) => output).join(""),
  };
}

function compile(bundle) {
  const compiler = join(ROOT, "node_modules/hermes-compiler/hermesc", COMPILERS[process.platform]);
  return run(compiler, ["-w", "-O0", "-emit-binary", "-out", `${bundle}.hbc`, bundle]);
}
