import { readdirSync } from "node:fs";
import { basename, join } from "node:path";
import { openBrowser } from "./browser";
import { Stage } from "./stage";

/** A journey is an exported function in a file beside this folder. It fails by throwing. */
type Journey = (stage: Stage) => Promise<void>;
type NamedJourney = { name: string; journey: Journey };

/** Sound is measured to the sample: these play one at a time, when the machine has nothing else to do. */
const QUIET_FILES = [
  "conversations",
  "express",
  "audition",
  "calls",
  "microphone",
  "practice",
  "speech",
  "spokenTests",
  "streams",
  "tutorFace",
  "wordsnap",
];
const AT_ONCE = 4;
const LIMIT = 300_000;

async function findJourneys(wanted: string[]) {
  const folder = join(__dirname, "..");
  const found: NamedJourney[] = [];
  for (const file of readdirSync(folder).filter((name) => name.endsWith(".ts"))) {
    const journeys = (await import(join(folder, file))) as Record<string, unknown>;
    for (const [name, journey] of Object.entries(journeys)) {
      if (typeof journey !== "function" || name === "default") continue;
      found.push({ name: `${basename(file, ".ts")}.${name}`, journey: journey as Journey });
    }
  }
  return found.filter(
    ({ name }) => wanted.length === 0 || wanted.some((one) => name === one || name.split(".").includes(one)),
  );
}

async function run() {
  const found = await findJourneys(process.argv.slice(2));
  const browser = await openBrowser();
  let passed = 0;
  const broken: NamedJourney[] = [];

  async function play({ name, journey }: NamedJourney) {
    const stage = new Stage(browser);
    const start = Date.now();
    const seconds = () => `${((Date.now() - start) / 1000).toFixed(1)} s`;
    try {
      await stage.begin();
      try {
        await withinLimit(journey(stage));
      } catch (error) {
        throw Object.assign(error as Error, { traces: await stage.keepTraces(name) });
      } finally {
        await stage.end();
      }
      passed += 1;
      console.log(`✓ ${name} (${seconds()})`);
    } catch (error) {
      broken.push({ name, journey });
      const { stack, traces } = error as Error & { traces?: string };
      console.log(`✗ ${name} (${seconds()})\n${stack}\n${traces ?? ""}\n`);
    }
  }

  const needsQuiet = ({ name }: NamedJourney) => QUIET_FILES.includes(name.split(".")[0] ?? "");
  const waiting = found.filter((one) => !needsQuiet(one));
  const line = async () => {
    for (let next = waiting.shift(); next; next = waiting.shift()) await play(next);
  };
  await Promise.all(Array.from({ length: AT_ONCE }, line));
  for (const one of found.filter(needsQuiet)) await play(one);

  // A machine can be too busy for four people at once. What fails again, alone, is a fault.
  const second = broken.splice(0);
  if (second.length > 0) console.log("Once more, one at a time:");
  for (const one of second) await play(one);

  await browser.close();
  console.log(`${passed} passed, ${broken.length} failed`);
  process.exitCode = broken.length > 0 || passed === 0 ? 1 : 0;
}

async function withinLimit(journey: Promise<void>) {
  let timer: NodeJS.Timeout | undefined;
  const late = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error(`It took longer than ${LIMIT / 1000} s.`)), LIMIT);
  });
  await Promise.race([journey, late]).finally(() => clearTimeout(timer));
}

// Something that a journey is going to wait for can fail before it gets there; the journey learns of it then.
process.on("unhandledRejection", () => {});
run().catch((error) => {
  console.error(error);
  process.exitCode = 1;
});
