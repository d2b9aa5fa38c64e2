/*
 * Drives the search machine with scripted services and a clock that moves only when told, to check
 * that late or superseded work leaves no trace in the state.
 */
import { scriptedClock, settled } from "@/platform/scriptedClock";
import { createSearch, NOTHING_SEARCHED, type SearchServices } from "./searchMachine";

/**
 * The state is handed out as a function, because each change replaces the object and a copy taken
 * at the start would go stale.
 */
function open(script: Partial<SearchServices> = {}) {
  const clock = scriptedClock();
  const asked: string[] = [];
  let state = NOTHING_SEARCHED;
  const services = {
    suggestWords: async (q: string) => {
      asked.push(q);
      return [{ word: "umbrella" }];
    },
    lookupWord: async (word: string) => ({ found: word !== "umberella", word }),
    watchFailures: () => () => {},
    closeKeyboard() {},
    clock,
    ...script,
  } as unknown as SearchServices;
  const search = createSearch(services, (next) => {
    state = next;
  });
  return { search, clock, asked, state: () => state };
}

test("only the last of what is typed fast asks for suggestions", async () => {
  const { search, clock, asked, state } = open();
  // "um" is too short to ask, "umb" sets a timer, and "umbe" calls that timer off and sets its
  // own.
  for (const text of ["um", "umb", "umbe"]) search.edit(text);
  await clock.pass(250);
  expect(asked).toEqual(["umbe"]);
  expect(state().suggestions).toHaveLength(1);
  await search.submitWordLookup("umberella");
  expect(state()).toMatchObject({ text: "umberella", result: { kind: "notFound" } });
  expect(state().suggestions).toHaveLength(1);
});

test("an answer that comes after an edit is dropped, and a final mark does not matter", async () => {
  const { search, state } = open();
  const looking = search.submitWordLookup("etc.");
  // The edit comes before the lookup can settle, so its answer finds a newer number and the result
  // stays idle.
  search.edit("fog");
  await looking;
  await settled();
  expect(state()).toMatchObject({ text: "fog", result: { kind: "idle" } });
  await search.submitWordLookup("Etc.");
  expect(state()).toMatchObject({ text: "etc", result: { kind: "word" } });
});
