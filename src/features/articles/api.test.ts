/*
 * Checks the article requests against a scripted server. Each test scripts the answers, calls
 * functions of the api and then looks at what they return, at the requests that were recorded, or
 * at the mocked analytics and error reporting. The cached user settings are not mocked here: the
 * test of the preferences writes them first and reads them back afterwards.
 */
import { captureProductEvent } from "@/analytics/session";
import { type ScriptedAnswer, scriptServer } from "@/data/scriptedServer";
import { reportAutomaticError } from "@/services/diagnostics/automaticErrorReporting";
import { loadCachedUserSettings, saveCachedUserSettings } from "@/services/userSettings";
import {
  addArticle,
  DEFAULT_FALLBACK_WORDS,
  deleteArticle,
  generateArticle,
  getArticleForReader,
  getArticleList,
  getCollectedArticleIds,
  getHomeFallbackWords,
  markArticleAsRead,
  reportArticleListen,
  uncollectArticle,
} from "./api";

// Jest lifts these mocks above the imports, so the api already gets the mocked modules when it is
// loaded.
jest.mock("@/analytics/session", () => ({ captureProductEvent: jest.fn() }));
jest.mock("@/services/diagnostics/automaticErrorReporting", () => ({
  captureAutomaticErrorContext: () => ({}),
  reportAutomaticError: jest.fn(),
}));

/**
 * The envelope of a request that was accepted. Called without an argument it carries no data,
 * which is enough for acceptedData but makes answeredData throw.
 */
const answered = (data?: unknown): ScriptedAnswer => ({ data: { code: 0, message: "", data } });

// The calls counted by one test would otherwise be counted in the next, and the tests of the
// analytics event rely on starting from none.
beforeEach(() => {
  jest.clearAllMocks();
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
});

// The number 42 becomes "42", a null entry is dropped instead of failing the whole list, and a
// missing total is read as 0.
test("articles are known by texts, whatever the server sends", async () => {
  scriptServer(({ call }) =>
    answered(
      call.endsWith("collected-ids") ? { ids: [42, null, "curated-7"] } : { list: [null, { id: 42 }] },
    ),
  );
  expect(await getCollectedArticleIds()).toEqual(["42", "curated-7"]);
  const { list, total } = await getArticleList("all", { offset: 0, limit: 12 });
  expect([list.map(({ id }) => id), total]).toEqual([["42"], 0]);
});

// The code of these answers is a success, so the message must come from the missing data and not
// from a refusal.
test.each([
  ["Failed to add article", () => addArticle("", "Text", "manual")],
  ["Failed to load article", () => getArticleForReader("42")],
  ["Failed to generate article", () => generateArticle({ words: [], random: true })],
])("%s: so says an answer without data", async (message, ask) => {
  scriptServer(() => answered());
  await expect(ask()).rejects.toThrow(message);
});

// The reader path escapes the slash, so "a/b" stays one path segment. Collecting sends the number
// with its kind; deleting takes own articles alone, so "curated-7" becomes 0 there, as a bare 7
// would mean the learner's own article 7.
test("references reach the server as it wants them, and never name another article", async () => {
  const sent = scriptServer(() => answered({ id: 1 }));
  await getArticleForReader("a/b");
  await uncollectArticle("curated-7");
  await deleteArticle("curated-7");
  expect(sent.map(({ call, body }) => [call, body])).toEqual([
    ["GET /article/reader/a%2Fb", undefined],
    ["POST /article/uncollect", { id: 7, kind: "curated" }],
    ["POST /article/del", { id: 0 }],
  ]);
});

// The same text is sent five times. Being offline and the 503 leave open whether it was stored, so
// the second and third attempts repeat the first key. The success ends that key, the fourth
// attempt gets a new one, and its refusal with code 400 is an answer too, so the fifth gets
// another.
test("a text that is sent again is stored once, until the server has answered", async () => {
  const answers: (ScriptedAnswer | "offline")[] = [
    "offline",
    { status: 503 },
    answered({ id: 1 }),
    { data: { code: 400, message: "No" } },
    answered({ id: 2 }),
  ];
  const sent = scriptServer(() => answers.shift() ?? "offline");
  // The loop runs over a copy, because the server takes its answers out of the array while the
  // loop is going; over the array itself it would end early.
  for (const _answer of [...answers]) await addArticle("Kites", "They fly.", "manual").catch(() => {});
  const keys = sent.map(({ headers }) => headers["Idempotency-Key"]);
  // The keys themselves differ from run to run, so each is replaced by the place where it first
  // appeared: 3 means that the fourth request did not share a key with the earlier ones.
  expect(keys.map((key) => keys.indexOf(key))).toEqual([0, 0, 0, 3, 4]);
});

