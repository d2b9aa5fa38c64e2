/*
 * Plays a round of a single word through the hook, with a real word, a made-up one and a reveal
 * that fails. It checks the answers handed over, the requests sent and whether the word was
 * spoken.
 */
import { act, renderHook } from "@testing-library/react-native";
import { scriptServer } from "@/data/scriptedServer";
import { useVocabRound } from "./useVocabRound";

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use outside variables whose names
 * begin with `mock`.
 */
const mockSpeak = jest.fn();
jest.mock("@/audio/tts/useTextToSpeech", () => ({
  useTextToSpeech: () => ({ speak: mockSpeak, preload: () => {} }),
}));

beforeEach(() => jest.clearAllMocks());

test.each([
  { word: "real", says: true, after: false, known: false },
  { word: "real", says: true, after: true, known: true },
  { word: "real", says: false, after: false, known: false },
  { word: "made up", says: true, after: true, known: true },
  { word: "made up", says: false, after: false, known: false },
  { word: "without an answer", says: true, known: true },
  { word: "without an answer", says: false, known: false },
])("a word that is $word: first $says, then $after", async ({ word, says, after, known }) => {
  const isPseudo = word === "made up";
  jest.spyOn(console, "warn").mockImplementation(() => {});
  jest.spyOn(console, "log").mockImplementation(() => {});
  const sent = scriptServer(() =>
    word === "without an answer" ? "offline" : { data: { isPseudo, definition: "" } },
  );
  const onDone = jest.fn();
  const stage = { sessionId: "s", stage: 1, totalStages: 3, items: [{ itemId: "w", word: "loan" }] };
  const { result } = renderHook(() => useVocabRound(stage, onDone));

  await act(async () => {
    // Twice, as a hasty finger does.
    void result.current.answer(says);
    // The second tap says the opposite, so if it counted, `initialKnown` or the number of requests
    // would come out wrong.
    await result.current.answer(!says);
  });
  // Rows without `after` skip this step: when the reveal fails, the hook records the first answer
  // by itself.
  if (after !== undefined) act(() => result.current.next(after));
  // Comparing the whole list of calls also proves that `onDone` ran exactly once.
  expect(onDone.mock.calls).toEqual([[[{ itemId: "w", known, initialKnown: says }]]]);
  expect(sent).toHaveLength(1);
  expect(mockSpeak).toHaveBeenCalledTimes(word === "real" ? 1 : 0);
});
