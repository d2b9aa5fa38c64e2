/*
 * Checks how the lists of the home and of the sheet are merged from three sources, and which
 * wordbook is taken as the one in use. One shared set of reviewed, own and catalog wordbooks goes
 * through homeOptions once, and both tests work on the result. The ids overlap between the
 * sources, so a wordbook that was listed twice would show.
 */
import {
  readLexiconCatalogEntry,
  readLexiconReviewOption,
  readUserLexiconConfig,
} from "@/features/words/lexiconTypes";
import { createMobileCoreTranslator } from "@/i18n/translator";
import { homeOptions, resolvePreferredReviewLexicon, sheetEntries } from "./homeOptions";

const t = createMobileCoreTranslator("en");
const reviewed = [
  { lexicon_id: 1, code: "travel", name: "On the Road" },
  { lexicon_id: 2, code: "my-default", name: "default" },
].map(readLexiconReviewOption);
const own = [
  { lexicon_id: 3, code: "food", name: "Food", display_name: "In the Kitchen", enabled: true },
  { lexicon_id: 4, code: "exam", name: "Exam", enabled: false },
].map(readUserLexiconConfig);
/**
 * Entry 5 belongs to a user and must not be offered. Entry 3 has a padded override, so its band
 * comes out as a2, not b1.
 */
const catalog = [
  { id: 1, code: "travel", owner_type: "system" },
  { id: 3, code: "food", owner_type: "system", cefr_band: "b1", cefr_band_override: " a2 " },
  { id: 4, code: "exam", name: "Exam", owner_type: "system" },
  { id: 5, code: "hers", name: "Somebody's", owner_type: "user" },
].map(readLexiconCatalogEntry);
const options = homeOptions({ reviewed, own, catalog }, "#12B373");

test("the home has what is reviewed, then what is only added; the sheet offers the others too, each once", () => {
  expect(options.map(({ name, isPending }) => [name, isPending])).toEqual([
    ["On the Road", false],
    ["default", false],
    ["In the Kitchen", true],
  ]);
  expect(
    sheetEntries(options, { own, catalog }, 1, t).map(({ name, enrolled, cefrBand }) => [
      name,
      enrolled,
      cefrBand,
    ]),
  ).toEqual([
    ["On the Road", true, undefined],
    ["My Wordbook", true, undefined],
    ["In the Kitchen", false, "a2"],
    ["Exam", false, undefined],
  ]);
});

// In turn: the id wins although the code names another wordbook; 99 is unknown, so the code
// decides; neither matches, so the learner's own wordbook is taken.
test.each([
  [3, "travel", 3],
  [99, "travel", 1],
  [null, "gone", 2],
])("with the wordbook %s, %s in use, %i is shown", (lexiconId, lexiconCode, shown) => {
  expect(resolvePreferredReviewLexicon(options, { lexiconId, lexiconCode })?.lexicon_id).toBe(shown);
});
