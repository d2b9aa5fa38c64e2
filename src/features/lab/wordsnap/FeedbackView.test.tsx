/*
 * Renders the feedback card for changed copies of one result and checks the words in their order,
 * from the verdict to the heading of the answer. A second test checks that an item with a picture
 * is known by its name and does not show the picture's address.
 */
import { render, screen } from "@testing-library/react-native";
import { wordOf } from "@/features/lab/wordsnap/voice/scriptedVoice";
import { FeedbackView } from "./FeedbackView";
import type { WordSnapTurnResult } from "./round";
import { WordSnapVisual } from "./Snapshot";

const item = wordOf("sheep");
/**
 * rawText and resolvedText differ, so a card that showed the wrong one of them would fail.
 */
const result: WordSnapTurnResult = {
  itemId: "sheep",
  transcript: "sheep",
  rawText: "ship",
  resolvedText: "sheep",
  correctionApplied: false,
  verdict: "correct",
  reason: "final",
  startedAt: 0,
  durationMs: 0,
};

test.each<[Partial<WordSnapTurnResult>, string[]]>([
  [{}, ["Correct", "You said", "ship"]],
  [
    { correctionApplied: true, pronunciationBand: "clear" },
    ["Correct", "You said", "ship", "ship → sheep", "Corrected using context", "Clear pronunciation"],
  ],
  [
    { verdict: "wrong", pronunciationBand: "weak" },
    ["Not quite", "You said", "ship", "Pronunciation needs practice"],
  ],
  [{ verdict: "no_answer", rawText: "" }, ["No answer received", "You said", "No speech detected"]],
])("tells what was heard, then the answer: %j", (change, texts) => {
  render(<FeedbackView item={item} result={{ ...result, ...change }} isLow={false} />);
  // Takes each element with at least one character, in order of appearance, and joins children
  // that come in pieces.
  const shown = screen.getAllByText(/./).map(({ props }) => [props.children].flat().join(""));
  // Three texts mean four are compared, the fourth being "Answer". What follows, such as the
  // answers themselves, is left out.
  expect(shown.slice(0, texts.length + 1)).toEqual([...texts, "Answer"]);
});

test("an item with a picture never shows its address", () => {
  const imageUrl = "data:image/svg+xml,sheep";
  render(<WordSnapVisual item={{ ...item, emoji: "", imageUrl }} size="question" />);
  expect(screen.getByLabelText("sheep")).toBeTruthy();
  expect(screen.queryByText(imageUrl)).toBeNull();
});
