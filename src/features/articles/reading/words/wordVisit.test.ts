/*
 * Drives the word visit without network, real time or React. The services log what is asked of
 * them and leave their requests open, so each test decides in which order look-ups, additions and
 * markings end, and whether they fail. The card is read from the last state that the visit has
 * published, and the scripted clock is moved by hand past the delays. The log also proves the
 * opposite: a request or message that is missing from it was never made.
 */
import type { WordTranslation } from "@/features/words/types";
import { scriptedClock, settled } from "@/platform/scriptedClock";
import {
  createWordVisit,
  NOTHING_VISITED,
  touchedWords,
  visitedWord,
  type WordVisitServices,
} from "./wordVisit";

const answerOf = (word: string, is_word = true): WordTranslation => ({
  translate: `meaning of ${word}`,
  definition: "",
  context_meaning: `${word} here`,
  is_word,
  audio_url: "",
  audio_cache_key: "",
});

/** A text whose words are looked up and added by hand; `answer` settles the oldest open request for a word. */
function open({ addsByItself = false } = {}) {
  const clock = scriptedClock();
  const log: string[] = [];
  const open: { name: string; settle: (error?: Error) => void }[] = [];
  const request = <T>(name: string, value: T) => {
    log.push(name);
    return new Promise<T>((resolve, reject) => {
      open.push({ name, settle: (error) => (error ? reject(error) : resolve(value)) });
    });
  };
  // Replaced whenever the visit publishes a state; the helpers below read it afresh on each call.
  const seen = { visit: NOTHING_VISITED };
  const services: WordVisitServices = {
    clock,
    describeEncounter: (word, context) => ({
      word,
      context,
      url: "",
      domain: "",
      title: "",
      timestamp: "",
    }),
    // "zzz" plays the part of something that is not a word.
    translate: (word) => request(`look up ${word}`, answerOf(word, word !== "zzz")),
    // The logged meaning shows that the encounter sent with an addition already carries the answer
    // of the look-up.
    add: (word, encounter) => request(`add ${word} (${encounter?.context_meaning})`, undefined),
    markLearned: (word) => request(`learned ${word}`, undefined),
    addsByItself: async () => addsByItself,
    added: (word, meaning) => log.push(`added ${word}: ${meaning}`),
    leaves: (word) => log.push(`${word} leaves`),
    failed: (what) => log.push(`${what} failed`),
  };
  const visit = createWordVisit(services, (next) => {
    seen.visit = next;
  });
  return {
    visit,
    clock,
    log,
    async answer(name: string, error?: Error) {
      // The beginning of the name is enough: "add" finds "add ferry (ferry here)". The request is
      // then taken off the list, so a repeated one with the same name can be answered separately.
      const index = open.findIndex((one) => one.name.startsWith(name));
      open.splice(index, 1)[0]?.settle(error);
      // Lets the code that awaited the request run on before the test looks at the outcome.
      await settled();
    },
    /** The card as it is drawn. */
    card() {
      const { selected } = seen.visit;
      const { isLoading, answer, addStatus } = visitedWord(seen.visit, selected);
      // Word, meaning and add status; "nothing" stands for a look-up that has ended without an
      // answer.
      return [selected, isLoading ? "…" : (answer?.context_meaning ?? "nothing"), addStatus];
    },
    touched: () => [...touchedWords(seen.visit)],
  };
}

test("the card opens with the tap; a late answer shows under its own word only", async () => {
  const { visit, answer, card, log } = open();
  visit.lookUp("ferry", () => "The ferry left.");
  expect(card()).toEqual(["ferry", "…", "idle"]);
  visit.lookUp("left", () => "The ferry left.");
  await answer("look up ferry");
  expect(card()).toEqual(["left", "…", "idle"]);
  await answer("look up left");
  expect(card()).toEqual(["left", "left here", "idle"]);
  // The answer for "ferry" was stored while the other card was open, so this tap shows it at once
  // and the log stays at two requests.
  visit.lookUp("ferry", () => "");
  expect(card()).toEqual(["ferry", "ferry here", "idle"]);
  expect(log).toEqual(["look up ferry", "look up left"]);
});

