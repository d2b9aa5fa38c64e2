import { useEffect } from "react";
import { prefetchTtsBatch } from "@/audio/tts/ttsFiles";
import { useTextToSpeech } from "@/audio/tts/useTextToSpeech";
import type { ReviewState } from "@/features/words/review/reviewState";
import type { ReviewWord } from "@/features/words/reviewWord";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showAlert } from "@/platform/alerts";
import { type FrontCard, frontSpeechText, shouldAutoPlayReviewDefinition, speechOf } from "./cardSpeech";

const SOURCE = "review";
const fetchAhead = (texts: string[]) => prefetchTtsBatch(texts, undefined, SOURCE);

/** The first thing that will be heard comes alone, before the rest of the first cards. */
export async function prefetchInitialAudio(cards: ReviewWord[], frontCard: FrontCard): Promise<void> {
  const [first] = cards;
  if (!first) return;
  await fetchAhead([frontSpeechText(first, frontCard)]);
  await fetchAhead(speechOf(cards.slice(0, 4), frontCard));
}

export type AudioState = "idle" | "loading" | "playing";

export interface CardVoice {
  handleSpeakWord(text: string): void;
  /** of a text, for its button */
  audioStateFor(text: string): AudioState;
}

/** Reads the cards aloud, and has the sound of the next moment ready. */
export function useCardVoice(state: ReviewState, frontCard: FrontCard, autoPlayEnabled: boolean): CardVoice {
  const { t } = useMobileCoreI18n();
  const { speak, preload, activeText, isLoading, isPlaying } = useTextToSpeech(SOURCE);
  const { cards, currentIndex, reviewStep, answeredCardKey } = state;
  const card = cards[currentIndex];
  const next = cards[currentIndex + 1];
  const word = card?.word ?? "";
  const front = card ? frontSpeechText(card, frontCard) : "";
  const nextFront = next ? frontSpeechText(next, frontCard) : "";
  const isFront = reviewStep === "sentence";
  const playsWord = shouldAutoPlayReviewDefinition({
    autoPlayEnabled,
    reviewStep,
    word,
    currentIndex,
    currentWordId: card?.id,
    answeredCardKey,
  });

  useEffect(() => {
    // A sound that does not start by itself is no failure: the button is there.
    if (autoPlayEnabled && isFront) speak(front).catch(() => {});
  }, [autoPlayEnabled, isFront, front, speak]);

  useEffect(() => {
    if (playsWord) speak(word).catch(() => {});
  }, [playsWord, word, speak]);

  useEffect(() => {
    const upcoming = speechOf(cards.slice(currentIndex + 1, currentIndex + 4), frontCard);
    if (upcoming.length > 0) void fetchAhead(upcoming);
  }, [cards, currentIndex, frontCard]);

  useEffect(() => {
    if (isFront && word) void fetchAhead([word]);
  }, [isFront, word]);

  // Loaded, and not just on the device: it starts with the press. Only one sound is held so, and what is being
  // started now takes it first.
  const following = isFront ? word : nextFront;
  const isFree = !isLoading && (activeText !== null || !autoPlayEnabled);
  useEffect(() => {
    if (isFree) preload(following);
  }, [isFree, preload, following]);

  return {
    handleSpeakWord(text) {
      speak(text).catch(() => showAlert(t("core_error"), t("core_operation_failed")));
    },
    audioStateFor(text) {
      if (!text || text !== activeText) return "idle";
      return isLoading ? "loading" : isPlaying ? "playing" : "idle";
    },
  };
}
