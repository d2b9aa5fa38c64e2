import { LEVELS } from "../library";
import { DEMO_EMAIL } from "../seed";
import { openBackend } from "../testClient";

const PICK = "/api/front/article/v1/daily-pick";

test("an article is written for the learner each day, and can be read", async () => {
  const { world, ask, signIn } = openBackend();
  const token = await signIn(DEMO_EMAIL);
  const ensure = async () => (await ask("POST", `${PICK}/ensure`, { token, body: {} })).body;
  expect((await ask("GET", `${PICK}/today`, { token })).body.status).toBe("none");
  expect((await ensure()).status).toBe("pending");
  world.setClock(world.now() + 15_000);
  const pick = await ensure();
  expect(pick).toMatchObject({ status: "ready", difficultyCode: "b1", readAt: null });
  const reader = await ask("GET", `/compat/api/article/reader/${pick.articleId}`, { token });
  expect(reader.body.data.title).toBe(pick.title);
  expect((await ensure()).articleId).toBe(pick.articleId);
  world.setClock(world.now() + 24 * 60 * 60 * 1000);
  expect((await ensure()).status).toBe("pending");
});

test.each(["a1", "a2", "b1", "b2", "c1", "c2"])(
  "it is another one each day of a week, at about %s for those who are there",
  async (level) => {
    const { world, ask, signIn } = openBackend();
    const token = await signIn("reader@selvano.test");
    await ask("PUT", "/compat/api/v1/user/settings", { token, body: { proficiencyLevel: level } });
    const ensure = async () => (await ask("POST", `${PICK}/ensure`, { token, body: {} })).body;
    const picks = [];
    for (let day = 0; day < 7; day += 1) {
      await ensure();
      world.setClock(world.now() + 15_000);
      picks.push(await ensure());
      world.setClock(world.now() + 24 * 60 * 60 * 1000);
    }
    expect(new Set(picks.map(({ title }) => title)).size).toBe(7);
    const levels = picks.map(({ difficultyCode }) => difficultyCode).filter(Boolean);
    const steps = levels.map((one) => Math.abs(LEVELS.indexOf(one) - LEVELS.indexOf(level)));
    expect(Math.max(...steps)).toBeLessThanOrEqual(1);
    // What is put together of passages is the same for everybody, and claims no level.
    expect(picks.at(-1)).toMatchObject({ difficultyCode: "" });
  },
);

test("conversations begin with what the learner did and what the tutor remembers", async () => {
  const { ask, signIn } = openBackend();
  const token = await signIn(DEMO_EMAIL);
  const url = "/api/front/user/v1/recent-activity?personaKey=jasmine";
  const { body } = await ask("GET", url, { token });
  const kinds = body.items.map(({ kind }: { kind: string }) => kind);
  expect(kinds).toEqual(["talkedAbout", "weakSpots", "strugglingWords", "newWords"]);
  expect(body.aboutYouTopics[0].phrase).toMatch(/Maureen|Captain|boss/);
  const inChinese = await ask("GET", url, { token, headers: { "x-corvane-ui-locale": "zh-CN" } });
  expect(inChinese.body.hotTopic.phrase).toMatch(/？$/);
});

test("a guide that was skipped stays away", async () => {
  const { ask, signIn } = openBackend();
  const token = await signIn("new@selvano.test");
  await ask("POST", "/api/front/assessment/v1/guide/skip", { token, body: {} });
  const { body } = await ask("GET", "/compat/api/v1/user/settings", { token });
  expect(body.data.settings.guide_status).toBe("skipped");
});
