/*
 * Answers a question on the preview board locally: after a short wait it writes the judged
 * question into the blackboard store.
 */
import { useBlackboardStore } from "@/features/talk/board/boardStore";
import { sleep, systemClock } from "@/platform/clock";
import { revealBoardAnswer } from "./boardFixtures";

/** Judges an answer as the server would. */
export async function answerPreviewBoard(
  questionId: string,
  selectedOptionIds: readonly string[],
): Promise<true> {
  await sleep(systemClock, 700);
  // The state is read after the wait, so changes made meanwhile are kept. The current board and
  // the slides are both updated, or a slide would still show the question as open.
  useBlackboardStore.setState(({ board, slides }) => ({
    board: board && revealBoardAnswer(board, questionId, selectedOptionIds),
    slides: slides.map((slide) => revealBoardAnswer(slide, questionId, selectedOptionIds)),
  }));
  return true;
}
