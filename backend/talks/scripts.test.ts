import { answersOf } from "./expected";
import { everyStep, type Script } from "./scripts";

/** What a script calls by a name, and what there is of that kind. */
function namesIn({ steps, boards = [], points = [], lists = {}, starts, feedback }: Script) {
  const answers = steps.flatMap(answersOf);
  const heard = answers.flatMap(({ hear = [] }) => hear).join(" ");
  const blocks = boards.flatMap((board) => board.blocks);
  const questions = blocks.flatMap((block) => (block.type === "question" ? block.question : []));
  const idsOf = (all: { id: string }[]) => all.map(({ id }) => id);
  const calledSteps = [...answers.map(({ go }) => go), ...points.map(({ step }) => step)];
  return {
    step: [[...calledSteps, ...Object.values(starts ?? {})], idsOf(steps)],
    board: [steps.map(({ board }) => board), boards.map(({ boardId }) => boardId)],
    point: [answers.flatMap((answer) => answer.points), idsOf(points)],
    feedback: [answers.map((answer) => answer.feedback), idsOf(feedback.expression_items)],
    list: [heard.match(/(?<=<)\w+(?=>)/g) ?? [], Object.keys(lists)],
    option: [
      questions.flatMap((one) => one.correctOptionIds),
      questions.flatMap((one) => idsOf(one.options)),
    ],
  };
}

const SCRIPTS = [...new Set(everyStep().map(({ script }) => script))];

test.each(SCRIPTS.map((script) => [script.id, script] as const))(
  "%s names only what it has",
  (_id, script) => {
    const missing = Object.entries(namesIn(script)).flatMap(([kind, [called = [], known = []]]) =>
      called.filter((name) => name && !known.includes(name)).map((name) => `${kind} "${name}"`),
    );
    expect(missing).toEqual([]);
  },
);
