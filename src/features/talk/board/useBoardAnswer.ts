import { useEffect, useRef, useState } from "react";
import type { BoardQuestion } from "./boardStore";

/** False when the answer could not be sent. */
export type AnswerBoard = (
  questionId: string,
  selectedOptionIds: string[],
) => boolean | undefined | Promise<boolean | undefined>;

/** How long the tutor may take to judge an answer. */
const JUDGING_MS = 10_000;

/** From the first option that is picked to the verdict, which comes with the board itself. */
export function useBoardAnswer(question: BoardQuestion, onAnswer?: AnswerBoard) {
  const { questionId, questionType, revealed = false, selectedOptionIds = [] } = question;
  const [pick, setPick] = useState<string[]>([]);
  const [submitted, setSubmitted] = useState<string[]>();
  const [hasFailed, setHasFailed] = useState(false);
  const latest = useRef<string[]>(undefined);

  const isWaiting = submitted !== undefined && !revealed;
  const isAnswerable = onAnswer !== undefined && !revealed && !isWaiting;

  useEffect(() => {
    if (!isWaiting) return;
    const patience = setTimeout(giveBack, JUDGING_MS);
    return () => clearTimeout(patience);
  }, [isWaiting]);

  function giveBack() {
    latest.current = undefined;
    setSubmitted(undefined);
    setHasFailed(true);
  }

  return {
    selection: revealed ? selectedOptionIds : (submitted ?? pick),
    isWaiting,
    isAnswerable,
    hasFailed: hasFailed && !revealed && !isWaiting,
    choose(id: string) {
      if (!isAnswerable) return;
      if (questionType !== "multiple_choice") setPick([id]);
      else setPick(pick.includes(id) ? pick.filter((picked) => picked !== id) : [...pick, id]);
    },
    async submit() {
      if (!isAnswerable || pick.length === 0) return;
      latest.current = pick;
      setSubmitted(pick);
      setHasFailed(false);
      const sent = await Promise.resolve(onAnswer(questionId, pick)).catch(() => undefined);
      // An answer that was given up on meanwhile has its end already.
      if (sent === false && latest.current === pick) giveBack();
    },
  };
}
