/*
 * Tests the restore dialog through its buttons and texts: when it closes, when it ignores presses,
 * and how it treats the date.
 */
import { act, fireEvent, render, screen } from "@testing-library/react-native";
import { RestoreAccountDialog } from "./RestoreAccountDialog";

/**
 * Renders the dialog already visible and returns the `onClose` mock, so a test can check whether
 * it was closed.
 */
function open(onRestore: () => Promise<void>, scheduledDeletionAt = "2026-08-21T10:00:00Z", locale = "en") {
  const onClose = jest.fn();
  render(<RestoreAccountDialog visible {...{ locale, scheduledDeletionAt, onRestore, onClose }} />);
  return onClose;
}

const keep = () => fireEvent.press(screen.getByRole("button", { name: "Keep my account" }));

test("a refused request leaves the choice open, a second press in between does nothing", async () => {
  // Holds the handles of the latest promise, so the test decides when a request ends and how. The
  // second press and the press on "Close" both fall while the first request is pending. After the
  // refusal a third press starts a new promise, and resolving that one closes the dialog.
  let settle: { resolve(): void; reject(error: Error): void } | undefined;
  const onRestore = jest.fn(() => new Promise<void>((resolve, reject) => (settle = { resolve, reject })));
  const onClose = open(onRestore);
  keep();
  keep();
  fireEvent.press(screen.getByRole("button", { name: "Close" }));
  expect(onRestore).toHaveBeenCalledTimes(1);
  await act(async () => settle?.reject(new Error("Not now")));
  expect(onClose).not.toHaveBeenCalled();

  keep();
  await act(async () => settle?.resolve());
  expect(onClose).toHaveBeenCalledTimes(1);
});

test("a date that cannot be read is not shown", () => {
  open(async () => {}, "soon");
  // The pattern covers both failures: a broken date in the text, and the sentence shown without a
  // usable date.
  expect(screen.queryByText(/Invalid Date|scheduled for permanent/)).toBeNull();
});

test("the date is written as the device writes it, whatever the language", () => {
  open(async () => {}, "2026-08-21T10:00:00Z", "de");
  // Month before day needs a test runtime with US date settings. Ten o'clock UTC falls on 21
  // August in time zones from UTC-10 to UTC+13.
  expect(screen.getByText(/ on 8\/21\/2026\./)).toBeVisible();
});
