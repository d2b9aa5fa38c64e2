/*
 * Drives createWordLookup with a translate function whose promises the tests settle by hand, so
 * taps and answers can overlap in a chosen order. The helper openEpisode records the requests and
 * the last reported state; a test taps, settles a request, waits a tick and then reads the state.
 */
import type { WordTranslation } from "@/features/words/types";
import { vocabularyOf } from "./vocabulary";
import { createWordLookup, type LookedUp, NOTHING_LOOKED_UP } from "./wordLookup";

/**
 * "lens" has a meaning and is answered on the spot; "lamp" is listed without details, so a tap on
 * it still sends a request.
 */
const vocabulary = vocabularyOf([{ word: "lens", general: "透镜" }, { word: "lamp" }]);

function openEpisode() {
  let state = NOTHING_LOOKED_UP;
  // Indexed by request, not by tap: a tap answered from the vocabulary or from a kept answer adds
  // nothing here.
  const asked: {
    word: string;
    resolve: (answer: Partial<WordTranslation>) => void;
    reject: (error: Error) => void;
  }[] = [];
  const translate = (word: string) =>
    new Promise<WordTranslation>((resolve, reject) => {
      asked.push({ word, resolve: (answer) => resolve(answer as WordTranslation), reject });
    });
  const words = createWordLookup(translate, (next: LookedUp) => {
    state = next;
  });
  // The promise is not awaited, yet lookUp runs synchronously up to its first await, so the
  // loading state or a known entry can be read right after a tap.
  const tap = (word: string) => void words.lookUp(word, "A line.", vocabulary);
  // Gives the code waiting on a settled request time to run before the next expectation.
  const settled = () => new Promise(process.nextTick);
  return { ...words, tap, asked, settled, now: () => state };
}

test("a word of the vocabulary needs no request, another one only the first time", async () => {
  const { tap, asked, settled, now } = openEpisode();
  tap("Lens");
  expect(now()).toMatchObject({ entry: { general: "透镜" }, isLoading: false });
  // The curly apostrophe is made straight in the word that is sent, while the answer is kept under
  // the key "dont". The later tap on "don’t" has the same key and finds it.
  tap("Don’t");
  expect(now()).toMatchObject({ entry: { word: "don't" }, isLoading: true });
  asked[0]?.resolve({ word: "don't", translate: "不要" });
  await settled();
  tap("don’t");
  expect(now()).toMatchObject({ entry: { general: "不要" }, isLoading: false });
  expect(asked.map(({ word }) => word)).toEqual(["don't"]);
});

test("a late answer fills no other card and opens none, but is kept", async () => {
  const { tap, asked, settled, close, now } = openEpisode();
  tap("harbour");
  // This tap makes the one on "harbour" outdated, so that answer is stored without being shown.
  tap("lamp");
  asked[0]?.resolve({ word: "harbour", translate: "港口" });
  await settled();
  expect(now()).toMatchObject({ entry: { word: "lamp" }, isLoading: true });
  // Closing counts as a tap as well, which is why the answer for "lamp" cannot open the card
  // again.
  close();
  asked[1]?.resolve({ word: "lamp", translate: "灯" });
  await settled();
  expect(now()).toEqual(NOTHING_LOOKED_UP);
  tap("harbour");
  expect(now()).toMatchObject({ entry: { general: "港口" } });
  expect(asked).toHaveLength(2);
});

test("what is no word, or could not be asked, is asked again", async () => {
  const { tap, asked, settled, now } = openEpisode();
  tap("Brrr");
  asked[0]?.resolve({ word: "brrr", is_word: false });
  await settled();
  expect(now()).toMatchObject({ entry: { word: "brrr" }, isNoWord: true });
  tap("Brrr");
  asked[1]?.reject(new Error("offline"));
  await settled();
  expect(now()).toMatchObject({ failure: new Error("offline"), isNoWord: false, isLoading: false });
  tap("Brrr");
  // Neither the no-word answer nor the failure was stored, so each of the three taps sent its own
  // request.
  expect(asked).toHaveLength(3);
});