test("an added word closes its own card, not that of the next word", async () => {
  const { visit, answer, card, clock, log } = open();
  visit.lookUp("ferry", () => "");
  await answer("look up");
  visit.handleAddLearning();
  // The first call has already set the status to "loading", so this one returns and the log holds
  // a single addition.
  visit.handleAddLearning();
  await answer("add");
  expect(card()).toEqual(["ferry", "ferry here", "added"]);
  visit.lookUp("left", () => "");
  // The timer of "ferry" runs out after 420 ms, finds "left" selected and does not close the card.
  await clock.pass(420);
  expect(card()[0]).toBe("left");
  expect(log).toEqual([
    "look up ferry",
    "add ferry (ferry here)",
    "added ferry: meaning of ferry",
    "look up left",
  ]);

  await answer("look up left");
  visit.handleAddLearning();
  // A failure puts the status back to "idle". The card stays open and the same button can start
  // the addition again.
  await answer("add left", new Error("offline"));
  expect([card(), log.at(-1)]).toEqual([["left", "left here", "idle"], "add failed"]);
  visit.handleAddLearning();
  await answer("add left");
  await clock.pass(420);
  expect(card()[0]).toBeNull();
});

test("a failed look-up is tried again with the next tap", async () => {
  const { visit, answer, card, log } = open();
  visit.lookUp("ferry", () => "");
  await answer("look up", new Error("offline"));
  expect([card(), log.at(-1)]).toEqual([["ferry", "nothing", "idle"], "lookUp failed"]);
  // The failure cleared the loading flag and left no answer, so the same word is requested once
  // more.
  visit.lookUp("ferry", () => "");
  await answer("look up");
  expect(card()[1]).toBe("ferry here");

  // Nobody is told of a word whose card is closed.
  visit.lookUp("tide", () => "");
  visit.close();
  await answer("look up", new Error("offline"));
  expect(log.at(-1)).toBe("look up tide");
});

test("words that add themselves: only words, once, and without a word when it fails", async () => {
  const { visit, answer, card, log } = open({ addsByItself: true });
  for (const word of ["zzz", "ferry"]) {
    visit.lookUp(word, () => "");
    await answer("look up");
  }
  await answer("add ferry", new Error("offline"));
  expect(card()).toEqual(["ferry", "ferry here", "idle"]);
  // The answer is there already, so the look-up returns early and does not try the failed addition
  // a second time.
  visit.lookUp("ferry", () => "");
  expect(log).toEqual(["look up zzz", "look up ferry", "add ferry (ferry here)"]);
});

test("a learned word says goodbye and leaves; it can be added again, but is not taken for familiar", async () => {
  const { visit, answer, card, clock, log, touched } = open();
  visit.handleMarkMastered("Harbour");
  // Both spellings lead to the entry "harbour", which is still loading, so only the first call
  // sends a request, with the word as it was listed.
  visit.handleMarkMastered("harbour");
  expect(touched()).toEqual(["harbour"]);
  await answer("learned");
  // After 720 ms the word leaves the list and its mark state returns to "idle", which allows it to
  // be marked again below. That it was learned stays noted, so it still counts as touched.
  await clock.pass(720);
  expect([log, touched()]).toEqual([["learned Harbour", "harbour leaves"], ["harbour"]]);
  visit.lookUp("harbour", () => "");
  await answer("look up");
  visit.handleAddLearning();
  expect(log.at(-1)).toBe("add harbour (harbour here)");

  // Also a word that was added and learned in one visit.
  await answer("add");
  // The clock is not moved after this addition, so its closing timer has not run and the card is
  // still open for the last check.
  visit.handleMarkMastered("harbour");
  await answer("learned");
  expect(card()).toEqual(["harbour", "harbour here", "idle"]);
});
