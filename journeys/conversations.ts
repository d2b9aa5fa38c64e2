import { DEMO_EMAIL } from "../backend/seed";
import { learningPlansOf } from "../backend/tutors/planRecords";
import type { Person } from "./support/person";
import type { Stage } from "./support/stage";

const QUESTION = /how (is|was) your day/;
const NEXT_QUESTION = /What were the best five minutes\?$/;
const pause = ({ page }: Person, seconds: number) => page.waitForTimeout(seconds * 1000);

/** Mei has no lesson today, and so the tutor just wants to talk. */
async function open(stage: Stage) {
  const mei = await stage.open({ as: "demo", gallery: "conversations" });
  const account = stage.world.findAccount(`email:${DEMO_EMAIL}`);
  const lessons = account ? learningPlansOf(account).flatMap((plan) => plan.lessons) : [];
  for (const lesson of lessons) if (!lesson.doneAt) lesson.localDate = "2999-01-01";
  return mei;
}

async function call(stage: Stage) {
  const mei = await open(stage);
  await mei.tap("A call");
  await mei.tap("Call");
  await mei.sees(QUESTION);
  return mei;
}

export async function hearsWhatFitsInACall(stage: Stage) {
  const mei = await call(stage);
  // Who looks for a word in the middle of a sentence is not interrupted.
  await mei.says("It was good, but", "I'm tired.");
  await mei.sees("You: It was good but I'm tired");
  await mei.sees(NEXT_QUESTION);

  await mei.tap("Hang up");
  await mei.tap("Call");
  await mei.sees(NEXT_QUESTION);
}
hearsWhatFitsInACall.needs = "hearing";

export async function takesNoNoiseForWords(stage: Stage) {
  const mei = await call(stage);
  const readNotes = await mei.takesNotes();
  await mei.standsInNoise(4);
  await pause(mei, 3);
  if ((await readNotes()).some((text) => text.startsWith("You:")))
    throw new Error("Noise was taken for words.");
}
takesNoNoiseForWords.needs = "hearing";

async function chat(stage: Stage) {
  const mei = await open(stage);
  await mei.tap("A chat");
  await mei.sees(QUESTION);
  return mei;
}

export async function sendsNothingWhenNothingWasSaid(stage: Stage) {
  const mei = await chat(stage);
  for (const noise of [0, 2]) {
    await mei.tap("Speak");
    await mei.sees("Listening");
    if (noise > 0) await mei.standsInNoise(noise);
    await mei.tap("Done");
    await mei.sees("Quiet");
  }
}
sendsNothingWhenNothingWasSaid.needs = "hearing";

export async function aGoodbyeIsHeardToItsEnd(stage: Stage) {
  const mei = await chat(stage);
  await mei.type("Your message", "Goodbye!");
  await mei.tap("Send");
  await mei.sees(/^Goodbye! → /);
  await mei.sees("Quiet");
  // The next message begins anew.
  await mei.type("Your message", "Hello again!");
  await mei.tap("Send");
  await mei.sees(/^Hello again! → .*your day/);
}
