import { getAssistantParagraphRanges, isEscaped } from "./replyParagraphs";

const cut = (text: string) =>
  getAssistantParagraphRanges(text).map(({ start, end }) => text.slice(start, end));

const LONG =
  "This sentence goes on and on until nobody remembers any more how it began or what it was all about anyway.";

test.each([
  " ",
  "Hi there. How are you? |I am fine.",
  "你好。今天天气很好。|我们去散步吧。",
  `${LONG} |Short.`,
  "One. Two.\nThree. Four. |Five.",
  "Look:\n- One. Two. Three.\n- Four. Five.\nSix. Seven. |Eight.",
  "```\nOne. Two. Three.\n```\nFour. Five. |Six.",
  "```\nOne. Two. Three.\nFour. Five. Six.",
  'She said "Stop. Now. Please." Then she left. |He stayed.',
  "A lone ( keeps all. One. Two. Three.",
  "It's fine. Don't worry. |OK.",
  "The students' work. It is good. |Yes.",
  "Wow!! Really?! |Yes.",
  "Pay 3.14 to Dr. Lee. Thanks. |Bye.",
  "See https://a.example/b.c?d. It helps. |Try it.",
  `${LONG.slice(0, -1)} ${"and on ".repeat(9)}for 1,000 years, |then it stops`,
])("%s", (marked) => {
  expect(cut(marked.replaceAll("|", ""))).toEqual(marked.split("|"));
});

test("nothing has no paragraphs", () => {
  expect(cut("")).toEqual([]);
});

test("a backslash counts unless it is escaped itself", () => {
  expect([isEscaped("\\.", 1), isEscaped("\\\\.", 2), isEscaped(".", 0)]).toEqual([true, false, false]);
});
