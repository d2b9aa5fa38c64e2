/*
 * Checks the card of a tapped word when look-ups and additions finish late or out of order. The
 * api and the mutation are replaced by promises that each test settles by hand, through answers
 * and mockAdded, so it decides what happens first.
 */
import { act, renderHook } from "@testing-library/react-native";
import { isStudied, translateWord } from "./api";
import type { WordTranslation } from "./types";
import { useTappedWord } from "./useTappedWord";

/**
 * Orders to add words, in the order they were made; each stays pending until its settle is called.
 */
const mockAdded: { words: string[]; encounters: { context: string }[]; settle: () => void }[] = [];
// The screen always counts as focused here, so leaving the text shows only through unmount.
jest.mock("@react-navigation/native", () => ({ useNavigation: () => ({ isFocused: () => true }) }));
const mockSettings = { autoAddOnArticleClick: false };
// The settings are read inside the inner function, because jest lifts this call above the
// constant, which has no value yet when the factory runs. The "mock" prefix is what lets the
// factory refer to it at all.
jest.mock("@/data/useCachedSettings", () => ({ useCachedSettings: () => mockSettings }));
jest.mock("./api", () => ({ translateWord: jest.fn(), isStudied: jest.fn(async () => false) }));
jest.mock("./queries", () => ({
  useAddWordsMutation: () => ({
    mutateAsync: (order: object) =>
      new Promise<void>((settle) => mockAdded.push({ ...(order as (typeof mockAdded)[0]), settle })),
  }),
}));

let answers: ((answer: Partial<WordTranslation>) => void)[];

// The arrays and the setting are shared by all tests. mockAdded is emptied in place, since the
// mocked mutation pushes into that same array.
beforeEach(() => {
  answers = [];
  mockAdded.length = 0;
  mockSettings.autoAddOnArticleClick = false;
  // Each call leaves its resolver in answers, so answers[0] belongs to the first look-up even if
  // it is settled after the second.
  jest
    .mocked(translateWord)
    .mockImplementation(
      () => new Promise((resolve) => answers.push((answer) => resolve(answer as WordTranslation))),
    );
});

const openText = () => renderHook(() => useTappedWord({ title: "A text", knownWords: new Set(["tea"]) }));
const open = () => openText().result;

test("a late meaning does not fill the card of another word, nor of another sentence", async () => {
  const words = open();
  act(() => words.current.lookUp("bank", "The bank is closed."));
  act(() => words.current.lookUp("bank", "We sat on the bank."));
  // Answers the first sentence while the card already shows the second. The word is "bank" both
  // times, so comparing words alone would let the wrong meaning in.
  await act(async () => answers[0]?.({ translate: "银行" }));
  expect(words.current.card).toMatchObject({ word: "bank", data: null, loading: true });
  await act(async () => answers[1]?.({ translate: "河岸" }));
  expect(words.current.card).toMatchObject({ data: { translate: "河岸" }, loading: false });
});

test("a word that has been added late marks itself, and leaves the card of the next one open", async () => {
  const words = open();
  act(() => words.current.lookUp("Rain", "Rain again."));
  await act(async () => answers[0]?.({ context_meaning: "雨" }));
  act(() => words.current.card.onAdd());
  // The card moves on while the order for "rain" is still pending, so its completion must reach
  // the set of added words without touching the card.
  act(() => words.current.lookUp("again", "Rain again."));
  await act(async () => mockAdded[0]?.settle());
  expect(words.current.card).toMatchObject({ visible: true, word: "again", addStatus: "idle" });
  // The word was tapped as "Rain" but is kept in lower case.
  expect([...words.current.added]).toEqual(["rain"]);
  expect(mockAdded[0]).toMatchObject({
    words: ["rain"],
    encounters: [{ context: "", context_meaning: "雨" }],
  });
});

test("a word that is known already cannot be added", () => {
  const words = open();
  // knownWords holds "tea", so the capital letter must not hide the match.
  act(() => words.current.lookUp("Tea", "Tea?"));
  // The card already counts as added, so this must place no order.
  act(() => words.current.card.onAdd());
  expect(words.current.card).toMatchObject({ isAlreadyLearning: true, addStatus: "added" });
  expect(mockAdded).toEqual([]);
});

test("words that are added by themselves are not, once the learner has left the text", async () => {
  mockSettings.autoAddOnArticleClick = true;
  const { result: words, unmount } = openText();
  act(() => words.current.lookUp("rain", "Rain again."));
  // This answer comes while the text is open, so "rain" is ordered; the one for "again" is still
  // pending at unmount and must order nothing.
  await act(async () => answers[0]?.({ context_meaning: "雨" }));
  act(() => words.current.lookUp("again", "Rain again."));
  unmount();
  await act(async () => answers[1]?.({ context_meaning: "又" }));
  expect(mockAdded.map((order) => order.words)).toEqual([["rain"]]);
});

test("a word that was learned long ago does not begin anew by itself", async () => {
  mockSettings.autoAddOnArticleClick = true;
  // Holds for one call only; after that the mock answers false again, as the other tests expect.
  jest.mocked(isStudied).mockResolvedValueOnce(true);
  const words = open();
  act(() => words.current.lookUp("rain", "Rain again."));
  await act(async () => answers[0]?.({ context_meaning: "雨" }));
  expect(mockAdded).toEqual([]);
});
