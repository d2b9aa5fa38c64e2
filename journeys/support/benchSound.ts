import type { Browser } from "playwright-core";
import { losesNoFrame } from "../microphone";
import { hearsWords } from "../speech";
import { hearsAReplyWithoutGaps } from "../streams";
import { giveEars } from "./ear";
import { Stage } from "./stage";

/** `npm run bench -- sound --long` hears all ten minutes of the talk. */
const IS_LONG = process.argv.includes("--long");

async function hearsALongTalk(stage: Stage) {
  const mei = await stage.open({ gallery: "streams" });
  const ear = await giveEars(mei.page);
  const minutes = IS_LONG ? 10 : 1;
  await mei.tap(IS_LONG ? "Stream ten minutes" : "Stream a minute");
  await mei.page.waitForTimeout((minutes * 60 - 2) * 1000);
  await mei.sees(`Played ${minutes * 60}.0 s to the end`);
  const { breaksAt } = await ear.heard();
  console.log(`Gaps heard in ${minutes} min of a tutor's voice: ${breaksAt.length}`);
}

/** The player's own work on ten minutes of frames, without the waiting. */
async function rendersALongTalk(stage: Stage) {
  const mei = await stage.open({ gallery: "streams" });
  await mei.tap("Render ten minutes");
  const news = mei.page.getByText(/^600\.0 s have/);
  const gaps = /(\d+) gaps/.exec((await news.textContent()) ?? "")?.[1];
  console.log(`Gaps in 10 min of it, played into a file: ${gaps}`);
}

/** Each of these prints what it has measured. */
export async function benchSound(browser: Browser) {
  const on = async (work: (stage: Stage) => Promise<void>) => {
    const stage = new Stage(browser);
    await stage.begin();
    await work(stage);
    await stage.end();
  };
  await on(hearsAReplyWithoutGaps);
  await on(rendersALongTalk);
  await on(hearsWords);
  await Promise.all([on(hearsALongTalk), on((stage) => losesNoFrame(stage, 60))]);
}