// The event must follow the accepted answer; sent before it, the failed attempt would be counted
// as well.
test("a finished article is counted once the server has taken it", async () => {
  scriptServer(() => ({ status: 500 }));
  await expect(markArticleAsRead("42")).rejects.toThrow();
  expect(captureProductEvent).not.toHaveBeenCalled();
  scriptServer(() => answered());
  await markArticleAsRead("42");
  expect(captureProductEvent).toHaveBeenCalledTimes(1);
});

// An automatic length is stored as 0, a chosen level and length replace the old ones, and with
// nothing chosen the stored a2 and 100 stay.
test.each([
  [{ targetLengthAuto: true, targetLength: 0 }, "a2", 0],
  [{ proficiencyLevel: "b2", targetLength: 250 }, "b2", 250],
  [{}, "a2", 100],
])("the next article is offered with what was chosen for this one", async (chosen, level, length) => {
  const currentLearningSpace = {
    id: 3,
    learningLanguage: "en",
    preferredArticleLevel: "a2",
    preferredArticleLength: 100,
  };
  await saveCachedUserSettings({ currentLearningSpace });
  scriptServer(() => answered({ content: "Text" }));
  await generateArticle({ words: ["kite"], random: false, ...chosen });
  expect((await loadCachedUserSettings())?.currentLearningSpace).toMatchObject({
    preferredArticleLevel: level,
    preferredArticleLength: length,
  });
});

// The ratio is held between 0 and 1 and the seconds are rounded and never negative: 1.4 becomes 1,
// 12.5 becomes 13, and -3 becomes 0. A reference without a number is read as 0, so nothing is sent
// and there is no first request to look at.
test.each([
  ["42", 1.4, 12.5, { id: 42, kind: "self", coveredRatio: 1, durationSeconds: 13 }],
  ["curated-7", -0.2, -3, { id: 7, kind: "curated", coveredRatio: 0, durationSeconds: 0 }],
  ["curated-", 0.5, 3, undefined],
])("what was heard of %p is reported within its bounds", async (ref, ratio, seconds, body) => {
  const sent = scriptServer(() => ({}));
  await reportArticleListen(ref, ratio, seconds);
  expect(sent[0]?.body).toEqual(body);
});

// The call is awaited without a catch, so the test also fails if the report lets its error
// through.
test("a report that cannot be sent is nobody's trouble", async () => {
  scriptServer(() => "offline");
  await reportArticleListen("42", 1, 10);
  expect(reportAutomaticError).toHaveBeenCalledWith(
    expect.objectContaining({ errorCode: "ARTICLE_LISTEN_REPORT_FAILED", context: { articleId: "42" } }),
  );
});

const TEN = ["a", "b", "c", "d", "e", "f", "g", "h", "i", "j"];

// Ten distinct words must be left after trimming and dropping blanks, or the built-in ones are
// taken. "B" repeats "b", so that list of ten comes down to nine; eleven words are not cut to ten.
test.each([
  ["ten words among blanks", ["", ...TEN.map((word) => ` ${word} `), null], TEN],
  ["a word that comes twice", [...TEN.slice(1), "B"], DEFAULT_FALLBACK_WORDS],
  ["eleven words", [...TEN, "k"], DEFAULT_FALLBACK_WORDS],
  ["no list", "abc", DEFAULT_FALLBACK_WORDS],
])("offered words: %s", async (_case, fallback_words, words) => {
  // This answer has no envelope, and its key is in snake case although the api reads it as
  // `fallbackWords`.
  scriptServer(() => ({ data: { fallback_words } }));
  expect(await getHomeFallbackWords()).toEqual(words);
});
