import { giveToneToMicrophone, TONE_HZ } from "./support/ear";
import type { Stage } from "./support/stage";

/** A microphone takes a moment until it runs evenly. */
const START_SECONDS = 0.2;
const CHUNK_SAMPLES = 1024;

const openMicrophone = (stage: Stage) => stage.open({ as: "demo", gallery: "microphone" });

export async function isUnderstood(stage: Stage) {
  const mei = await openMicrophone(stage);
  const readNotes = await mei.takesNotes();
  await mei.tap("Speak");
  await mei.sees("Listening");
  await mei.says("It was good, but I'm tired.");
  await mei.tap("Done");
  await mei.sees("Understood");
  await mei.sees("It was good but I'm tired");
  const texts = new Set((await readNotes()).filter((text) => text.startsWith("It was")));
  if (texts.size < 3) throw new Error(`The text did not grow while she spoke: ${[...texts].join(", ")}`);
  await mei.sees(/sent as opus$/);

  // The next sentence needs no new connection, and its failure is told.
  const error = { code: "AT_CAPACITY", message: "Too many learners" };
  await stage.control("POST", "recognition", { trouble: "speech", error });
  await mei.tap("Speak");
  await mei.sees("Listening");
  await mei.says("It was a little cold.");
  await mei.sees("Failed: AT_CAPACITY");
  await mei.tap("Done");
}
isUnderstood.needs = "hearing";

export async function takesTheSoundFromASpeaker(stage: Stage) {
  const mei = await openMicrophone(stage);
  await mei.tap("Hear a sentence");
  await mei.sees("The keeper is speaking");
  await mei.tap("Speak");
  await mei.sees("Listening");
  await mei.sees("Silence");
  await mei.tap("Done");
  await mei.sees("Understood");
  await mei.tap("Hear a sentence");
  await mei.sees("The keeper is speaking");
  await mei.sees("Silence");
}

/** The microphone hears a steady tone; each chunk that is lost on the way to the server breaks its even swing. */
export async function losesNoFrame(stage: Stage, seconds = 10) {
  const mei = await openMicrophone(stage);
  // Without an encoder the samples arrive as they are.
  await mei.page.addInitScript("delete globalThis.AudioEncoder");
  await giveToneToMicrophone(mei.page);
  await mei.restart();
  await mei.tap("Speak");
  await mei.page.waitForTimeout((seconds - 5) * 1000);
  const spoken = mei.page.getByText(/^\d+\.\d s$/);
  await mei.until(`speak for ${seconds} s`, async () => parseFloat(await spoken.innerText()) >= seconds);
  await mei.tap("Done");
  await mei.sees("Understood");

  const address = new URL("/control/recognition/sound", mei.page.url());
  const sound = Buffer.from(await (await fetch(address)).arrayBuffer());
  const [rate, samples] = [sound.readUInt32LE(24), sound.subarray(44)];
  const sampleAt = (at: number) => samples.readInt16LE(at * 2) / 0x8000;
  const swing = 2 * Math.cos((2 * Math.PI * TONE_HZ) / rate);
  const count = samples.length / 2;
  let lost = 0;
  let brokenAt = 0;
  for (let at = rate * START_SECONDS; at < count; at += 1) {
    const isEven = Math.abs(sampleAt(at) + sampleAt(at - 2) - swing * sampleAt(at - 1)) < 0.01;
    if (isEven || at - brokenAt < CHUNK_SAMPLES / 2) continue;
    brokenAt = at;
    lost += 1;
  }
  console.log(`Microphone frames lost: ${lost} of ${Math.round(count / CHUNK_SAMPLES)}`);
  if (lost > 0 || count < rate * (seconds - 0.2))
    throw new Error(`Of ${seconds} s ${count / rate} arrived, with ${lost} gaps.`);
  await mei.sees(`${count / CHUNK_SAMPLES} chunks sent as pcm`);
}
losesNoFrame.needs = "quiet";
