import { scriptServer } from "@/data/scriptedServer";
import {
  fetchLearningProfile,
  fetchPlanHistoryList,
  fetchSessionList,
  fetchSummaryDetail,
  fetchVoiceHistory,
  saveAboutMe,
  saveLearningProfile,
  switchVoicePersona,
} from "./api";
import { buildSessionFeedbackStatusMap } from "./artifactStatus";
import { createCustomPersona, getCustomPersonaLimits, listCustomPersonas } from "./personasApi";
import { normalizeLearningProfile } from "./voiceRecords";

beforeEach(() => {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
});

test.each([
  [20, {}, true],
  [19, {}, false],
  [20, { hasMore: false }, false],
  [2, { has_more: true }, true],
])("%i rounds of 20 with %j: more follow is %s", async (count, more, hasMore) => {
  scriptServer(() => ({ data: { list: Array.from({ length: count }, () => ({})), ...more } }));
  const page = await fetchVoiceHistory({ limit: 20 });
  expect(page.hasMore).toBe(hasMore);
  expect(page.list.at(-1)?.turn).toBe(count);
});

test("only what is wanted is asked for", async () => {
  const sent = scriptServer(({ call }) => ({
    data: call.includes("switch") ? {} : { sessions: [null, {}] },
  }));
  expect((await fetchSessionList({ mode: "all", personaKey: "" })).sessions).toHaveLength(1);
  expect(await switchVoicePersona(" kai ")).toBe("kai");
  expect(JSON.parse(JSON.stringify(sent.map(({ query, body }) => [query, body])))).toEqual([
    [{ limit: 20 }, null],
    [null, { personaKey: "kai" }],
  ]);
});

test("a profile is saved for a tutor, never for nobody", async () => {
  const sent = scriptServer(() => ({ data: { profile: { level: "b1" } } }));
  const profile = normalizeLearningProfile({ level: "b1", learner_display_name: "null", self_intro: "Hi" });
  await expect(saveLearningProfile(profile, "  ")).rejects.toThrow("missing persona key");
  expect(sent).toHaveLength(0);
  await saveLearningProfile(profile, "kai");
  expect(sent[0]?.body).toMatchObject({ level: "b1", learnerDisplayName: "", personaKey: "kai" });
  expect(sent[0]?.body).not.toHaveProperty("self_intro");
});

test("what an answer lacks has a stand-in, and what is no answer fails", async () => {
  scriptServer(() => ({ data: {} }));
  expect(await fetchSummaryDetail(1)).toEqual({ summary: null });
  expect(await saveAboutMe("Me", { speaking: ["fog"] })).toEqual({
    selfIntro: "Me",
    weakPoints: { speaking: ["fog"] },
  });
  expect(await fetchLearningProfile()).toEqual({});
  scriptServer(() => ({ data: "" }));
  expect(await saveAboutMe("Me")).toEqual({ selfIntro: "Me", weakPoints: {} });
  expect(await switchVoicePersona("kai")).toBe("kai");
  scriptServer(() => ({ data: "<html>Log in to the Wi-Fi</html>" }));
  await expect(fetchPlanHistoryList()).rejects.toThrow();
  await expect(fetchLearningProfile()).rejects.toThrow();
  await expect(switchVoicePersona("kai")).rejects.toThrow();
});

test.each([[(list: object[]) => list], [(list: object[]) => ({ list })]])(
  "one's own tutors come once each, as a bare list or in a record",
  async (wrap) => {
    const tutors = [{ key: "a", display_name: "First" }, { id: "a", displayName: "Second" }, { id: 5 }, null];
    scriptServer(() => ({ data: wrap([...tutors, { id: "b", avatar_key: " mia " }] as object[]) }));
    expect(await listCustomPersonas()).toMatchObject([
      { id: "a", displayName: "First" },
      { key: "b", avatarKey: "mia" },
    ]);
  },
);

test.each(["", {}, { displayName: "Ann" }])("answered with %j, no tutor was made", async (data) => {
  scriptServer(() => ({ data }));
  const wanted = { name: "Ann", styleDescription: "Kind", targetLanguage: "en", avatarKey: "mia" };
  await expect(createCustomPersona(wanted, "key")).rejects.toThrow("not a");
});

test.each([
  [{ maxCount: 0 }, { maxCount: 0, version: "v1" }],
  [{ maxCount: "3" }, { maxCount: 4, version: "v1" }],
  [
    { maxCount: 6, version: "v2" },
    { maxCount: 6, version: "v2" },
  ],
])("limits %j", async (data, limits) => {
  scriptServer(() => ({ data }));
  expect(await getCustomPersonaLimits()).toEqual(limits);
});

test("the feedback of a session is known by its last entry", () => {
  const item = (session_id: string, feedback: string) => ({
    session_id,
    artifact_status: { summary: "", feedback, memory_update: "" },
  });
  const map = buildSessionFeedbackStatusMap([
    item("s1", "pending"),
    item(" ", "failed"),
    item("s1", "GENERATED "),
  ]);
  expect([...map]).toEqual([["s1", "generated"]]);
});
