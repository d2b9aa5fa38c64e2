import { countWords, paragraphsOf } from "../library";
import { openBackend } from "../testClient";

jest.mock("node:timers/promises", () => ({ setTimeout: () => Promise.resolve() }));

async function openDesk() {
  const { ask, signIn } = openBackend();
  const token = await signIn("writer@selvano.test");
  await ask("PUT", "/compat/api/v1/user/settings", { token, body: { supportLocale: "zh-CN" } });
  const generate = async (body: object) =>
    (await ask("POST", "/compat/api/article/generate", { token, body })).body;
  const keep = async (article: object) =>
    (await ask("POST", "/compat/api/article/add", { token, body: { ...article, source: "ai" } })).body.data;
  const translate = async (id: number) =>
    (await ask("POST", `/api/front/article/v1/reader/${id}/translation`, { token })).body.bodyTranslation;
  return { generate, keep, translate };
}

const WORDS = ["kite", "Harbour", "juggle", "don't", "spring"];

test.each([
  [100, 80, 180],
  [250, 200, 300],
  [450, 350, 500],
])(
  "an article of %i words uses all words that were asked for, and is known in Chinese",
  async (targetLength, least, most) => {
    const { generate, keep, translate } = await openDesk();
    const { data } = await generate({ words: WORDS, random: false, targetLength, style: "Narrative" });
    for (const word of WORDS) expect(data.content).toContain(word);
    expect(countWords(data.content)).toBeGreaterThanOrEqual(least);
    expect(countWords(data.content)).toBeLessThanOrEqual(most);
    const { id } = await keep(data);
    const chinese = paragraphsOf(await translate(id));
    expect(chinese).toHaveLength(paragraphsOf(data.content).length);
    expect(data.content + chinese).not.toMatch(/[{}]/);
  },
);

test("any article is another one each time, also when the finished ones are used up", async () => {
  const { generate, keep } = await openDesk();
  const titles = new Set();
  for (let turn = 0; turn < 10; turn += 1) {
    const { data } = await generate({ words: [], random: true, reuseSavedConfig: true });
    titles.add(data.title);
    await keep(data);
  }
  expect(titles.size).toBe(10);
});

test("a wish for no words at all is refused", async () => {
  const { generate } = await openDesk();
  expect(await generate({ words: [" "], random: false })).toMatchObject({ code: 400, data: null });
});

test("words are written as they are in English, however they are filed", async () => {
  const { generate } = await openDesk();
  const { data } = await generate({ words: ["hungarian", "narrow"], random: false });
  expect(data.title).toMatch(/: Hungarian, narrow$/);
});
