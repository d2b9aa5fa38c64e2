/*
 * Checks how favourites and edited articles are written into the query cache ahead of the server.
 * The tests fill a real QueryClient, call the cache functions and compare what it then holds,
 * before and after a change is taken back.
 */
import { QueryClient } from "@tanstack/react-query";
import { queryKeys } from "@/data/queryKeys";
import { showCollected, syncUpdatedArticleCache } from "./articleCache";

const favourites = queryKeys.articles.collectedIds;
let client: QueryClient;

// Each test gets a client of its own, so no list of favourites is carried over.
beforeEach(() => {
  client = new QueryClient();
});
afterEach(() => client.clear());

// The doubled "2" shows that removing takes out both copies and that the way back restores both.
test.each([
  ["1", true, ["1", "2", "2"]],
  ["3", true, ["1", "2", "2", "3"]],
  ["2", false, ["1"]],
])("a favourite %p shows at once, and goes back when it is refused", async (ref, isCollected, shown) => {
  client.setQueryData(favourites, ["1", "2", "2"]);
  const takeBack = await showCollected(client, ref, isCollected);
  expect(client.getQueryData(favourites)).toEqual(shown);
  takeBack();
  // Sorted, because what is taken back lands at the end: after "1" the list reads 2, 2, 1.
  expect(client.getQueryData<string[]>(favourites)?.toSorted()).toEqual(["1", "2", "2"]);
});

// Putting back the whole earlier list would lose "3", which was added after "2" had been shown.
test("of several favourites on their way, a refused one takes back itself alone", async () => {
  client.setQueryData(favourites, ["1"]);
  const [takeBack2, takeBack3] = [
    await showCollected(client, "2", true),
    await showCollected(client, "3", true),
  ];
  takeBack2();
  expect(client.getQueryData(favourites)).toEqual(["1", "3"]);
  takeBack3();
  expect(client.getQueryData(favourites)).toEqual(["1"]);
});

// The list was unknown before, so it must become unknown again; an empty one would claim that
// there are no favourites.
test("without a known list, a refused favourite leaves none behind", async () => {
  const takeBack = await showCollected(client, "1", true);
  expect(client.getQueryData(favourites)).toEqual(["1"]);
  takeBack();
  expect(client.getQueryData(favourites)).toBeUndefined();
});

const article = {
  id: "42",
  title: "风",
  original_title: "Wind",
  content: "It blows.",
  translation_available: true,
  translation_locale: "zh-CN",
  translation_revision: 3,
  body_translation: "风在吹。",
};

test.each([
  [
    "a new title keeps the translation",
    "It blows.",
    { translation_available: true, body_translation: "风在吹。" },
  ],
  ["a new text ends it", "It rains.", { translation_available: false }],
])("%s, in every copy of the article", async (_case, content, translation) => {
  // The keys go on after the reader's key with a space and a language, so the update has to match
  // by the beginning of the key.
  const copies = [1, 2].map((space) => [...queryKeys.articles.reader("42"), space, "zh-CN"]);
  for (const copy of copies) client.setQueryData(copy, article);
  await syncUpdatedArticleCache(client, { id: "42", title: "Air", content });
  for (const copy of copies) {
    const edited = client.getQueryData(copy);
    expect(edited).toMatchObject({ title: "Air", content, ...translation });
    expect(edited).not.toHaveProperty("original_title");
    // toMatchObject passes over additional properties, so the absence of the old translation is
    // asked for separately.
    if (!translation.translation_available) expect(edited).not.toHaveProperty("body_translation");
  }
});
