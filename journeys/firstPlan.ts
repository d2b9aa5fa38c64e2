import { NEWCOMER_EMAIL } from "../backend/seed";
import { lessonScript } from "../backend/talks/scripts";
import { learningPlansOf } from "../backend/tutors/planRecords";
import { callsFromHome, hangsUp } from "./support/calling";
import { openAsNewLearner } from "./support/newLearner";
import type { Person } from "./support/person";
import type { Stage } from "./support/stage";
import { typesInChat } from "./support/typesInChat";

/** How the first lesson of the newcomer's plan begins. */
function firstWords({ world }: Stage): RegExp {
  const account = world.findAccount(`email:${NEWCOMER_EMAIL}`);
  const lesson = account && learningPlansOf(account)[0]?.lessons[0];
  const first = lesson && lessonScript(lesson.script).steps[0];
  const [words = ""] = (first?.as?.jasmine ?? first?.say ?? "").split(/[.!?]/);
  if (!words) throw new Error("The newcomer has no plan.");
  return new RegExp(words);
}

const DAY = 24 * 60 * 60 * 1000;

async function sleeps(stage: Stage, person: Person) {
  await stage.control("POST", "clock", { now: new Date(stage.world.now() + DAY).toISOString() });
  await person.restart();
}

export async function getsAPlanFromAChatAndItsLessonsOnTheNextDays(stage: Stage) {
  const ren = await openAsNewLearner(stage);
  await ren.tap("Say hello");
  await ren.sees(/Who are you/);
  await ren.tap("Switched to keyboard input");
  await typesInChat(ren, "I draw comics about pigeons.", /What do you need English for\?/);
  await typesInChat(
    ren,
    "I want to talk to my sister's husband.",
    /English to talk to your sister's husband/,
  );
  await typesInChat(ren, "I freeze.", /How often/);
  await typesInChat(ren, "Every day, please.", /five lessons/);
  await ren.finds("Learning plan");
  await typesInChat(ren, "Not today.", /tomorrow/);
  await ren.type("Type a message...", "It was fine.");
  await ren.tap("Send");
  await ren.sees(/What were the best five minutes\?/);
  await ren.tap("Back");
  await ren.sees("0/5 lessons");
  await ren.sees(/^Jasmine wanted to know who you are\./);

  // The chat was left in the middle, and so is the first lesson.
  await sleeps(stage, ren);
  await ren.tap("Start the lesson");
  await ren.sees(firstWords(stage));
  await ren.type("Type a message...", "It was terrible!");
  await ren.tap("Send");
  await ren.sees(/what went wrong\?/);
  await ren.tap("Back");
  await sleeps(stage, ren);
  await callsFromHome(ren);
  await ren.sees(/kept your place|bookmark/);
  await hangsUp(ren);
}
getsAPlanFromAChatAndItsLessonsOnTheNextDays.needs = "hearing";

export async function getsAPlanFromACall(stage: Stage) {
  const ren = await openAsNewLearner(stage);
  await ren.tap("Conversation mode");
  await ren.tap(/^Live call/);
  await ren.tap("Say hello");
  await ren.sees(/do all day\?$/);
  await ren.says("I'm a student.");
  await ren.sees(/one person you want to talk to\.$/);
  await ren.says("I want to travel.");
  await ren.sees(/when you speak\?$/);
  await ren.says("I'm afraid to speak.");
  await ren.sees(/a few times a week\?$/);
  await ren.says("Three times a week.");
  await ren.sees(/begin with it right now\?$/);
  await hangsUp(ren);
  await ren.sees("0/5 lessons");
  await ren.finds("Start the lesson");
}
getsAPlanFromACall.needs = "hearing";
