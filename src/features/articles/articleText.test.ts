/*
 * Checks how a pasted text gets its title and how its length is counted.
 */
import { articleContentLengthState, parseTitleAndContent } from "./articleText";

// A heading or bold line is taken out of the content. A title from the first sentence stays in it,
// and the content then keeps even the spaces at its beginning.
test.each([
  ["a heading", "# The sea \n\n It is wide.\nVery.", "The sea", "It is wide.\nVery."],
  ["a smaller heading", "## The sea\nIt is wide.", "The sea", "It is wide."],
  ["a bold line", "**The sea**\nIt is wide.", "The sea", "It is wide."],
  ["a heading alone", "# The sea", "The sea", ""],
  [
    "a short sentence",
    "  The tide fell. Boats lay still.",
    "The tide fell",
    "  The tide fell. Boats lay still.",
  ],
  ["a Chinese sentence", "潮水退了。船都停着。", "潮水退了", "潮水退了。船都停着。"],
  [
    "a first line without an end",
    "The harbour\nBoats lay still.",
    "The harbour",
    "The harbour\nBoats lay still.",
  ],
])("a text with %s is called by it", (_what, text, title, content) => {
  expect(parseTitleAndContent(text)).toEqual({ title, content });
});

// The waves take two UTF-16 units each, so cutting by units would end the title after 15 of them
// instead of 30.
test("three signs make no heading, and a long beginning is cut between characters", () => {
  expect(parseTitleAndContent("### The sea. It is wide.").title).toBe("### The sea");
  const emoji = "🌊".repeat(31);
  expect(parseTitleAndContent(emoji).title).toBe(`${"🌊".repeat(30)}…`);
});

// Here 10,000 waves are 20,000 units long, yet are within the limit, which is itself still
// allowed.
test("ten thousand characters are allowed, whatever they are stored in", () => {
  expect(articleContentLengthState("🌊".repeat(10_000))).toEqual({ count: 10_000, tooLong: false });
  expect(articleContentLengthState("a".repeat(10_001)).tooLong).toBe(true);
});
