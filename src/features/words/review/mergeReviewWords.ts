import type { ReviewWord } from "@/features/words/reviewWord";

/** Completes the examples of cards by later versions of them; cards that are not there yet are added only on request. */
export function mergeReviewWords(
  cards: ReviewWord[],
  updates: ReviewWord[],
  { append = false } = {},
): ReviewWord[] {
  const places = cards.map(({ id }) => id);
  const known = new Map(cards.map((card) => [card.id, card]));
  for (const update of updates) {
    const card = known.get(update.id);
    if (card) known.set(update.id, complete(card, update));
    else if (append) {
      places.push(update.id);
      known.set(update.id, update);
    }
  }
  return places.flatMap((id) => known.get(id) ?? []);
}

const complete = (card: ReviewWord, { context_meaning, example }: ReviewWord): ReviewWord => ({
  ...card,
  context_meaning,
  example: example
    ? { ...card.example, ...example, isSpoken: example.isSpoken || card.example?.isSpoken === true }
    : card.example,
});
