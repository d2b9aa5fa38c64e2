import { act, fireEvent, render, screen } from "@testing-library/react-native";
import { TranslationModal } from "./TranslationModal";
import type { WordTranslation } from "./types";

const mockSpeak = jest.fn();
jest.mock("@/audio/tts/useTextToSpeech", () => ({
  useTextToSpeech: () => ({ speak: mockSpeak, isLoading: false, isPlaying: false }),
}));

const data = {
  translate: "===Basic===\nn. 灯塔",
  context_meaning: "===Here===\n那座灯塔",
  is_word: true,
} as WordTranslation;
const onAdd = jest.fn();
const onRetry = jest.fn();
const onClose = jest.fn();

const modal = (props: Partial<React.ComponentProps<typeof TranslationModal>> = {}) => (
  <TranslationModal
    visible
    word="Lighthouse"
    data={data}
    loading={false}
    isAlreadyLearning={false}
    addStatus="idle"
    onAdd={onAdd}
    onRetry={onRetry}
    onClose={onClose}
    {...props}
  />
);
const button = (name: string) => screen.queryByRole("button", { name });

beforeEach(() => jest.useFakeTimers());

test("an answered word can be heard and added", () => {
  render(modal());
  expect(screen.getByText(/^n\. 灯塔$/)).toBeTruthy();
  expect(screen.getByText("那座灯塔")).toBeTruthy();
  fireEvent.press(screen.getByRole("button", { name: "Play pronunciation" }));
  expect(mockSpeak).toHaveBeenCalledWith("lighthouse");
  fireEvent.press(screen.getByRole("button", { name: "Add to Learning" }));
  expect(onAdd).toHaveBeenCalledTimes(1);
});

test.each([
  ["while the answer is awaited", { loading: true, data: null }, ["Translating..."], "disabled"],
  ["when no answer came", { data: null }, ["Translation failed", "Retry"], "enabled"],
  ["of a word without one", { data: { ...data, translate: "" } }, ["No definition available"], "enabled"],
  ["for what is no word", { data: { ...data, is_word: false } }, ["Not a word"], "absent"],
  ["for a word in the wordbook", { isAlreadyLearning: true }, ["Added"], "absent"],
  ["once it is added", { addStatus: "added" }, ["Added"], "absent"],
  ["while it is being added", { addStatus: "loading" }, [], "disabled"],
] as const)("%s the card says so", (_, props, texts, adding) => {
  render(modal(props));
  for (const text of texts) expect(screen.getByText(text)).toBeTruthy();
  const add = button("Add to Learning");
  expect(add ? (add.props.accessibilityState.disabled ? "disabled" : "enabled") : "absent").toBe(adding);
});

test("while the card leaves, it still shows its word", () => {
  render(modal());
  screen.rerender(modal({ visible: false, word: "", data: null }));
  expect(screen.getByText("Lighthouse")).toBeTruthy();
  expect(screen.getByText("那座灯塔")).toBeTruthy();
  act(() => jest.runAllTimers());
  expect(screen.queryByText("Lighthouse")).toBeNull();
});
