import { mkdtempSync, readFileSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { buildPages } from "./build.mjs";
import { findDeveloperTools } from "./developerTools.mjs";
import { buildForPhones, tryOnPhones } from "./phones/bundles.mjs";
import { findChromium, installPackages, main, run } from "./setup.mjs";

const total = { passed: 0, failed: 0, tests: 0 };

/**
 * Runs one step and says how it went. A step gives its exit code and output, and the numbers of its tests if it
 * has any; one without counts as a test of its own.
 */
async function step(name, work) {
  const start = Date.now();
  const result = await work().catch((error) => ({ code: 1, output: error.message }));
  const { code, output, passed = code === 0 ? 1 : 0, tests = 0 } = result;
  const failed = Math.max(result.failed ?? 0, code === 0 ? 0 : 1);
  total.passed += passed;
  total.failed += failed;
  total.tests += tests;
  const numbers = tests > 0 ? `, ${tests} tests` : "";
  console.log(`${failed ? "✗" : "✓"} ${name} (${((Date.now() - start) / 1000).toFixed(1)} s${numbers})`);
  if (failed) console.log(`${output.trim()}\n`);
  return failed === 0;
}

async function unitTests() {
  const folder = mkdtempSync(join(tmpdir(), "unit-tests-"));
  const file = join(folder, "result.json");
  const { code, output } = await run("npx", [
    "jest",
    "--ci",
    "--maxWorkers=60%",
    "--silent",
    "--json",
    `--outputFile=${file}`,
  ]);
  try {
    const result = JSON.parse(readFileSync(file, "utf8"));
    const broken = result.numRuntimeErrorTestSuites;
    const passed = result.numPassedTests;
    const failures = result.testResults.map(({ message }) => message).filter(Boolean);
    return {
      code,
      output: failures.join("\n"),
      passed,
      failed: result.numFailedTests + broken,
      tests: passed + result.numFailedTests,
    };
  } catch {
    return { code: 1, output };
  } finally {
    rmSync(folder, { recursive: true });
  }
}

async function journeys(APP_FOLDER, GALLERY_FOLDER) {
  const env = { CHROMIUM: await findChromium(), APP_FOLDER, GALLERY_FOLDER };
  const { code, output } = await run("npx", ["tsx", "journeys/support/run.ts"], { env });
  const [, passed = 0, failed = 0] = /(\d+) passed, (\d+) failed\s*$/.exec(output)?.map(Number) ?? [];
  return { code, output, passed, failed, tests: passed + failed };
}

/** Phones get what learners get; the browser's build, which journeys use, has the developers' tools besides. */
async function phoneBundles(pages) {
  const folder = mkdtempSync(join(tmpdir(), "phone-bundles-"));
  try {
    const result = await buildForPhones(folder);
    if (result.code !== 0) return result;
    const tooMuch = findDeveloperTools(folder).found;
    if (tooMuch.length > 0) return { code: 1, output: `Learners would get ${tooMuch.join(", ")}.` };
    const unseen = pages ? findDeveloperTools(pages).missing : [];
    if (unseen.length > 0)
      return { code: 1, output: `No build shows whether ${unseen.join(", ")} is in it.` };
    return await tryOnPhones(folder);
  } finally {
    rmSync(folder, { recursive: true });
  }
}

main(async () => {
  await installPackages();
  let pages;
  const build = async () => {
    pages = await Promise.all([buildPages("app"), buildPages("gallery")]);
    return { code: 0, output: "" };
  };
  const bundles = async () => {
    await step("the builds for the browser", build);
    await step("the app on phones", () => phoneBundles(pages?.[0]));
  };
  const checks = async () => {
    await Promise.all([
      step("types", () => run("npx", ["tsc", "-p", "."])),
      step("types of the browser's files", () => run("npx", ["tsc", "-p", "tsconfig.web.json"])),
      step("lint", () => run("npx", ["biome", "check", "--max-diagnostics=30", "."])),
    ]);
    await step("unit tests", unitTests);
  };
  await Promise.all([bundles(), checks()]);
  // People notice how fast things are, so nothing else keeps the machine busy meanwhile.
  if (pages) await step("journeys", () => journeys(...pages));

  if (total.tests === 0) total.failed += 1;
  console.log(`${total.passed} passed, ${total.failed} failed`);
  process.exitCode = total.failed > 0 ? 1 : 0;
});
