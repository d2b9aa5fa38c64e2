import { act, render } from "@testing-library/react-native";
import { ArticleBody } from "./ArticleBody";
import { paragraphsOf } from "./paragraphs";
import { splitIntoSentences } from "./sentences";

const mockDrawn: string[] = [];
jest.mock("@/features/words/WordToken", () => ({
  WordToken({ token }: { token: string }) {
    mockDrawn.push(token);
    return token;
  },
}));

/** The words that are drawn in a step. */
async function drawnDuring(step: () => void): Promise<string[]> {
  mockDrawn.length = 0;
  await act(async () => step());
  return mockDrawn;
}

const read = (content: string) => paragraphsOf(splitIntoSentences(content));

test("only sentences with news are drawn anew", async () => {
  const text = { paragraphs: read("The ferry left. Nobody waved.\n\nIt was cold."), translations: [] };
  const body = (change: object = {}) => (
    <ArticleBody
      {...text}
      looks={new Map()}
      currentSentence={-1}
      openToken={-1}
      touch={{ word() {}, listenFrom() {} }}
      {...change}
    />
  );
  const { rerender } = render(body());
  expect(await drawnDuring(() => rerender(body()))).toEqual([]);
  const learning = new Map([["ferry", "learning"]]);
  expect(await drawnDuring(() => rerender(body({ looks: learning })))).toEqual(["The", "ferry", "left"]);
  expect(await drawnDuring(() => rerender(body({ looks: learning, currentSentence: 2 })))).toEqual([
    "It",
    "was",
    "cold",
  ]);
  expect(
    await drawnDuring(() => rerender(body({ looks: learning, currentSentence: 2, openToken: 8 }))),
  ).toEqual(["Nobody", "waved"]);
});

test("a long text is all there after a moment", async () => {
  const content = Array.from({ length: 900 }, (_, index) => `Word${index}.`).join(" ");
  const { getByText } = render(
    <ArticleBody
      paragraphs={read(content)}
      translations={[]}
      looks={new Map()}
      currentSentence={-1}
      openToken={-1}
      touch={{ word() {}, listenFrom() {} }}
    />,
  );
  await act(async () => {});
  expect(getByText(/Word899/)).toBeTruthy();
});
