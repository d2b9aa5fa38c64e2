import type { Browser } from "playwright-core";
import { losesNoFrame } from "../microphone";
import { hearsWords } from "../speech";
import { hearsAReplyWithoutGaps } from "../streams";
import { giveEars } from "./ear";
import { Stage } from "./stage";

/** Ten people hear a minute each, at the same time. `npm run bench -- sound --long` takes one and ten minutes. */
const [LISTENERS, MINUTES] = process.argv.includes("--long") ? [1, 10] : [10, 1];

async function hearsALongReply(stage: Stage) {
  const mei = await stage.open({ gallery: "streams" });
  const ear = await giveEars(mei.page);
  await mei.tap(MINUTES === 1 ? "Stream a minute" : "Stream ten minutes");
  await mei.page.waitForTimeout((MINUTES * 60 - 2) * 1000);
  await mei.sees(`Played ${MINUTES * 60}.0 s to the end`);
  return ear.heard();
}

export async function benchSound(browser: Browser) {
  const on = async <T>(work: (stage: Stage) => Promise<T>) => {
    const stage = new Stage(browser);
    await stage.begin();
    const result = await work(stage);
    await stage.end();
    return result;
  };
  // Each of these prints what it has measured.
  await on(hearsWords);
  await on(hearsAReplyWithoutGaps);
  await on((stage) => losesNoFrame(stage, 60));
  const heard = await Promise.all(Array.from({ length: LISTENERS }, () => on(hearsALongReply)));
  const seconds = heard.reduce((sum, { lengthMs }) => sum + lengthMs, 0) / 1000;
  const gaps = heard.reduce((sum, { breaksAt }) => sum + breaksAt.length, 0);
  console.log(`Gaps in ${seconds.toFixed(0)} s of streamed speech, ${LISTENERS} at a time: ${gaps}`);
}
