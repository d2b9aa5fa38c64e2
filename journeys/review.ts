import { eventsOf } from "../backend/progress/ledger";
import { DEMO_EMAIL, NEWCOMER_EMAIL } from "../backend/seed";
import { changeLexicon, IN_USE, lexiconsOf, putFirst } from "../backend/words/lexiconShelf";
import { keepWord, knownWords } from "../backend/words/wordShelf";
import type { Account } from "../backend/world";
import { giveEars } from "./support/ear";
import { holdAnswer } from "./support/heldAnswer";
import { openAsNewLearner } from "./support/newLearner";
import type { Person } from "./support/person";
import type { Stage } from "./support/stage";

const TRIP = 9001;

/** Gives the demo learner a wordbook of her own: with some words to review, and others that are new to her. */
function giveWordbook(stage: Stage, words: string[], newWords: string[] = []) {
  const { world } = stage;
  const account = world.findAccount(`email:${DEMO_EMAIL}`) as Account;
  const name = { english: "On the Road", chinese: "旅途" };
  lexiconsOf(world, account).own.push({
    id: TRIP,
    code: "custom-trip",
    owner: "user",
    name,
    description: name,
    colour: "#F59E0B",
    level: "",
    vocabulary: 0,
    mark: "",
    words: [...words, ...newWords].map((word) => ({ id: world.nextId(), word })),
  });
  changeLexicon(world, account, TRIP, { ...IN_USE, newWordsADay: 2 });
  for (const word of words) {
    keepWord(world, account, word, "learning", { released: { lexiconId: TRIP, day: "2020-01-01" } });
  }
  return {
    /** How often each was remembered and forgotten, as the server has it. */
    record: () =>
      words.map((word) => {
        const review = knownWords(world, account).find((one) => one.word === word)?.review;
        return `${word} ${review?.progress ?? 0} ${review?.difficulty ?? 0}`;
      }),
    earned: () =>
      eventsOf(account)
        .filter(({ type }) => type === "gam_review_word_done")
        .reduce((sum, { xp }) => sum + xp, 0),
  };
}

async function startReview({ page }: Person) {
  return page.evaluate(async (lexiconId) => {
    const { state } = JSON.parse(localStorage.getItem("corvane-auth") ?? "{}");
    const headers = { authorization: `Bearer ${state.token}` };
    const path = `/compat/api/vocabulary/review-content?lexicon_id=${lexiconId}`;
    const { data } = await (await fetch(path, { headers })).json();
    return {
      taskId: data.task_id,
      sessionId: data.session_id,
      totalWords: data.total_words,
      batchSize: data.review_batch_size,
      triggerAt: data.review_batch_trigger_at,
      lexiconId,
      lexiconName: "On the Road",
    };
  }, TRIP);
}

async function endsTheDay(kai: Person) {
  await kai.sees("You've learned all cards for today.");
  await kai.sees("Checked in · 1-day streak");
  await kai.tap("Back to Learning");
  await kai.finds("Task Complete!", { disabled: true });
}

async function openReview(person: Person) {
  await person.open("ReviewSession", await startReview(person));
  await person.finds("Know");
}

/** The word on the back of a card. */
const wordOn = async ({ page }: Person) =>
  (await page.getByRole("heading").filter({ visible: true }).last().textContent()) ?? "";

async function answer(person: Person, knows: boolean) {
  await person.tap(knows ? "Know" : "Don't Know");
  await person.finds("Next Word");
  return wordOn(person);
}

export async function reviewsAWholeBatchAndGoesOnWithNewWords(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  const words = ["suitcase", "passport", "luggage", "souvenir", "passenger", "departure"];
  const { earned } = giveWordbook(stage, words, ["turnstile", "stopover", "hammock"]);
  const before = earned();
  const ear = await giveEars(mei.page);
  await openReview(mei);
  await mei.until("hear the sentence", ear.isPlaying);

  const forgotten = await answer(mei, false);
  await mei.until("hear the word", ear.isPlaying);
  await mei.sees("↻ 1");
  const seen = [forgotten];
  while (seen.length < words.length) {
    await mei.tap("Next Word");
    seen.push(await answer(mei, true));
  }
  if (new Set(seen).size !== words.length) throw new Error(`The cards were ${seen}.`);
  await mei.tap("Next Word");
  const again = await answer(mei, true);
  if (again !== forgotten) throw new Error(`“${again}” came again, and not “${forgotten}”.`);
  // The end would be gone after a moment.
  const newWords = await holdAnswer(mei, "POST", "/api/front/lexicon/v1/release-new-words");
  await mei.tap("Next Word");
  await mei.sees("Session Complete!");
  await mei.sees(`+${earned() - before} Rodarodo Duziz this session`);
  await mei.sees("Preparing today's new words…");
  newWords.letGo();

  // They take the place of the end by themselves.
  await mei.sees("turnstile");
  for (let left = 2; left > 0; left -= 1) {
    await answer(mei, true);
    await mei.tap("Next Word");
  }
  await mei.sees("Session Complete!");
  await mei.seesNo("Preparing today's new words…");
  await mei.tap("Back to Learning");
  const { totalWords } = await startReview(mei);
  if (totalWords !== 0) throw new Error(`${totalWords} words are offered although nothing is due.`);
}

