import { giveEars } from "./support/ear";
import type { Stage } from "./support/stage";

const SENTENCE = /^The keeper counted/;

export async function hearsWords(stage: Stage) {
  const mei = await stage.open({ as: "demo", gallery: "speech" });
  const { heard, isPlaying } = await giveEars(mei.page);
  const hearsNothing = async () => {
    if (await isPlaying()) throw new Error("There is still something to hear.");
  };
  await mei.sees("Silent");

  await mei.tap("lighthouse");
  await mei.sees("Spoken to the end: 1");

  // What was heard once is on the device: it needs no network and begins at once.
  await mei.loseNetwork();
  await mei.page.evaluate(() =>
    addEventListener("touchend", ({ timeStamp }) => Object.assign(globalThis, { tappedAt: timeStamp }), true),
  );
  const delays: number[] = [];
  for (let time = 2; time <= 6; time += 1) {
    await heard();
    await mei.tap("lighthouse");
    await mei.sees(`Spoken to the end: ${time}`);
    const tappedAt = (await mei.page.evaluate("tappedAt")) as number;
    const { firstSoundAt } = await heard();
    if (firstSoundAt === null) throw new Error("The word was not heard.");
    delays.push(firstSoundAt - tappedAt);
  }
  await mei.regainNetwork();
  const [quickest = 0, , middle = 0] = delays.sort((a, b) => a - b);
  console.log(`From a tap on a cached word to the first sound: ${middle.toFixed(0)} ms`);
  // A busy machine can hold up any of them, but not all.
  if (quickest <= 0 || quickest > 500) throw new Error(`The delays are ${delays}.`);

  // The newer press wins, and the earlier text never comes to its end.
  await mei.tap(SENTENCE);
  await mei.sees(/^Speaking: The keeper/);
  const readNotes = await mei.takesNotes();
  await mei.tap("butterfly");
  await mei.sees("Spoken to the end: 7");
  if (!(await readNotes()).includes("Speaking: butterfly"))
    throw new Error("The page did not say what it speaks.");
  await hearsNothing();

  // Whoever takes the session silences the speech; the same press speaks again once it is free.
  await mei.tap(SENTENCE);
  await mei.sees(/^Speaking: The keeper/);
  await mei.tap("Take the session");
  await mei.sees("Silent");
  await hearsNothing();
  await mei.tap("lighthouse");
  await mei.sees("acquire_rejected, tts");
  await mei.sees("Silent");
  await mei.tap("Give the session back");
  await mei.tap("lighthouse");
  await mei.sees("Spoken to the end: 8");
}
hearsWords.needs = "quiet";
