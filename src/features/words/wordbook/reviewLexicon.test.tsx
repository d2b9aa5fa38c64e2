/*
 * Checks the colour and rounding helpers, then drives the review lexicon sheet through its
 * buttons, both as a list and opened on a single lexicon. The callbacks are mocks, so the tests
 * see which entry, amount and intent are handed over, while the owner's part is played by
 * rendering again with other props.
 */
import { fireEvent, render, screen } from "@testing-library/react-native";
import type { ComponentProps } from "react";
import { createMobileCoreTranslator } from "@/i18n/translator";
import { ReviewLexiconSheet } from "./ReviewLexiconSheet";
import { cefrColor, fallbackCoverColor, type ReviewLexiconEntry, roundEntryVocab } from "./reviewLexicon";

test("every code has its colour", () => {
  expect(["", "abc", "my-default"].map(fallbackCoverColor)).toEqual(["#F59E0B", "#14B8A6", "#F59E0B"]);
  expect(["B2", "x9"].map(cefrColor)).toEqual(["#F59E0B", "#6B7280"]);
  // Rounds to the nearest thousand, halves up, but not below 1000: 400 gives 1000, 1499 gives 1000
  // and 1500 gives 2000.
  expect([400, 1499, 1500, 2400, 2500].map(roundEntryVocab)).toEqual([1000, 1000, 2000, 2000, 3000]);
});

/**
 * One entry for each case: in use, enrolled but not in use, pending, and not enrolled, the last
 * with spaces around its band.
 */
const ENTRIES: ReviewLexiconEntry[] = [
  { id: 1, name: "Mine", color: "#12B373", enrolled: true, selected: true, todayDue: 3, totalRequired: 20 },
  { id: 2, name: "Home", color: "#3B82F6", enrolled: true, selected: false, todayDue: 0 },
  { id: 3, name: "Road", color: "#F59E0B", enrolled: false, isPending: true, selected: false },
  { id: 4, name: "Office", color: "#6366F1", enrolled: false, selected: false, cefrBand: " b2 " },
];

/**
 * `change` lays its props over those of the first render, not over the last change, so
 * `change({})` brings back the starting props.
 */
function open(props: Partial<ComponentProps<typeof ReviewLexiconSheet>> = {}) {
  const heard = { onClose: jest.fn(), onSwitch: jest.fn(), onAdd: jest.fn() };
  const sheet = (more: typeof props = {}) => (
    <ReviewLexiconSheet
      visible
      entries={ENTRIES}
      loadingId={null}
      initialDetailEntryId={null}
      t={createMobileCoreTranslator("en")}
      {...heard}
      {...props}
      {...more}
    />
  );
  const { rerender } = render(sheet());
  return { ...heard, change: (more: typeof props) => rerender(sheet(more)) };
}

const press = (name: string | RegExp) => fireEvent.press(screen.getByRole("button", { name }));

test("the list adds, switches and enables", () => {
  const { onAdd, onSwitch } = open();
  expect(screen.getByText("Due: 3 · Target: 20")).toBeOnTheScreen();
  press("Add Office");
  // No amount was chosen, so the usual 10 is passed on.
  expect(onAdd).toHaveBeenLastCalledWith(ENTRIES[3], 10, "add");

  press(/Home/);
  press("Switch to This");
  expect(onSwitch).toHaveBeenCalledWith(ENTRIES[1]);

  press(/Road/);
  press("New Words Per Day −5");
  // The first press goes from 10 to 5, and the second stays there, as 5 is the least.
  press("New Words Per Day −5");
  press("Enable learning");
  expect(onAdd).toHaveBeenLastCalledWith(ENTRIES[2], 5, "enable");
  // In the list, confirming also leaves the lexicon's own page.
  expect(screen.queryByText("Enable learning")).toBeNull();
});

test("a lexicon that is shown alone stays until its owner hides it, and opens anew", () => {
  const { onAdd, onClose, change } = open({ initialDetailEntryId: 3, detailIntent: "activate" });
  press("New Words Per Day +5");
  press("Enable learning");
  expect(onAdd).toHaveBeenLastCalledWith(ENTRIES[2], 15, "activate");
  change({ loadingId: 3 });
  // The cross and the dimmed screen.
  for (const close of screen.getAllByRole("button", { name: "Close" })) fireEvent.press(close);
  // Both buttons report the close even while loading, yet the page stays because `visible` is
  // still true.
  expect(onClose).toHaveBeenCalledTimes(2);
  expect(screen.getByText("Road")).toBeOnTheScreen();
  change({ visible: false });
  change({});
  // The amount is 10 again and not the 15 chosen before: hiding the sheet dropped it.
  expect(screen.getByText("10")).toBeOnTheScreen();
});
