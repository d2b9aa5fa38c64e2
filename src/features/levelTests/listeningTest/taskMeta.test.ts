import { computeTaskMeta } from "./taskMeta";

test("answers stand in the order of the questions, dictations in their own", () => {
  const questions = (count: number) => Array.from({ length: count }, () => ({ q: "", options: [] }));
  expect(
    computeTaskMeta([
      { kind: "sentence", questions: questions(1) },
      { kind: "dictation", questions: [] },
      { kind: "dialogue", questions: questions(3) },
      { kind: "dictation", questions: [] },
      { kind: "dialogue", questions: questions(2) },
    ]),
  ).toEqual([
    { choiceStart: 0, choiceCount: 1, dictIndex: -1 },
    { choiceStart: 1, choiceCount: 0, dictIndex: 0 },
    { choiceStart: 1, choiceCount: 3, dictIndex: -1 },
    { choiceStart: 4, choiceCount: 0, dictIndex: 1 },
    { choiceStart: 4, choiceCount: 2, dictIndex: -1 },
  ]);
});
