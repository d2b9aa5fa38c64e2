import { allArticles, paragraphsOf } from "../library";
import { openBackend } from "../testClient";

async function openShelf() {
  const backend = openBackend();
  const token = await backend.signIn("reader@selvano.test");
  await backend.ask("PUT", "/compat/api/v1/user/settings", { token, body: { supportLocale: "zh-CN" } });
  const post = async (path: string, body: object) =>
    (await backend.ask("POST", `/compat/api/article/${path}`, { token, body })).body;
  const list = async (type: string, query = "") =>
    (await backend.ask("GET", `/compat/api/article/list?type=${type}${query}`, { token })).body.data;
  const titles = async (type: string) => (await list(type)).list.map((one: { title: string }) => one.title);
  const read = async (ref: string | number) =>
    (await backend.ask("GET", `/compat/api/article/reader/${ref}`, { token })).body;
  const translate = (ref: string | number) =>
    backend.ask("POST", `/api/front/article/v1/reader/${ref}/translation`, { token });
  return { ...backend, token, post, list, titles, read, translate };
}

test("an own article is found in its lists, edited, finished, kept and deleted", async () => {
  const { post, list, titles, read } = await openShelf();
  const { id } = (await post("add", { title: "Kites", content: "Kites fly.", source: "manual" })).data;
  await post("add", { title: "Boats", content: "Boats swim.", source: "ai" });
  expect([await titles("all"), await titles("pasted"), await titles("ai")]).toEqual([
    ["Boats", "Kites"],
    ["Kites"],
    ["Boats"],
  ]);
  expect(await list("all", "&offset=1&limit=1")).toMatchObject({ list: [{ title: "Kites" }], total: 2 });

  await post("update", { id, title: "Kites", content: "Kites fly high." });
  await post("read", { id });
  expect((await read(id)).data).toMatchObject({ content: "Kites fly high.", read_at: expect.any(String) });

  await post("collect", { id, kind: "self" });
  await post("collect", { id: 2, kind: "curated" });
  expect((await list("collect")).list).toMatchObject([{ id: "curated-2", kind: "curated" }, { id }]);
  await post("del", { id });
  expect([await titles("all"), await titles("read"), (await list("collect")).total]).toEqual([
    ["Boats"],
    [],
    1,
  ]);
  expect(await read(id)).toMatchObject({ code: 404, data: null });
  await post("uncollect", { id: 2, kind: "curated" });
  expect(await titles("collect")).toEqual([]);
});

test("a text that is sent again because no answer came is stored once", async () => {
  const { ask, token, titles } = await openShelf();
  const body = { title: "Kites", content: "Kites fly.", source: "manual" };
  const add = (key: string) =>
    ask("POST", "/compat/api/article/add", { token, body, headers: { "idempotency-key": key } });
  const [first, again] = [await add("one"), await add("one")];
  expect(again.body).toEqual(first.body);
  expect(await titles("all")).toEqual(["Kites"]);
  await add("two");
  expect(await titles("all")).toEqual(["Kites", "Kites"]);
});

test("nobody reads the articles of somebody else", async () => {
  const { post, ask, signIn } = await openShelf();
  const { id } = (await post("add", { title: "Diary", content: "Dear diary.", source: "manual" })).data;
  const token = await signIn("stranger@selvano.test");
  expect((await ask("GET", `/compat/api/article/reader/${id}`, { token })).body.code).toBe(404);
  expect((await ask("POST", "/compat/api/article/del", { token, body: { id } })).body.code).toBe(404);
});

test("a pasted text is translated when its paragraphs are known in Chinese, and refused when one is not", async () => {
  const { post, read, translate } = await openShelf();
  const [article] = allArticles();
  const pasted = paragraphsOf(article?.content ?? "").slice(1, 4);
  const { id } = (await post("add", { title: "", content: pasted.join("\n\n"), source: "manual" })).data;
  expect((await read(id)).data).toMatchObject({ translation_available: false });
  const { body } = await translate(id);
  expect(body).toMatchObject({ translationAvailable: true, translationLocale: "zh-CN" });
  expect(paragraphsOf(body.bodyTranslation)).toEqual(paragraphsOf(article?.chinese ?? "").slice(1, 4));
  expect((await read(id)).data).toMatchObject({
    translation_available: true,
    body_translation: body.bodyTranslation,
  });

  await post("update", { id, title: "", content: `${pasted[0]}\n\nThis sentence is new.` });
  expect((await read(id)).data).toMatchObject({ translation_available: false, body_translation: "" });
  expect(await translate(id)).toMatchObject({ status: 422, body: { message: expect.stringMatching(/own/) } });
});
