/*
 * Checks which sentence is cut out around a word. The helper finds the word by its exact token; a
 * word that is not there gives index -1, and so the empty context.
 */
import { extractContextFromArticle } from "./context";
import { tokenizeArticleContent } from "./tokens";

const contextOf = (text: string, word: string) =>
  extractContextFromArticle(
    text,
    tokenizeArticleContent(text).findIndex(({ token }) => token === word),
  );

// In “3.14” no letters precede the dot and no small letter follows it, so it ends a sentence and
// the context starts at 14.
test.each([
  ["went", "Line one\nMr. Lee went home. He slept.", "Mr. Lee went home."],
  ["cheap", "It costs 5 dollars. it is cheap. Really!", "it is cheap."],
  ["then", "Wait... then go. Now.", "then go."],
  ["exactly", "Pi is 3.14 exactly. Next", "14 exactly."],
  ["this", "Use e.g. this one. Ok", "Use e.g. this one."],
  ["one", "He is in gr. one now. Yes", "He is in gr. one now."],
  ["late", "他说 late  了。Then  he “left”.", "他说 late 了。"],
  ["nowhere", "Not here.", ""],
])("%s is looked up in its own sentence of “%s”", (word, text, context) => {
  expect(contextOf(text, word)).toBe(context);
});
