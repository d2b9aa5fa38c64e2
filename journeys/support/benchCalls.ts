import type { Browser } from "playwright-core";
import { movesTheMouthWithTheSound } from "../tutorFace";
import { callsFromHome, hangsUp, START } from "./calling";
import { giveEars } from "./ear";
import { countFrames } from "./lateFrames";
import { median } from "./median";
import type { Person } from "./person";
import { Stage } from "./stage";

const CALLS = 10;

/** What the page needs when everything that it can do without is gone. */
async function memory({ page }: Person) {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send("Performance.enable");
  await devtools.send("HeapProfiler.collectGarbage");
  const { metrics } = await devtools.send("Performance.getMetrics");
  await devtools.detach();
  return (metrics.find(({ name }) => name === "JSHeapUsedSize")?.value ?? 0) / 1e6;
}

/** Of a hundred frames, those that come late while the tutor speaks and all moves, and on a page without anything. */
export async function benchTutor(browser: Browser, slowdown: number) {
  const stage = new Stage(browser);
  await stage.begin();
  const mei = await stage.open({ as: "demo", slowdown });
  const lateOf100 = async () => {
    const { all, late } = await countFrames(mei.page, 4000);
    return ((100 * late) / all).toFixed(0);
  };
  await callsFromHome(mei);
  await mei.page.getByText(/^Oh/).last().waitFor();
  const inCall = await lateOf100();
  await mei.page.goto("about:blank");
  console.log(
    `Of 100 frames ${inCall} are late while the tutor speaks, on an empty page ${await lateOf100()}`,
  );
  await mei.page.close();
  await movesTheMouthWithTheSound(stage);
  await stage.end();
}

/** How long the two wait for each other, and what ten calls leave behind. */
export async function benchCalls(browser: Browser) {
  const stage = new Stage(browser);
  await stage.begin();
  const mei = await stage.open({ as: "demo" });
  const ear = await giveEars(mei.page);
  const firstWords: number[] = [];
  const delays: number[] = [];
  const answers: number[] = [];
  const sizes: number[] = [];

  /** Waits for the tutor's next words; what sounded before a moment are others. */
  async function hearsTheTutor(since: number) {
    let frameAt: number | null = null;
    let soundAt: number | undefined;
    await mei.until("hear the tutor", async () => {
      const { firstFrameAt, loudness } = await ear.heard();
      frameAt ??= firstFrameAt;
      soundAt = loudness.find(({ at, level }) => at > since && level > 0.01)?.at;
      return soundAt !== undefined;
    });
    return { waited: (soundAt ?? 0) - since, delay: (soundAt ?? 0) - (frameAt ?? 0) };
  }

  for (let call = 0; call < CALLS; call += 1) {
    await ear.heard();
    const welcome = await hearsTheTutor(await callsFromHome(mei));
    firstWords.push(welcome.waited);
    delays.push(welcome.delay);
    answers.push((await hearsTheTutor(await mei.says("I lost my umbrella."))).waited);
    await hangsUp(mei);
    await mei.finds(START);
    await mei.page.waitForTimeout(500);
    sizes.push(await memory(mei));
  }
  await stage.end();
  console.log(
    `A call: the tutor's first sound ${median(firstWords).toFixed(0)} ms after the tap, ` +
      `${median(delays).toFixed(0)} ms after its first frame, ` +
      `her answer ${median(answers).toFixed(0)} ms after the learner's sentence`,
  );
  console.log(`Memory after each of ten calls: ${sizes.map((size) => size.toFixed(1)).join(", ")} MB`);
}
