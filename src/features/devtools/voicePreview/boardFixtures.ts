/*
 * Holds the blackboards for the previews and judges answers to their questions. Text boards come
 * from one builder, quiz boards from two others that take a question either open or already
 * judged. Judging looks the question up in the answer key by its id, both for the boards that
 * start out answered and for answers given during a preview.
 */
import type { Blackboard, BoardQuestion } from "@/features/talk/board/boardStore";

/**
 * Leaves out updatedAt, which a caller can add, as BOARD_TEXT does.
 */
const written = (boardId: string, title: string, markdown: string): Blackboard => ({
  visible: true,
  boardId,
  title,
  blocks: [{ type: "text", markdown }],
});

export const BOARD_TEXT: Blackboard = {
  ...written(
    "preview-board-text",
    "Ordering politely",
    "**Could I have ___, please?**\n\n- a hot chocolate\n- a table far away from the coffee machine\n- the same again, but warm",
  ),
  updatedAt: Date.now(),
};
export const BOARD_VOCAB = written(
  "preview-board-vocab",
  "Travel vocabulary",
  "**stranded** /ˈstrændɪd/ — 滞留，被困住\n\n**voucher** — 代金券，抵用券\n\n> We were *stranded* at Gate 41 with one sandwich and nine opinions.",
);
export const BOARD_LONG = written(
  "preview-board-long",
  "Present perfect vs. past simple",
  "**Present perfect** — 过去的事，现在还有影响\n- I *have lost* my umbrella, so I'm standing in your doorway.\n- She *has been* to Tokyo twice and still gets lost there.\n\n**Past simple** — 已经过去，说得出时间\n- I *lost* my umbrella on Tuesday.\n- She *went* to Tokyo two years ago.\n\n**Which one do I need?**\n1. Is there a time, like *yesterday* or *ago*? Past simple.\n2. Does it still matter now? Present perfect.\n3. Telling a story? Start with one *I have …*, then stay in the past.\n\n> The moment you say *when*, use the past simple.",
);

/** What is right, by the id of the question. */
export const PREVIEW_ANSWER_KEY: Partial<
  Record<string, { correctOptionIds: string[]; explanation: string }>
> = {
  "preview-q-single": {
    correctOptionIds: ["B"],
    explanation:
      'The tickets are bought and the plan is made, so English uses the present continuous: "I\'m going".',
  },
  "preview-q-multi": {
    correctOptionIds: ["A", "B"],
    explanation:
      '"Layover" and "stopover" both name a short stop between two flights, usually spent looking for a socket.',
  },
};

/**
 * Carries no solution itself. The questionId must match an entry of the answer key, or the
 * question can never be judged.
 */
const SINGLE: BoardQuestion = {
  questionId: "preview-q-single",
  questionType: "single_choice",
  category: "grammar",
  topic: "travel",
  stem: "I ___ to Tokyo next week. (the plan is already made)",
  options: [
    { id: "A", text: "will go" },
    { id: "B", text: "am going" },
    { id: "C", text: "go" },
  ],
};
const MULTI: BoardQuestion = {
  questionId: "preview-q-multi",
  questionType: "multiple_choice",
  category: "vocab",
  stem: "Which words mean **a short stop between flights**?",
  options: [
    { id: "A", text: "layover" },
    { id: "B", text: "stopover" },
    { id: "C", text: "takeoff" },
    { id: "D", text: "boarding" },
  ],
};

/**
 * The open and the judged version share one boardId, so they are the same board in two states.
 */
const singleChoice = (question: BoardQuestion): Blackboard => ({
  visible: true,
  boardId: "preview-board-quiz-single",
  title: "Quick check",
  blocks: [
    { type: "text", markdown: "Pick the best answer:" },
    { type: "question", question },
  ],
});
const multipleChoice = (question: BoardQuestion): Blackboard => ({
  visible: true,
  boardId: "preview-board-quiz-multi",
  title: "Vocabulary check",
  blocks: [{ type: "question", question }],
});

/** A question that has been answered. */
function judged(question: BoardQuestion, selectedOptionIds: readonly string[]): BoardQuestion {
  // A question without a key entry comes back as it is, neither revealed nor marked.
  const solution = PREVIEW_ANSWER_KEY[question.questionId];
  if (!solution) return question;
  // Compares without regard to the order of the taps: B then A and A then B both give "A,B". The
  // whole set must match, so A alone is wrong where A and B are asked for. It sorts a copy,
  // because sort changes its array in place.
  const sorted = (ids: readonly string[]) => [...ids].sort().join();
  return {
    ...question,
    ...solution,
    revealed: true,
    selectedOptionIds: [...selectedOptionIds],
    correct: sorted(selectedOptionIds) === sorted(solution.correctOptionIds),
  };
}

export const BOARD_QUIZ_SINGLE = singleChoice(SINGLE);
export const BOARD_QUIZ_MULTI = multipleChoice(MULTI);
/**
 * The key says B, so choosing A gives a revealed question with correct set to false.
 */
export const BOARD_QUIZ_WRONG = singleChoice(judged(SINGLE, ["A"]));
/**
 * Both right options are chosen, so correct is true.
 */
export const BOARD_QUIZ_RIGHT_MULTI = multipleChoice(judged(MULTI, ["A", "B"]));

/** The same board when nobody knows the answer. */
export function revealBoardAnswer(
  board: Blackboard,
  questionId: string,
  selectedOptionIds: readonly string[],
): Blackboard {
  // Returns the very same object, so its updatedAt stays as it was.
  if (!PREVIEW_ANSWER_KEY[questionId]) return board;
  // Only the block with this question is replaced and the others keep their identity. A board
  // without blocks stays without them.
  const blocks = board.blocks?.map((block) =>
    block.type === "question" && block.question?.questionId === questionId
      ? { ...block, question: judged(block.question, selectedOptionIds) }
      : block,
  );
  // A new board is returned and the one passed in is left untouched, so the shared fixtures can be
  // used again for the next preview.
  return { ...board, blocks, updatedAt: Date.now() };
}
