import { hearsWords } from "../speech";
import { hearsAReplyWithoutGaps } from "../streams";
import { openBrowser } from "./browser";
import { giveEars } from "./ear";
import { Stage } from "./stage";

/** A microphone takes a moment until it hears evenly. */
const MICROPHONE_START_MS = 300;

async function tenMinutesOfSpeech(stage: Stage) {
  const mei = await stage.open({ gallery: "streams" });
  const ear = await giveEars(mei.page);
  await mei.tap("Stream ten minutes");
  await mei.page.waitForTimeout(598_000);
  await mei.sees("Played 600.0 s to the end");
  const { lengthMs, breaksAt } = await ear.heard();
  console.log(`Gaps in ${(lengthMs / 1000).toFixed(1)} s of streamed speech: ${breaksAt.length}`);
}

async function aMinuteOfTheMicrophone(stage: Stage) {
  const mei = await stage.open({ gallery: "streams" });
  const ear = await giveEars(mei.page);
  await mei.tap("Listen");
  await mei.page.waitForTimeout(60_000);
  await mei.tap("Stop listening");
  await mei.tap("Hear it again");
  await mei.page.waitForTimeout(58_000);
  await mei.sees(/^Played/);
  const { lengthMs, breaksAt } = await ear.heard();
  const breaks = breaksAt.filter((ms) => ms > MICROPHONE_START_MS).length;
  console.log(`Places where ${(lengthMs / 1000).toFixed(1)} s of the microphone lack something: ${breaks}`);
}

async function benchSound() {
  const browser = await openBrowser();
  const measure = async (step: (stage: Stage) => Promise<void>) => {
    const stage = new Stage(browser);
    await stage.begin();
    await step(stage);
    await stage.end();
  };
  // These two say how long it takes until something is heard.
  await measure(hearsWords);
  await measure(hearsAReplyWithoutGaps);
  await Promise.all([measure(aMinuteOfTheMicrophone), measure(tenMinutesOfSpeech)]);
  await browser.close();
}

benchSound();
