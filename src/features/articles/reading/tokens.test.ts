import { tokenizeArticleContent } from "./tokens";

const tokensOf = (text: string) => tokenizeArticleContent(text, "en").map(({ token }) => token);

test.each([
  ["", [""]],
  ["   ", ["", "   ", ""]],
  ["Hello world. How", ["Hello", " ", "world", ".", "", " ", "How"]],
  ["Don't stop—well, “maybe”", ["Don't", " ", "stop—well", ",", "", " ", "", "“", "maybe", "”", ""]],
  ["我们走吧。你好！", ["我们走吧", "。", "你好", "！", ""]],
])("“%s” is cut into its words and what stands between them", (text, tokens) => {
  expect(tokensOf(text)).toEqual(tokens);
});

test("only what can be looked up is a word", () => {
  const text = "Don't rock'n'roll e-mail 3D Café naïve it’s 123 1-2 -x x- a--b stop—well 好 Ж ÷ 😀";
  const words = tokenizeArticleContent(text).filter(({ isWord }) => isWord);
  expect(words.map(({ token }) => token)).toEqual([
    "Don't",
    "rock'n'roll",
    "e-mail",
    "3D",
    "Café",
    "naïve",
    "it’s",
  ]);
});
