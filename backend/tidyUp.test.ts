import { DEMO_EMAIL } from "./seed";
import { readingOf } from "./shows/readingPlan";
import { type Talk, talksOf } from "./talks/saying";
import { pausedOf } from "./talks/talkCourse";
import { openBackend } from "./testClient";
import { tidyUp } from "./tidyUp";
import { learningPlansOf, type Plan } from "./tutors/planRecords";
import type { Account } from "./world";

test("content that was renamed since keeps nobody out", async () => {
  const log = jest.spyOn(console, "error").mockImplementation(() => {});
  const { world, ask, signIn } = openBackend();
  const token = await signIn(DEMO_EMAIL);
  const mei = world.findAccount(`email:${DEMO_EMAIL}`) as Account;
  const visit = async () => [
    (await ask("POST", "/api/front/voice/sse/session", { token, body: { personaKey: "jasmine" } })).status,
    (await ask("GET", "/api/front/gamification/v1/today", { token })).status,
    (await ask("GET", "/api/front/voice/plans", { token })).status,
  ];
  expect(await visit()).toEqual([200, 200, 200]);

  const lesson = talksOf(mei).jasmine as Talk;
  const plan = learningPlansOf(mei).find(({ status }) => status === "active") as Plan;
  const open = plan.lessons.filter(({ doneAt }) => !doneAt);
  for (const one of open.slice(0, 1)) one.script = "renamed";
  pausedOf(mei)["jasmine talk-jasmine"] = { ...lesson, script: "talk-jasmine", step: "renamed" };
  lesson.script = "renamed";
  readingOf(mei).plan.push("renamed");
  expect(await visit()).toContain(500);
  log.mockRestore();

  tidyUp(world);
  expect(await visit()).toEqual([200, 200, 200]);
  expect(plan.lessons.filter(({ doneAt }) => !doneAt)).toEqual(open.slice(1));
});
