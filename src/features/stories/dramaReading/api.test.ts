import { scriptServer } from "@/data/scriptedServer";
import {
  fetchReadingEpisodeContent,
  fetchReadingEpisodes,
  fetchReadingEpisodeVocab,
  putReadingEpisodeProgress,
} from "./api";

beforeEach(() => jest.spyOn(console, "log").mockImplementation(() => {}));

test.each([
  [
    { section: "", episodeNo: 3 },
    { code: "#3", status: "unread", format: "dialogue" },
  ],
  [
    { section: "S01E02", title: "Rain", status: "in_progress" },
    { code: "S01E02", status: "reading" },
  ],
  [
    { title: "Rain", status: "done", format: "script" },
    { code: "Rain", status: "unread", format: "dialogue" },
  ],
  [
    { title: "Rain", status: "read", format: "prose" },
    { status: "read", format: "prose" },
  ],
])("an episode sent as %j is listed as %j", async (sent, shown) => {
  scriptServer(() => ({ data: { episodes: [{ id: 42, ...sent }] } }));
  expect(await fetchReadingEpisodes("bus")).toEqual([expect.objectContaining({ id: "42", ...shown })]);
});

test("a script is read in lines, a book in paragraphs", async () => {
  const body = "One\nstill one.\n\nTwo.\n   \n Three. ";
  scriptServer(() => ({ data: { lines: [], body, bodyTranslation: "" } }));
  expect(await fetchReadingEpisodeContent("1", "en")).toEqual({
    format: "prose",
    prose: ["One\nstill one.", "Two.", "Three."],
    proseTrans: undefined,
    vocab: [],
  });
  const sent = scriptServer(() => ({ data: { lines: [{ speaker: null, text: "Rain." }], body } }));
  const content = await fetchReadingEpisodeContent("1", "zh-TW");
  expect(content).toMatchObject({ format: "dialogue", dialogue: [{ speaker: "", text: "Rain." }] });
  expect(sent[0]).toMatchObject({ query: { locale: "zh-CN" } });
});

test("a word means in its episode what it means in its first line there", async () => {
  const examples = [{ contextMeaning: "灯塔的透镜" }, { contextMeaning: "眼镜片" }];
  scriptServer(() => ({
    data: { vocab: [{ word: "lens", examples }, { word: "stair" }, { general: "?" }] },
  }));
  const words = await fetchReadingEpisodeVocab("1", "core", "en");
  expect(words.map(({ word, context }) => [word, context])).toEqual([
    ["lens", "灯塔的透镜"],
    ["stair", undefined],
  ]);
});

test("a place is sent to its episode", async () => {
  const sent = scriptServer(() => ({}));
  await putReadingEpisodeProgress("a/b", "in_progress");
  expect(sent[0]).toMatchObject({
    call: "PUT /front/reading/v1/episodes/a%2Fb/progress",
    body: { status: "in_progress", lastLineIndex: 0 },
  });
});
