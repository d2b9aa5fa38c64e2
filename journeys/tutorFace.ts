import type { Frame } from "playwright-core";
import { giveEars, type Heard } from "./support/ear";
import type { Stage } from "./support/stage";

/** Further apart, one sees that the lips do not belong to the voice. */
const FURTHEST_MS = 80;

type Moment = Heard["loudness"][number];

/** Notes for each picture how far the mouth is open, on the clock of the page around it. */
function watchMouth(frame: Frame, pageOrigin: number) {
  return frame.evaluate((origin) => {
    const seen: Moment[] = [];
    const mouth = document.querySelector("[data-part=mouth]");
    const look = () => {
      const at = performance.timeOrigin + performance.now() - origin;
      seen.push({ at, level: Number(mouth?.getAttribute("data-open")) });
      requestAnimationFrame(look);
    };
    look();
    Object.assign(globalThis, { seen });
  }, pageOrigin);
}

const BLUR = 5;

/** A level for every 10 ms from a moment on, each with its neighbours: syllables count, not single sounds. */
function evenly(moments: Moment[], from: number, to: number) {
  const levels: number[] = [];
  let next = 0;
  for (let at = from; at < to; at += 10) {
    while ((moments[next]?.at ?? Number.POSITIVE_INFINITY) < at) next += 1;
    levels.push(moments[next]?.level ?? 0);
  }
  return levels.map((_, index) => {
    const near = levels.slice(Math.max(0, index - BLUR), index + BLUR + 1);
    return near.reduce((sum, one) => sum + one, 0) / near.length;
  });
}

function likeness(a: number[], b: number[]) {
  const mean = (list: number[]) => list.reduce((sum, one) => sum + one, 0) / list.length;
  const [meanA, meanB] = [mean(a), mean(b)];
  const product = (x: number[], y: number[], mx: number, my: number) =>
    x.reduce((sum, one, index) => sum + (one - mx) * ((y[index] ?? 0) - my), 0);
  return product(a, b, meanA, meanB) / Math.sqrt(product(a, a, meanA, meanA) * product(b, b, meanB, meanB));
}

/** By how many ms the mouth has to be moved to fit the sound best. */
function findShift(mouth: Moment[], { loudness }: Heard, from: number, to: number) {
  const sound = evenly(loudness, from, to);
  let best = { shift: 0, fit: -1 };
  for (let shift = -300; shift <= 300; shift += 10) {
    const fit = likeness(evenly(mouth, from + shift, to + shift), sound);
    if (fit > best.fit) best = { shift, fit };
  }
  return best;
}

export async function movesTheMouthWithTheSound(stage: Stage) {
  const mei = await stage.open({ as: "demo", gallery: "tutorFace", theme: "dark" });
  const ear = await giveEars(mei.page);
  await mei.sees("In a call");
  await mei.page.waitForFunction(() => document.querySelectorAll("iframe").length >= 5);
  const first = await mei.page.locator("iframe").first().elementHandle();
  const frame = await first?.contentFrame();
  if (!frame) throw new Error("There is no tutor.");
  await frame.waitForSelector("[data-part=mouth]", { state: "attached" });
  await watchMouth(frame, await mei.page.evaluate(() => performance.timeOrigin));

  await mei.tap("Call");
  await mei.sees("Connected");
  // The greeting is over when nothing has sounded for a while.
  await mei.page.waitForTimeout(8000);
  const heard = await ear.heard();
  const loud = heard.loudness.filter(({ level }) => level > 0.01);
  const [from, to] = [loud[0]?.at ?? 0, loud.at(-1)?.at ?? 0];
  if (to - from < 1500) throw new Error(`The tutor spoke for ${Math.round(to - from)} ms.`);
  const mouth = await frame.evaluate(() => (globalThis as unknown as { seen: Moment[] }).seen);

  const { shift, fit } = findShift(mouth, heard, from, to);
  console.log(`The lips are ${shift} ms behind the sound (fit ${fit.toFixed(2)})`);
  if (Math.abs(shift) > FURTHEST_MS) throw new Error("The lips do not belong to the voice.");
  if (fit < 0.2) throw new Error("The mouth does not move with the sound.");
  const atRest = mouth.filter(({ at }) => at < from - 500 || at > to + 700);
  const widest = Math.max(...atRest.map(({ level }) => level));
  if (widest > 1) throw new Error(`In silence the mouth is open by ${widest}.`);
}
movesTheMouthWithTheSound.needs = "quiet";
