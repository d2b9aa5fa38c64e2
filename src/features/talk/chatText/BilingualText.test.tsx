import { act, render, screen } from "@testing-library/react-native";
import { setApiClientCachedSettings } from "@/data/http";
import { HighlightedText } from "./HighlightedText";
import { StreamingTextInner } from "./StreamingTextInner";

/** The text of each block that a screen reader speaks by itself, and the language in which it does. */
function spoken() {
  const blocks = screen.root.findAll(
    ({ type, props }) => (type as unknown) === "Text" && props.accessibilityLanguage,
  );
  const textOf = (part: (typeof blocks)[number] | string): string =>
    typeof part === "string" ? part : part.children.map(textOf).join("");
  return blocks.map((block) => [block.props.accessibilityLanguage, textOf(block).trim()]);
}

const QUESTION = "Say “I'm a student.”";
const HELP = "“Student”是“学生”。";
const text = `${QUESTION}\n\n${HELP}`;

test("what a tutor asks is in English and the Chinese below it in Chinese, with words marked, whole and letter by letter", () => {
  jest.useFakeTimers();
  setApiClientCachedSettings({ learningLanguage: "en", supportLocale: "zh-CN" });
  const whole = [
    ["en", QUESTION],
    ["zh-CN", HELP],
  ];
  render(<HighlightedText text={text} learningSet={new Set(["student"])} onWordPress={() => {}} />);
  expect(spoken()).toEqual(whole);

  render(<StreamingTextInner text={text} charsPerSecond={10} />);
  const seen = [1000, 1500, 4000].map((time) => {
    act(() => jest.advanceTimersByTime(time));
    return spoken();
  });
  jest.useRealTimers();
  expect(seen).toEqual([
    [["en", expect.stringMatching(/^Say “I'm a?/)]],
    [
      ["en", QUESTION],
      ["zh-CN", expect.stringMatching(/^“Stu?d?$/)],
    ],
    whole,
  ]);
});
