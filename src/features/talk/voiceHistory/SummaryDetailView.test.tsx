/*
 * Checks the feedback view against a scripted server, starting from first answers that bring no
 * text. In each case the refresh button must come free, fetch the text on the next press and keep
 * it through a later failure. The server reads the shared answer variable when it is asked, so a
 * test sets the next answer by assigning it before the press.
 */
import { fireEvent, render, screen } from "@testing-library/react-native";
import { CacheForTests } from "@/data/cacheForTests";
import { type ScriptedAnswer, scriptServer } from "@/data/scriptedServer";
import { reportAutomaticError } from "@/services/diagnostics/automaticErrorReporting";
import { SummaryDetailView } from "./SummaryDetailView";

jest.mock("@/services/diagnostics/automaticErrorReporting", () => ({
  captureAutomaticErrorContext: () => ({}),
  reportAutomaticError: jest.fn(),
}));

/**
 * Called without a message, it leaves the field undefined, which brings out the view's own
 * fallback text.
 */
const refusal = (message?: string) => ({ status: 409, data: { message } });
const written = {
  data: { artifact: { summary: { text: "You ordered a coffee." }, feedback: { status: "generated" } } },
};

let answer: ScriptedAnswer;
beforeEach(() => {
  // The mock is shared by all the rows, so calls left from one would be counted in the next.
  jest.mocked(reportAutomaticError).mockClear();
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
  scriptServer(() => answer);
});

// Each row holds a name, the first answer, the text expected and the number of error reports.
// Feedback that isn't ready or doesn't exist is an ordinary state and reports 0. All the refusals
// carry status 409, so only the message sets "not ready" apart, in whatever case it is written.
test.each([
  [
    "is still written",
    { data: { artifact: { feedback: { status: "generating" } } } },
    "Loading feedback...",
    0,
  ],
  ["is refused until it is written", refusal("Feedback NOT READY yet"), "Loading feedback...", 0],
  ["was never written", { data: { artifact: null } }, "No Feedback Yet", 0],
  ["is refused with a reason", refusal("This summary is not yours."), "This summary is not yours.", 1],
  ["fails without a word for people", refusal(), "Failed to load feedback.", 1],
])("feedback that %s can be asked for again", async (_, first, text, reports) => {
  answer = first;
  render(<SummaryDetailView summaryId={7} />, { wrapper: CacheForTests });
  // The button rests while an answer is on its way.
  const refresh = await screen.findByRole("button", { name: "Refresh", disabled: false });
  expect(screen.getByText(text)).toBeTruthy();
  expect(reportAutomaticError).toHaveBeenCalledTimes(reports);

  answer = written;
  fireEvent.press(refresh);
  expect(await screen.findByText("You ordered a coffee.")).toBeTruthy();

  // What was read once stays when a later answer fails.
  answer = refusal();
  fireEvent.press(screen.getByRole("button", { name: "Refresh" }));
  expect(await screen.findByText("Failed to load feedback.")).toBeTruthy();
  expect(screen.getByText("You ordered a coffee.")).toBeTruthy();
});
