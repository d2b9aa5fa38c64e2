import { useEffect, useRef, useState } from "react";
import { useTextToSpeech } from "@/audio/tts/useTextToSpeech";
import { revealVocabItem } from "@/features/levelTests/assessment/api";
import type { AssessmentId } from "@/features/levelTests/assessment/types";
import type {
  VocabAnswer,
  VocabAssessmentStage,
  VocabReveal,
} from "@/features/levelTests/assessment/vocabTypes";
import { useIsOpen } from "@/ui/useIsOpen";

/** The learner has answered; the meaning follows, at once or after a moment. */
interface Revealed {
  saidKnown: boolean;
  meaning?: VocabReveal;
}

/** Word after word of one round. When the last one is answered, all answers are handed over. */
export function useVocabRound(stage: VocabAssessmentStage, onDone: (answers: VocabAnswer[]) => void) {
  const { sessionId, items } = stage;
  const { speak, preload } = useTextToSpeech("word");
  const isOpen = useIsOpen();
  const [answers, setAnswers] = useState<VocabAnswer[]>([]);
  const [revealed, setRevealed] = useState<Revealed>();
  /** The item that was answered last. Two taps at once answer it once. */
  const answered = useRef<AssessmentId>("");
  const recorded = useRef<AssessmentId>("");

  const item = items[answers.length];
  const isMadeUp = item?.reveal?.isPseudo === true;
  const isAsking = item !== undefined && !revealed;
  useEffect(() => {
    if (isAsking && !isMadeUp) preload(item.word);
  }, [isAsking, isMadeUp, item, preload]);

  function record(saidKnown: boolean, known: boolean) {
    if (!item || recorded.current === item.itemId) return;
    recorded.current = item.itemId;
    const all = [...answers, { itemId: item.itemId, known, initialKnown: saidKnown }];
    setRevealed(undefined);
    setAnswers(all);
    if (all.length === items.length) onDone(all);
  }

  function show(saidKnown: boolean, meaning: VocabReveal) {
    setRevealed({ saidKnown, meaning });
    if (item && !meaning.isPseudo) void speak(item.word);
  }

  async function answer(saidKnown: boolean) {
    if (!item || answered.current === item.itemId) return;
    answered.current = item.itemId;
    if (item.reveal) return show(saidKnown, item.reveal);
    setRevealed({ saidKnown });
    try {
      const meaning = await revealVocabItem(sessionId, item.itemId);
      if (isOpen.current) show(saidKnown, meaning);
    } catch {
      // A meaning that does not come stops nobody.
      if (isOpen.current) record(saidKnown, saidKnown);
    }
  }

  return {
    item,
    place: answers.length,
    /** of the word before */
    lastAnswer: answers.at(-1),
    revealed,
    answer,
    /** Goes on to the next word; `known` is what the learner says now that the meaning is there. */
    next: (known: boolean) => record(revealed?.saidKnown === true, known),
    speakWord: () => item && void speak(item.word),
    retry: () => onDone(answers),
  };
}
