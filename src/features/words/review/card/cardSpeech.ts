import { getReviewCardKey } from "@/features/words/review/reviewProgress";
import type { ReviewState } from "@/features/words/review/reviewState";
import type { ReviewWord } from "@/features/words/reviewWord";

export type FrontCard = "example" | "word";

/** What the front of a card says. An example that did not come as a record of its own leaves the word to be heard. */
export const frontSpeechText = ({ word, example }: ReviewWord, frontCard: FrontCard): string =>
  (frontCard !== "word" && example?.isSpoken && example.sentence) || word;

interface Situation extends Pick<ReviewState, "reviewStep" | "currentIndex" | "answeredCardKey"> {
  autoPlayEnabled: boolean;
  word: string;
  currentWordId: string | undefined;
}

/** The word is heard on the back of a card that has just been answered, and on no other back. */
export function shouldAutoPlayReviewDefinition(situation: Situation): boolean {
  const { autoPlayEnabled, reviewStep, word, currentIndex, currentWordId, answeredCardKey } = situation;
  if (!autoPlayEnabled || reviewStep !== "definition" || !word || !currentWordId) return false;
  return answeredCardKey === getReviewCardKey(currentIndex, currentWordId);
}

/** What the learner is likely to hear of some cards. */
export const speechOf = (cards: ReviewWord[], frontCard: FrontCard): string[] => [
  ...new Set(cards.flatMap((card) => [card.word, frontSpeechText(card, frontCard)])),
];
