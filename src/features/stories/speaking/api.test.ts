/*
 * Checks how the speaking API turns server replies into the app's shapes, above all when fields
 * are missing, empty or null. Each test scripts the server's answer and then calls the real fetch
 * functions; some also look at the recorded request.
 */
import { scriptServer } from "@/data/scriptedServer";
import { fetchSpeakingEpisodes, fetchSpeakingExpressions, fetchSpeakingShows } from "./api";

// Keeps console output quiet in each test.
beforeEach(() => jest.spyOn(console, "log").mockImplementation(() => {}));

test("a show without a cover has none, and lists that are missing are empty", async () => {
  const show = { slug: "bus", title: "Bus", coverUrl: "", total: 3 };
  scriptServer(() => ({
    data: { shows: [show, { ...show, slug: "lamp", coverUrl: "https://x.test/l.svg" }] },
  }));
  const { shows, categories } = await fetchSpeakingShows();
  expect(shows.map(({ id, coverUrl }) => [id, coverUrl])).toEqual([
    ["bus", undefined],
    ["lamp", "https://x.test/l.svg"],
  ]);
  // The scripted reply has no categories key at all; below, episodes is null. Both must come out
  // as empty arrays.
  expect(categories).toEqual([]);
  scriptServer(() => ({ data: { episodes: null } }));
  expect(await fetchSpeakingEpisodes("bus")).toEqual([]);
});

test("an episode keeps its id as the server writes it, and a slug stays one part of the address", async () => {
  const sent = scriptServer(() => ({ data: { episodes: [{ id: 42 }] } }));
  // The space and the slash would break the address if they were not encoded.
  const [episode] = await fetchSpeakingEpisodes("night bus/19");
  expect(episode).toMatchObject({ id: "42", episodeId: 42 });
  expect(episode?.season).toBeUndefined();
  expect(sent[0]?.call).toBe("GET /front/speaking/v1/shows/night%20bus%2F19/episodes");
});

test("an expression may stand alone in its episode", async () => {
  const sent = scriptServer(() => ({
    data: { expressions: [{ id: 1, en: "So what?", speaker: "", status: null }] },
  }));
  const [expression] = await fetchSpeakingExpressions(42, "zh-CN");
  expect(expression).toMatchObject({ id: "1", status: "new", alts: [], high: false });
  // An empty string would stop the ?? and fail the check, so this also proves that "" became
  // undefined.
  expect(expression?.speaker ?? expression?.prevLine).toBeUndefined();
  expect(sent[0]).toMatchObject({ query: { locale: "zh-CN" } });
});
