import { giveEars, giveToneToMicrophone, type Heard } from "./support/ear";
import type { Person } from "./support/person";
import type { Stage } from "./support/stage";

/** A microphone takes a moment until it hears, and hears evenly. */
const MICROPHONE_START_MS = 300;

/** A tutor answers at once. */
const LONGEST_DELAY_MS = 250;

async function openStreams(stage: Stage) {
  const mei = await stage.open({ gallery: "streams" });
  await giveToneToMicrophone(mei.page);
  return { mei, ear: await giveEars(mei.page) };
}

function expectUnbroken({ lengthMs, breaksAt }: Heard, seconds: number, startMs = 0) {
  const breaks = breaksAt.filter((ms) => ms > startMs);
  if (breaks.length > 0) throw new Error(`The sound broke after ${breaks.slice(0, 20).join(", ")} ms.`);
  const missing = seconds * 1000 - lengthMs;
  if (Math.abs(missing) > 60 + startMs) throw new Error(`It sounded for ${lengthMs} ms.`);
}

const firstFrameAt = ({ page }: Person) =>
  page.evaluate(() => performance.getEntriesByName("first frame").at(-1)?.startTime ?? 0);

export async function hearsAReplyWithoutGaps(stage: Stage) {
  const { mei, ear } = await openStreams(stage);
  await mei.tap("Stream ten seconds");
  await mei.sees("Played 10.0 s to the end");
  const reply = await ear.heard();
  expectUnbroken(reply, 10);
  const delay = (reply.firstSoundAt ?? 0) - (await firstFrameAt(mei));
  console.log(`From the first streamed frame to the first sound: ${delay.toFixed(0)} ms`);
  if (delay <= 0 || delay > LONGEST_DELAY_MS) throw new Error(`The reply began after ${delay} ms.`);

  await mei.tap("Stream ten seconds");
  await mei.page.waitForTimeout(1500);
  await mei.tap("Interrupt");
  await mei.sees("Interrupted");
  await mei.page.waitForTimeout(1000);
  await ear.heard();
  await mei.page.waitForTimeout(500);
  const { lengthMs } = await ear.heard();
  if (lengthMs > 0) throw new Error(`An interrupted reply went on for ${lengthMs} ms.`);
}
hearsAReplyWithoutGaps.needs = "quiet";

export async function isHeardWithoutGaps(stage: Stage) {
  const { mei, ear } = await openStreams(stage);
  await mei.tap("Listen");
  await mei.page.waitForTimeout(4000);
  await mei.tap("Stop listening");
  await mei.sees(/^Heard/);
  const [, seconds = "0"] =
    /Heard (.*) s/.exec((await mei.page.getByText(/^Heard/).textContent()) ?? "") ?? [];
  if (Number(seconds) < 3.7) throw new Error(`Of four seconds only ${seconds} s were heard.`);
  await mei.tap("Hear it again");
  await mei.sees(/^Played/);
  expectUnbroken(await ear.heard(), Number(seconds), MICROPHONE_START_MS);
}
isHeardWithoutGaps.needs = "quiet";
