import { openBackend } from "../testClient";

const { ask, signIn } = openBackend();

test("a word is found with a typing mistake, and by its Chinese", async () => {
  const token = await signIn("searcher@selvano.test");
  const suggested = async (q: string) => {
    const { body } = await ask("GET", `/api/front/word/v1/suggest?q=${q}&limit=8`, { token });
    return body.items[0];
  };
  expect(await suggested("umberella")).toMatchObject({ word: "umbrella", matchType: "fuzzy" });
  expect(await suggested("recieve")).toMatchObject({ word: "receive", matchType: "fuzzy" });
  expect(await suggested("ferr")).toMatchObject({ word: "ferry", matchType: "prefix" });
  const post = async (path: string, body: object) =>
    (await ask("POST", `/api/front/${path}`, { token, body })).body;
  expect(await post("word/v1/lookup", { query: "ferry" })).toMatchObject({ found: true, userWord: null });
  expect(await post("word/v1/lookup", { query: "umberella" })).toEqual({ found: false });
  const { items } = await post("ai/v1/word/candidates", { query: "雨伞" });
  expect(items[0].word).toBe("umbrella");
  expect(await post("ai/v1/word/candidates", { query: "嘎嘣" })).toEqual({ isValid: false, items: [] });
});
