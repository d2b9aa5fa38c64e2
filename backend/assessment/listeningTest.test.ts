import { NEWCOMER_EMAIL } from "../seed";
import { openBackend } from "../testClient";
import { listeningItems } from "./clips";
import { wordsHeard } from "./listeningTest";

test.each([
  ["I drink tea every morning.", "i drink tea every morning", 5],
  ["I drink tea every morning.", "I drink tee every mornin", 4],
  ["I drink tea every morning.", "tea every morning I drink", 3],
  ["It's ten o'clock.", "It’s ten o’clock", 3],
  ["I drink tea every morning.", "", 0],
])("of %j, written as %j, %i words count", (said, typed, count) => {
  expect(wordsHeard(said, typed)).toBe(count);
});

test("three parts lead to a report, and each clip can be played without a sign-in", async () => {
  const { app, ask, signIn } = openBackend();
  const token = await signIn(NEWCOMER_EMAIL);
  const path = "/api/front/assessment/v1/listening";
  const { body: first } = await ask("POST", `${path}/start`, { token, body: { selfBand: "b1" } });
  expect(first).toMatchObject({ kind: "sentence", stage: 1, totalStages: 3, questionCount: 3 });
  const clip = await app.inject(new URL(first.tasks[0].audioUrl).pathname);
  expect(clip.headers["content-type"]).toBe("audio/wav");
  expect(clip.rawPayload.length).toBeGreaterThan(16_000 * 2 * 5);

  interface Task {
    questions: { q: string }[];
  }
  const solved = ({ tasks }: { tasks: Task[] }) =>
    tasks.flatMap(
      ({ questions }) =>
        listeningItems().find((item) => item.questions?.[0]?.q === questions[0]?.q)?.answers ?? [],
    );
  const submit = (body: object) =>
    ask("POST", `${path}/submit`, { token, body: { sessionId: first.sessionId, ...body } });
  const { next: second } = (await submit({ choiceAnswers: solved(first) })).body;
  const { next: third } = (await submit({ choiceAnswers: solved(second) })).body;
  expect(third).toMatchObject({ kind: "dictation", stage: 3, questionCount: 0 });
  const { done, report } = (await submit({ dictationTexts: ["", ""] })).body;
  expect(done).toBe(true);
  expect(report.ladder).toHaveLength(7);
  expect(report.sections).toMatchObject([
    { kind: "sentence", correct: 3, total: 3 },
    { kind: "dialogue", correct: second.questionCount },
    { kind: "dictation", correct: 0 },
  ]);
});
