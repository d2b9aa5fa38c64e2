import { mkdtempSync, readFileSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { buildPages } from "./build.mjs";
import { findDeveloperTools } from "./developerTools.mjs";
import { buildForPhones, tryOnPhones } from "./phones/bundles.mjs";
import { findChromium, installPackages, main, run, runWithBrowser } from "./setup.mjs";

const total = { passed: 0, failed: 0, tests: 0 };

/**
 * Runs one step and says how it went. A step gives its exit code and output, and the numbers of its tests if it
 * has any; one without counts as a test of its own. Its `news` are told also when all is well.
 */
async function step(name, work) {
  const start = Date.now();
  const result = await work().catch((error) => ({ code: 1, output: error.message }));
  const { code, output, news, passed = code === 0 ? 1 : 0, tests = 0 } = result;
  const failed = Math.max(result.failed ?? 0, code === 0 ? 0 : 1);
  total.passed += passed;
  total.failed += failed;
  total.tests += tests;
  const numbers = tests > 0 ? `, ${tests} tests` : "";
  console.log(`${failed ? "✗" : "✓"} ${name} (${((Date.now() - start) / 1000).toFixed(1)} s${numbers})`);
  if (failed) console.log(`${output.trim()}\n`);
  else if (news) console.log(news);
  return failed === 0;
}

async function unitTests() {
  const folder = mkdtempSync(join(tmpdir(), "unit-tests-"));
  const file = join(folder, "result.json");
  const { code, output } = await run("node_modules/.bin/jest", [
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

async function journeys([APP_FOLDER, GALLERY_FOLDER], chromium) {
  const env = { CHROMIUM: await chromium, APP_FOLDER, GALLERY_FOLDER };
  const { code, output } = await runWithBrowser("run", [], { env, output: "pipe" });
  const [, news, ...numbers] = /(\nThe slowest.*)\n(\d+) passed, (\d+) failed\s*$/s.exec(output) ?? [];
  const [passed = 0, failed = 0] = numbers.map(Number);
  return { code, output, news, passed, failed, tests: passed + failed };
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

const checks = () =>
  Promise.all([
    step("types", () => run("node_modules/.bin/tsc", ["-p", "."])),
    step("types of the browser's files", () => run("node_modules/.bin/tsc", ["-p", "tsconfig.web.json"])),
    step("lint", () => run("node_modules/.bin/biome", ["check", "--max-diagnostics=30", "."])),
  ]);

main(async () => {
  const chromium = findChromium();
  // The journeys tell why there is none.
  chromium.catch(() => {});
  await installPackages();

  let pages;
  const builds = step("the builds for the browser", async () => {
    // One after the other: most of the second is there then.
    pages = [await buildPages("app"), await buildPages("gallery")];
    return { code: 0, output: "" };
  });
  await checks();
  await step("unit tests", unitTests);
  await builds;
  await step("the app on phones", () => phoneBundles(pages?.[0]));
  // Last, and alone: people who speak and listen need a machine that keeps time.
  if (pages) await step("journeys", () => journeys(pages, chromium));

  if (total.tests === 0) total.failed += 1;
  console.log(`${total.passed} passed, ${total.failed} failed`);
  process.exitCode = total.failed > 0 ? 1 : 0;
});
