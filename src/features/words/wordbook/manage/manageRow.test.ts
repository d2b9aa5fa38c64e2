/*
 * Checks the plain functions behind the manage sheet without drawing anything: how colours are
 * shared out, what the server is told of the rows, and where a dragged row lands. The tables give
 * small inputs with their exact results, and so double as worked examples of the rules.
 */
import { readUserLexiconConfig } from "@/features/words/lexiconTypes";
import { applyWordbookColorSelection, stablePaletteStart } from "@/features/words/wordbook/wordbookColors";
import { addedRow, buildWordbookLexiconUpdates, dropPlace, type ManageSheetRow, movedTo } from "./manageRow";

// Six ids in a row start at six different places, so neighbouring lexicons do not reach for the
// same colour first.
test("each lexicon looks for a colour from its own place", () => {
  expect([0, 1, 2, 3, 4, 5].map(stablePaletteStart)).toEqual([0, 7, 8, 5, 1, 2]);
});

/**
 * Number-like keys come out of an object in rising order, so the rows are sorted by id. All start
 * unchanged; a mark seen later was set by the function under test.
 */
const colored = (colors: Record<number, string>) =>
  Object.entries(colors).map(([id, color]) => ({ lexiconId: Number(id), color, colorChanged: false }));

// Each case gives the colours before, the colour picked for lexicon 1, and only the rows that
// change. The lexicon that held the picked colour gets the old one of lexicon 1. If that old one
// cannot be used, like "" or "red", a palette colour takes its place. Case does not matter, and a
// pick that is no hex colour changes nothing.
test.each([
  ["two swap", { 1: "#00B86C", 2: "#F59E0B", 3: "#EF4444" }, "#f59e0b", { 1: "#F59E0B", 2: "#00B86C" }],
  ["the old colour was none", { 1: "", 2: "#3B82F6" }, "#3B82F6", { 1: "#3B82F6", 2: "#6366F1" }],
  [
    "two had shared one",
    { 1: "#8B5CF6", 2: "#EF4444", 5: "#EF4444" },
    "#14B8A6",
    { 1: "#14B8A6", 5: "#8B5CF6" },
  ],
  [
    "two had shared one, and none is left over",
    { 1: "red", 2: "#EF4444", 5: "#EF4444" },
    "#14B8A6",
    { 1: "#14B8A6", 5: "#3B82F6" },
  ],
  ["it is the same", { 1: "#00B86C", 2: "#F59E0B" }, "#00b86c", {}],
  ["it is no colour", { 1: "#00B86C", 2: "#F59E0B" }, "green", {}],
])("a picked colour is the lexicon's alone: %s", (_, before, picked, changed) => {
  const rows = colored(before);
  const after = applyWordbookColorSelection(rows, 1, picked);
  const changes = after.filter((row) => row.colorChanged).map(({ lexiconId, color }) => [lexiconId, color]);
  expect(Object.fromEntries(changes)).toEqual(changed);
  // What has not changed is not drawn again.
  expect(after.filter((row) => !row.colorChanged).every((row) => rows.includes(row))).toBe(true);
});

/**
 * Starts from a newly added lexicon, so a test names only what matters to it.
 */
const row = (more: Partial<ManageSheetRow>): ManageSheetRow => ({
  ...addedRow({ id: 0, name: "", color: "" }),
  ...more,
});

// The empty goal becomes the usual 20, 150 is cut to 100, a goal of 3 is raised to 5, and a limit
// of 0 stands. Lexicon 7 is not reviewed and so has no amount at all; toEqual would fail on an
// extra one.
test("the server is told what applies to each lexicon, within limits", () => {
  const both = { enabled: true, highlight_enabled: true };
  expect(
    buildWordbookLexiconUpdates([
      row({ lexiconId: 1, isMyWordbook: true, dailyReviewGoal: "" }),
      row({ lexiconId: 12, review: true, dailyNewWordLimit: "150" }),
      row({ lexiconId: 7, color: "#f59e0b", colorChanged: true }),
      row({ lexiconId: 8, isMyWordbook: true, dailyReviewGoal: "3" }),
      row({ lexiconId: 9, review: true, dailyNewWordLimit: "0" }),
    ]),
  ).toEqual([
    { lexicon_id: 1, priority: 1, ...both, review_enabled: true, checkin_target_count: 20 },
    { lexicon_id: 12, priority: 2, ...both, review_enabled: true, daily_new_word_limit: 100 },
    { lexicon_id: 7, priority: 3, ...both, review_enabled: false, color_override: "#F59E0B" },
    { lexicon_id: 8, priority: 4, ...both, review_enabled: true, checkin_target_count: 5 },
    { lexicon_id: 9, priority: 5, ...both, review_enabled: true, daily_new_word_limit: 0 },
  ]);
});

// `before` is what carries the goal of 35 over; without it the row would start as a foreign
// lexicon with review off.
test("the learner's own words, switched off and added again, are learned as before", () => {
  const before = readUserLexiconConfig({ lexicon_id: 1, code: "my-default", checkin_target_count: 35 });
  expect(buildWordbookLexiconUpdates([addedRow({ id: 1, name: "Mine", color: "", before })])).toEqual([
    {
      lexicon_id: 1,
      priority: 1,
      enabled: true,
      highlight_enabled: true,
      review_enabled: true,
      checkin_target_count: 35,
    },
  ]);
});

test.each([
  [1, 1.6, "acdb"],
  [1, -5, "bacd"],
  [1, 0.4, "abcd"],
  [3, 2, "abcd"],
])("row %i, let go %d rows further, has a new place", (from, rows, order) => {
  // With steps of 72, row 1 let go 1.6 rows down rounds to 2 and lands at 3. Five rows up stops at
  // 0, 0.4 of a row stays put, and the last row cannot go further down.
  const to = dropPlace(from, rows * 72, 72, 4);
  expect(movedTo([..."abcd"], from, to).join("")).toBe(order);
});
