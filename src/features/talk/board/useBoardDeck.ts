import { useState } from "react";
import { type BoardDeck, followBoards, openDeck } from "./boardDeck";
import { useBlackboardStore } from "./boardStore";

export type BoardDeckHandle = ReturnType<typeof useBoardDeck>;

/** The boards of a conversation, and which of them lies open. */
export function useBoardDeck() {
  const { board, slides, newSlideEpoch } = useBlackboardStore();
  const boards = { slideCount: slides.length, newSlideEpoch, isVisible: board !== null };
  const [known, setDeck] = useState(() => openDeck(boards));
  const deck = followBoards(known, boards);
  if (deck !== known) setDeck(deck);
  const change = (next: Partial<BoardDeck>) => setDeck({ ...deck, ...next });
  return {
    slides,
    page: deck.page,
    isOpen: deck.isOpen && slides.length > 0,
    /** The tutor's board is up: its question can be answered. */
    isVisible: boards.isVisible,
    toggle: () => change({ isOpen: !deck.isOpen }),
    turnTo: (page: number) => change({ page }),
  };
}
