/*
 * Checks the reading and speaking areas from outside, through requests made as the demo account,
 * and then the show content itself. Each of the request tests opens a backend and signs in through
 * one helper, acts, and reads the result back from another route, so that the areas are tested
 * together. Ids, page counts and titles come from the content and the seeded past, and a change
 * there can break an expectation here. The last test sends no request and reads the episodes
 * directly.
 */
import { contentOf } from "../library";
import { DEMO_EMAIL } from "../seed";
import { openBackend } from "../testClient";
import { lookUpEpisode } from "./corpus";

const READING = "/api/front/reading/v1";
const SPEAKING = "/api/front/speaking/v1";

/**
 * get gives the body alone, since most checks look at content. send gives the whole response, so
 * that a test can look at the status too.
 */
async function openAsMei() {
  const { ask, signIn } = openBackend();
  const token = await signIn(DEMO_EMAIL);
  const get = async (url: string, headers = {}) => (await ask("GET", url, { token, headers })).body;
  const send = (method: "PUT" | "POST", url: string, body: object, headers = {}) =>
    ask(method, url, { token, body, headers });
  // Reads the list anew at each call, so the counts are those after the latest request.
  const show = async (slug: string) =>
    (await get(`${READING}/shows`)).shows.find((one: { corpusSlug: string }) => one.corpusSlug === slug);
  return { get, send, show };
}

test("the place in an episode is kept, and counts in its show", async () => {
  const { get, send, show } = await openAsMei();
  expect(await show("two-burners")).toMatchObject({ readUnits: 0, readPages: 0, totalPages: 8 });
  const progress = `${READING}/episodes/302/progress`;
  await send("PUT", progress, { status: "in_progress", lastLineIndex: 30 });
  expect(await show("two-burners")).toMatchObject({ readUnits: 0, readPages: 2 });
  const { episodes } = await get(`${READING}/shows/two-burners/episodes`);
  // Episode 302 is the second of its show, so it stands at index 1.
  expect(episodes[1]).toMatchObject({ id: 302, status: "in_progress", lastLineIndex: 30 });
  // Finishing it counts all three of its pages and one unit of the show.
  await send("PUT", progress, { status: "read", lastLineIndex: 60 });
  expect(await show("two-burners")).toMatchObject({ readUnits: 1, readPages: 3 });
  // Only in_progress and read are accepted as a status.
  expect((await send("PUT", progress, { status: "done", lastLineIndex: 0 })).status).toBe(400);
});

test("a place that comes once more leaves a newer one as it is", async () => {
  const { get, send } = await openAsMei();
  // The third request repeats the key of the first. If it were carried out again, the place would
  // fall back from 60 to 30.
  for (const [key, lastLineIndex] of [
    ["older", 30],
    ["newer", 60],
    ["older", 30],
  ] as const) {
    const place = { status: "in_progress", lastLineIndex };
    await send("PUT", `${READING}/episodes/302/progress`, place, { "idempotency-key": key });
  }
  const { episodes } = await get(`${READING}/shows/two-burners/episodes`);
  expect(episodes[1]).toMatchObject({ lastLineIndex: 60 });
});

test("an episode earns once, however long ago it was read", async () => {
  const { get, send } = await openAsMei();
  const earned = async () => (await get("/api/front/gamification/v1/profile")).xpTotal;
  const before = await earned();
  // Each reading passes through in_progress first. That overwrites the status, so this also proves
  // that an earlier reading is remembered apart from it.
  const read = async (id: number) => {
    for (const status of ["in_progress", "read"]) {
      await send("PUT", `${READING}/episodes/${id}/progress`, { status, lastLineIndex: 0 });
    }
  };
  // Episode 701 was read in the seeded past, so neither of these readings may earn, not even the
  // first one in this backend.
  await read(701);
  await read(701);
  expect(await earned()).toBe(before);
  // Episode 302 is new to the account: its first reading earns, and the repetition below leaves
  // the total where it is.
  await read(302);
  const after = await earned();
  expect(after).toBeGreaterThan(before);
  await read(302);
  expect(await earned()).toBe(after);
});

test("a word that was kept in an episode is no longer new there, and leads back to it", async () => {
  const { get, send } = await openAsMei();
  // Asks for the locale zh-CN, so the words come with their translations. Only their spelling is
  // compared.
  const newWords = async () =>
    (await get(`${READING}/episodes/201/vocab?lexicon=stretch&locale=zh-CN`)).vocab.map(
      ({ word }: { word: string }) => word,
    );
  const countOf = async () =>
    (await get(`${READING}/shows/somebody-lit-the-lamp/vocab-overview`)).counts.stretch["201"];
  expect(await newWords()).toContain("lens");
  // The count is compared with its earlier value, not with a fixed number, so new words in the
  // content do not break the test.
  const before = await countOf();
  const encounter = { word: "lens", context: "That's the lens.", articleId: 201, articleKind: "reading" };
  await send("POST", "/compat/api/word/add/enhanced", {
    words: ["lens"],
    status: "learning",
    encounters: [encounter],
  });
  // Keeping the word takes it out of the lexicon and lowers the count by one. The episode's own
  // list below still has it, now with its status.
  expect(await newWords()).not.toContain("lens");
  expect(await countOf()).toBe(before - 1);
  const { vocab } = await get(`${READING}/episodes/201`);
  expect(vocab).toContainEqual(expect.objectContaining({ word: "lens", status: "learning" }));
  const { data } = await get("/compat/api/word/encounters/lens");
  // The encounter was sent with the episode's id and kind, and the link back names the show and
  // the episode.
  expect(data.encounters[0].source_href).toBe("/reading?show=somebody-lit-the-lamp&episode=201");
});