export async function losesNoAnswer(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  const { record } = giveWordbook(stage, ["suitcase", "passport", "luggage"]);
  const path = "/compat/api/word/review/finish";
  // The server has it, but its answer does not come before the app is closed.
  await stage.control("POST", "faults", { path, delay: 60_000, times: 1 });
  await openReview(mei);
  const given = new Map([[await answer(mei, true), "1 0"]]);
  await mei.restart();

  await openReview(mei);
  given.set(await answer(mei, false), "0 1");
  await mei.tap("Next Word");
  await mei.loseNetwork();
  given.set(await answer(mei, true), "1 0");
  await mei.tap("Next Word");
  // The word that was forgotten comes again.
  await answer(mei, true);
  await mei.tap("Next Word");
  await mei.sees("2 answers are not saved yet. They will be sent again.");
  await mei.regainNetwork();
  await mei.seesNo(/not saved yet/);
  for (const [word, result] of given) if (result === "0 1") given.set(word, "1 1");
  const expected = [...given].map((one) => one.join(" ")).sort();
  const kept = record().sort();
  if (String(kept) !== String(expected)) throw new Error(`The server has ${kept}, and not ${expected}.`);
}

/** The plan has a wordbook with two new words a day, and one own word is due. */
async function openWithWordbookAndOwnWord(stage: Stage) {
  const kai = await openAsNewLearner(stage, { at: "2027-03-01T08:00:00Z" });
  const account = stage.world.findAccount(`email:${NEWCOMER_EMAIL}`) as Account;
  const planned = 102;
  changeLexicon(stage.world, account, planned, { ...IN_USE, newWordsADay: 2 });
  putFirst(stage.world, account, planned);
  keepWord(stage.world, account, "suitcase", "learning");
  await kai.restart();
  return { kai, account };
}

export async function goesOnWithTheWordbookThatTheDayStillAsksFor(stage: Stage) {
  const { kai } = await openWithWordbookAndOwnWord(stage);
  await kai.tap("Wordbook");
  await kai.tap("My Wordbook");
  await kai.sees("0/1");
  await kai.tap("Start learning");
  await kai.tap("Save and start");
  await answer(kai, true);
  await kai.tap("Next Word");
  await kai.sees("2 more to reach today’s goal");
  await kai.sees("card learned");
  await kai.tap("Back to Learning");
  await kai.sees("1/1");
  await kai.tap("Start learning");
  for (const _ of [1, 2]) {
    await answer(kai, true);
    await kai.tap("Next Word");
  }
  await endsTheDay(kai);
  await kai.tap("My Wordbook");
  await kai.finds("Task Complete!", { disabled: true });
}

export async function finishesTheDayWithAWordbookAndOwnWords(stage: Stage) {
  const { kai, account } = await openWithWordbookAndOwnWord(stage);
  await kai.tap(/Review 0\/1 · New 0\/2/);
  await kai.tap("Save and start");
  const seen = [await answer(kai, true)];
  // A word that is met in the meantime is one of today's, too.
  keepWord(stage.world, account, "passport", "learning");
  for (const _ of [1, 2]) {
    await kai.tap("Next Word");
    seen.push(await answer(kai, true));
  }
  if (!seen.includes("suitcase")) throw new Error(`Of her own words there was none among ${seen}.`);
  await kai.tap("Next Word");
  await kai.sees("1 more to reach today’s goal");
  await kai.tap("Back to Learning");
  await kai.sees("1/2");
  await kai.tap("Start learning");
  await answer(kai, true);
  await kai.tap("Next Word");
  await endsTheDay(kai);
  await kai.tap("Today");
  await kai.finds("1-day streak");
}

export async function finishesTheDayAlthoughTheServerStumbles(stage: Stage) {
  const kai = await openAsNewLearner(stage, { at: "2027-03-01T08:00:00Z" });
  const account = stage.world.findAccount(`email:${NEWCOMER_EMAIL}`) as Account;
  const words = ["suitcase", "passport", "luggage"];
  for (const word of words) keepWord(stage.world, account, word, "learning");
  const path = "/compat/api/word/review/finish";
  const busy = { code: 1, message: "The server is busy.", data: null };
  await stage.control("POST", "faults", { path, status: 200, body: busy, times: 1 });
  await stage.control("POST", "faults", { path, status: 403, times: 1 });

  await kai.tap("Wordbook");
  await kai.tap("Start learning");
  await kai.tap("Save and start");
  const forgotten = await answer(kai, false);
  await kai.tap("Next Word");
  await answer(kai, true);
  await kai.tap("Next Word");
  await answer(kai, true);
  await kai.tap("Next Word");
  // The server has heard of it after all, and wants it again.
  const again = await answer(kai, true);
  if (again !== forgotten) throw new Error(`“${again}” came again, and not “${forgotten}”.`);
  await kai.tap("Next Word");
  await endsTheDay(kai);
  await kai.tap("Today");
  await kai.finds("1-day streak");

  // What is added now comes tomorrow, from the morning on.
  keepWord(stage.world, account, "souvenir", "learning");
  const tomorrow = "2027-03-02T06:00:00Z";
  await stage.control("POST", "clock", { now: tomorrow });
  await kai.page.clock.setSystemTime(tomorrow);
  await kai.restart();
  await kai.tap("Wordbook");
  await kai.sees("0/4");
  await stage.control("POST", "faults", { path, status: 403 });
  await kai.tap("Start learning");
  for (const _ of [...words, "souvenir"]) {
    await answer(kai, true);
    await kai.tap("Next Word");
  }
  await kai.sees("4 answers are not saved yet. They will be sent again.");
  await kai.seesNo("You've learned all cards for today.");
  await stage.control("DELETE", "faults");
}
