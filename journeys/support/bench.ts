import { gzipSync } from "node:zlib";
import type { Browser } from "playwright-core";
import { benchReading } from "./benchReading";
import { openBrowser } from "./browser";
import { type Situation, Stage } from "./stage";

/** A slow phone takes about this many times as long as the machine that measures. */
const SLOWDOWN = 4;
const RUNS = 9;

interface Start {
  name: string;
  folder?: string;
  situation?: Situation;
  /** The control that tells that the screen can be used. */
  control: RegExp;
}

const STARTS: Start[] = [
  { name: "a bare app", folder: process.env.BARE_FOLDER, control: /Ready|Start/ },
  { name: "the sign-in screen", control: /^Continue with Email$/ },
  { name: "the tabs, signed in", situation: { as: "demo" }, control: /^Today$/ },
];

/** Opens the app on a device that has never seen it. */
async function measure(browser: Browser, { folder, situation, control }: Start) {
  const stage = new Stage(browser);
  await stage.begin(folder);
  const person = await stage.open({ ...situation, slowdown: SLOWDOWN });
  await person.page
    .getByRole("button", { name: control })
    .or(person.page.getByRole("tab", { name: control }))
    .first()
    .waitFor();
  const { time, scripts } = await person.page.evaluate(() => ({
    time: performance.now(),
    scripts: performance
      .getEntriesByType("resource")
      .map(({ name }) => name)
      .filter((name) => name.endsWith(".js")),
  }));
  const sizes = await Promise.all(
    scripts.map(async (script) => gzipSync(await (await fetch(script)).arrayBuffer(), { level: 9 }).length),
  );
  await stage.end();
  return { time, size: sizes.reduce((sum, size) => sum + size, 0) / 1000 };
}

async function bench() {
  const browser = await openBrowser();
  const results = STARTS.map((start) => ({ ...start, times: [] as number[], size: 0 }));
  for (let run = 0; run < RUNS; run += 1) {
    for (const result of results) {
      const { time, size } = await measure(browser, result);
      result.times.push(time);
      result.size = size;
    }
  }

  const median = (times: number[]) => [...times].sort((a, b) => a - b)[Math.floor(RUNS / 2)] ?? 0;
  const bare = results[0];
  for (const { name, times, size } of results) {
    const ratio = median(times) / median(bare?.times ?? []);
    console.log(
      `${name.padEnd(22)} ${size.toFixed(0).padStart(4)} kB compressed script, ` +
        `usable after ${median(times).toFixed(0).padStart(5)} ms, ${ratio.toFixed(2)} times a bare app`,
    );
  }
  await benchReading(browser, SLOWDOWN);
  await browser.close();
}

bench();