test("a word that was looked up in an episode is kept with its line", async () => {
  const { get, send } = await openAsMei();
  // The two requests share the episode that they name. Looking up sends the line, and keeping the
  // word sends an empty context.
  const met = { articleId: 203, articleKind: "reading" };
  const context = "Forty years you shone that thing on me. Seemed fair.";
  const { body } = await send("POST", "/compat/api/word/translate/enhanced", {
    word: "shone",
    context,
    encounter: { ...met, word: "shone", context },
  });
  // The lookup answers with the dictionary form, and it is this form that is kept next.
  expect(body.data).toMatchObject({ word: "shine", is_word: true });
  await send("POST", "/compat/api/word/add/enhanced", {
    words: ["shine"],
    status: "learning",
    encounters: [{ ...met, word: "shine", context: "" }],
  });
  const { data } = await get("/compat/api/word/encounters/shine");
  // The line can only come from the lookup, as the word was added without one. It is found
  // although the lookup was made for "shone" and the encounter is asked for under "shine".
  expect(data.encounters[0]).toMatchObject({ context, source_href: expect.stringContaining("episode=203") });
});

test("a show is being practised once the expressions of an episode were opened", async () => {
  const { get } = await openAsMei();
  // This header sets the language of the interface, and with it the title expected below.
  const inChinese = { "x-corvane-ui-locale": "zh-CN" };
  const { shows } = await get(`${SPEAKING}/shows`, inChinese);
  expect(shows[0]).toMatchObject({ title: "19路夜班车", doneUnits: 0, totalUnits: 3 });
  // One episode of this show was opened in the seeded past, so it does not start at 0.
  expect(shows[2]).toMatchObject({ slug: "two-burners", doneUnits: 1, totalUnits: 3 });
  // Fetching the expressions is itself what marks the episode as opened. The count for the first
  // show therefore goes from 0 to 1 without any other request.
  const { expressions } = await get(`${SPEAKING}/episodes/101/expressions?locale=en`);
  expect(expressions).toHaveLength(12);
  expect((await get(`${SPEAKING}/shows`)).shows[0].doneUnits).toBe(1);
  expect((await get(`${SPEAKING}/episodes/999/expressions?locale=en`)).message).toBeTruthy();
});

test("every word and expression stands in the line that it names", () => {
  const files = contentOf("shows").filter((name) => name.endsWith(".json"));
  // Tries six ids for each file: 101 to 106 for the first, 201 to 206 for the second. Ids that no
  // episode has are dropped on the next line, so shows may be shorter.
  const ids = files.flatMap((_, show) => Array.from({ length: 6 }, (_one, at) => (show + 1) * 100 + at + 1));
  const episodes = ids.flatMap((id) => lookUpEpisode(id)?.episode ?? []);
  // Without this, a numbering that found no episodes would leave nothing to check and the test
  // would pass.
  expect(episodes).toHaveLength(30);
  const misplaced = episodes.flatMap(({ id, lines, body = "", lineCount, vocab, expressions = [] }) => {
    // lineIndex points into the spoken lines or, for prose, into the paragraphs of the body.
    const texts = lines?.map(({ text }) => text) ?? body.split("\n\n");
    // One bad example is enough to report a word. The sentence must stand in its line exactly,
    // while the word may differ in case, as at the start of a sentence.
    const words = vocab.filter(({ word, examples }) =>
      examples.some(
        ({ sentence, lineIndex }) =>
          !texts[lineIndex]?.includes(sentence) || !sentence.toLowerCase().includes(word.toLowerCase()),
      ),
    );
    // The line must equal a whole line of the episode. The expression only has to occur in it, in
    // upper or lower case.
    const said = expressions.filter(({ line, en }) => {
      const spoken = String(line);
      return !texts.includes(spoken) || !spoken.toLowerCase().includes(en.toLowerCase());
    });
    return [
      ...(texts.length === lineCount ? [] : [`${id} has ${texts.length} lines`]),
      ...words.map(({ word }) => `${id} ${word}`),
      ...said.map(({ en }) => `${id} ${en}`),
    ];
  });
  // Comparing lists makes a failure name each episode and word at once, which a plain count would
  // not.
  expect(misplaced).toEqual([]);
});
