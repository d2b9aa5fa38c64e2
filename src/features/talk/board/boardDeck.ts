export interface BoardDeck {
  isOpen: boolean;
  /** The slide in front, from 0. */
  page: number;
  /** What the deck has been told of last. */
  seenEpoch: number;
  wasVisible: boolean;
}

interface Boards {
  slideCount: number;
  newSlideEpoch: number;
  /** The tutor's board is up. */
  isVisible: boolean;
}

export const openDeck = ({ slideCount, newSlideEpoch, isVisible }: Boards): BoardDeck => ({
  isOpen: true,
  page: Math.max(0, slideCount - 1),
  seenEpoch: newSlideEpoch,
  wasVisible: isVisible,
});

/** A new slide opens the deck, a board that is taken down closes it. The same deck when nothing has changed. */
export function followBoards(deck: BoardDeck, boards: Boards): BoardDeck {
  const { slideCount, newSlideEpoch, isVisible } = boards;
  // The count begins anew with each conversation.
  if (newSlideEpoch !== deck.seenEpoch && slideCount > 0) return openDeck(boards);
  const page = Math.min(deck.page, Math.max(0, slideCount - 1));
  const isTakenDown = deck.wasVisible && !isVisible;
  if (newSlideEpoch === deck.seenEpoch && page === deck.page && isVisible === deck.wasVisible) return deck;
  return { isOpen: deck.isOpen && !isTakenDown, page, seenEpoch: newSlideEpoch, wasVisible: isVisible };
}
