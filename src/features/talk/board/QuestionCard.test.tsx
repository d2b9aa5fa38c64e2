import { act, fireEvent, render, screen } from "@testing-library/react-native";
import type { BoardQuestion } from "./boardStore";
import { QuestionCard } from "./QuestionCard";
import type { AnswerBoard } from "./useBoardAnswer";

const question: BoardQuestion = {
  questionId: "q1",
  questionType: "single_choice",
  stem: "Which one?",
  options: ["A", "B", "C"].map((id) => ({ id, text: `option ${id}` })),
};
const FAILED = /^Couldn't submit/;

const tap = (name: string | RegExp, role = "button") => fireEvent.press(screen.getByRole(role, { name }));
const tapOptions = (role: string, ...ids: string[]) => {
  for (const id of ids) tap(`${id}. option ${id}`, role);
};

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test.each([
  ["single_choice", "radio", ["A", "B"], ["B"]],
  ["multiple_choice", "checkbox", ["A", "C", "B", "A"], ["C", "B"]],
])("of a %s question the picked options are sent", async (questionType, role, taps, sent) => {
  const onAnswer = jest.fn<ReturnType<AnswerBoard>, Parameters<AnswerBoard>>(() => true);
  render(<QuestionCard question={{ ...question, questionType }} onAnswer={onAnswer} />);
  expect(screen.queryByText("Check")).toBeNull();
  tapOptions(role, ...taps);
  await act(async () => tap("Check"));
  expect(onAnswer.mock.calls).toEqual([["q1", sent]]);
});

test("what is refused, or judged by nobody, can be sent again as it was picked", async () => {
  const answers = [false, true];
  render(<QuestionCard question={question} onAnswer={async () => answers.shift()} />);
  tapOptions("radio", "B");
  await act(async () => tap("Check"));
  expect(screen.getByText(FAILED)).toBeTruthy();

  await act(async () => tap("Check"));
  expect(screen.queryByText(FAILED)).toBeNull();
  expect(screen.getByText("Checking…")).toBeTruthy();
  act(() => void jest.advanceTimersByTime(10_000));
  expect(screen.getByText(FAILED)).toBeTruthy();
  expect(screen.getByText("Check")).toBeTruthy();
});

test("a verdict below the edge is shown, and a card that only another window makes higher stays", () => {
  const onGrow = jest.fn();
  const { rerender, UNSAFE_root } = render(<QuestionCard question={question} onGrow={onGrow} />);
  const layOut = (height: number) => {
    const [card] = UNSAFE_root.findAll(({ props }) => props.onLayout !== undefined);
    fireEvent(card as NonNullable<typeof card>, "layout", { nativeEvent: { layout: { y: 10, height } } });
  };
  layOut(200);
  layOut(260);
  expect(onGrow).not.toHaveBeenCalled();
  rerender(<QuestionCard question={{ ...question, revealed: true }} onGrow={onGrow} />);
  layOut(300);
  expect(onGrow.mock.calls).toEqual([[310]]);
});

test("a mistake is explained at once, a right answer when asked", () => {
  const judged = { ...question, revealed: true, correctOptionIds: ["A"], explanation: "Because." };
  const { rerender } = render(
    <QuestionCard question={{ ...judged, selectedOptionIds: ["B"], correct: false }} />,
  );
  expect(screen.getByLabelText("Not quite")).toBeTruthy();
  expect(screen.getByText("Because.")).toBeTruthy();
  expect(screen.getByRole("radio", { name: "Right answer: A. option A" })).toBeTruthy();
  expect(screen.getByRole("radio", { name: "Wrong answer: B. option B" })).toBeTruthy();

  rerender(<QuestionCard question={{ ...judged, selectedOptionIds: ["A"], correct: true }} />);
  expect(screen.queryByText("Because.")).toBeNull();
  tap("Show explanation");
  expect(screen.getByText("Because.")).toBeTruthy();
});
