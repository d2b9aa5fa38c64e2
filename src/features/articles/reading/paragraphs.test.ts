/*
 * Checks how sentences are laid out in paragraphs and when a translation may stand beside them.
 */
import { paragraphsOf, paragraphTranslations } from "./paragraphs";
import { splitIntoSentences } from "./sentences";

const read = (text: string) =>
  paragraphsOf(splitIntoSentences(text)).map((parts) =>
    parts.map(({ sentenceIndex, text, gap }) => `${sentenceIndex} ${text}${gap}`),
  );

// In the second row the heading has no full stop, so sentence 0 spans the blank line and appears
// in both paragraphs.
test.each([
  ["One. Two.\nThree.\n\nFour.", [["0 One. ", "1 Two.\n", "2 Three."], ["3 Four."]]],
  ["Chapter One\n\nIt was dark. So dark.", [["0 Chapter One"], ["0 It was dark. ", "1 So dark."]]],
  ["\n \n“早。” 他说。\r\n\r\n  \r\nGood!", [["0 “早。” ", "1 他说。"], ["2 Good!"]]],
  [" \n\n ", []],
])("%j is drawn with its paragraphs", (text, paragraphs) => {
  expect(read(text)).toEqual(paragraphs);
});

// `tokenIndex` counts tokens, not pieces: "no" is piece 3 but token 6.
test("words know their place in the text, what stands between them is one piece", () => {
  const [[part] = []] = paragraphsOf(splitIntoSentences("“Well, no.”"));
  expect(part?.pieces).toEqual([
    "“",
    { text: "Well", word: "well", tokenIndex: 2 },
    ", ",
    { text: "no", word: "no", tokenIndex: 6 },
    ".”",
  ]);
});

test("a translation is shown only when it has as many paragraphs as the text", () => {
  expect(paragraphTranslations("一。\n\n \n二。\n", 2)).toEqual(["一。", "二。"]);
  // A single line break parts nothing: one paragraph against 2 gives none.
  expect(paragraphTranslations("一。\n二。", 2)).toEqual([]);
  expect(paragraphTranslations("", 0)).toEqual([]);
});
