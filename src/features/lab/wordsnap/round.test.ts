import { wordOf } from "@/features/lab/wordsnap/voice/scriptedVoice";
import {
  answerForResult,
  commitWordSnapResult,
  sampleRound,
  startWordSnapSession,
  summarizeWordSnapSession,
  WORDSNAP_INTRO,
  type WordSnapTurnResult,
  type WordSnapVerdict,
} from "./round";

const resultFor = (itemId: string, verdict: WordSnapVerdict = "correct") =>
  ({ itemId, verdict }) as WordSnapTurnResult;

test("only the current word of a running round takes a result, and only one", () => {
  const ids = ["a", "b"];
  const started = startWordSnapSession(1000);
  const second = commitWordSnapResult(started, resultFor("a"), ids, 2000);
  expect(second).toMatchObject({ phase: "quiz", currentIndex: 1 });
  const ended = commitWordSnapResult(second, resultFor("b"), ids, 5000);
  expect(ended).toMatchObject({ phase: "result", currentIndex: 1, completedAt: 5000 });
  for (const [session, id] of [
    [WORDSNAP_INTRO, "a"],
    [started, "b"],
    [second, "a"],
    [ended, "b"],
  ] as const) {
    expect(commitWordSnapResult(session, resultFor(id), ids, 9000)).toBe(session);
  }
});

test.each<[number, number, number]>([
  [5, 8, 63],
  [1, 8, 13],
  [2, 3, 67],
  [0, 10, 0],
  [0, 0, 0],
])("%i of %i right are %i percent", (correct, total, accuracy) => {
  const results = Array.from({ length: total }, (_, at) =>
    resultFor(String(at), at < correct ? "correct" : "no_answer"),
  );
  const summary = summarizeWordSnapSession({ ...startWordSnapSession(9000), results, completedAt: 1000 });
  expect(summary).toEqual({ correct, wrong: 0, missed: total - correct, accuracy, durationMs: 0 });
});

test("a round has each word once, in an order of its own", () => {
  const words = ["a", "b", "c", "d"].map((id) => wordOf(id));
  expect(sampleRound(words, 3, () => 0).map(({ id }) => id)).toEqual(["b", "c", "d"]);
  expect(new Set(sampleRound(words, 10))).toEqual(new Set(words));
  expect(sampleRound([], 10)).toEqual([]);
});

test("the answer that was given is shown, else the one to learn", () => {
  const [first] = wordOf("truck").answers;
  const lorry = { ...first, answerKey: "lorry", isPrimary: false };
  const answers = [lorry, first] as ReturnType<typeof wordOf>["answers"];
  expect(answerForResult({ answers }, { matchedAnswerKey: "lorry" })).toBe(lorry);
  expect(answerForResult({ answers }, { matchedAnswerKey: "van" })).toBe(first);
  expect(answerForResult({ answers })).toBe(first);
});
