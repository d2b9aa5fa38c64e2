import { create } from "zustand";
import { anyRecord, listOf, optional, record, text } from "@/data/answer";
import { onSignOutCleanUp } from "@/data/signOut";
import { isRecord } from "@/services/isRecord";

interface BoardOption {
  /** short, such as "A" */
  id: string;
  text: string;
}

export interface BoardQuestion {
  questionId: string;
  /** Only "multiple_choice" takes several answers. */
  questionType: string;
  /** what it practises; nothing shows it */
  category?: string;
  topic?: string;
  /** Markdown */
  stem: string;
  options: BoardOption[];
  /** It has been judged: what follows counts from then on. */
  revealed?: boolean;
  selectedOptionIds?: string[];
  correctOptionIds?: string[];
  correct?: boolean;
  explanation?: string;
}

/** A block of another type shows nothing. */
export type BoardBlock = { type: "text"; markdown?: string } | { type: "question"; question?: BoardQuestion };

/** What a tutor puts in front of the learner, as the server sends it. */
export interface Blackboard {
  visible: boolean;
  boardId?: string;
  title?: string;
  blocks?: BoardBlock[];
  /** in milliseconds; nothing reads it */
  updatedAt?: number;
}

interface BlackboardState {
  /** the one that is shown */
  board: Blackboard | null;
  /** all of this conversation, oldest first */
  slides: Blackboard[];
  /** Rises with each new slide, and begins anew when the boards are cleared. */
  newSlideEpoch: number;
}

interface BlackboardStore extends BlackboardState {
  applyBoardUpdate(payload: unknown): void;
  clear(): void;
}

const MAX_SLIDES = 20;
const nothing: BlackboardState = { board: null, slides: [], newSlideEpoch: 0 };

export const isBoardUpdatedPayload = (value: unknown): value is { board: Blackboard } =>
  isRecord(value) && isRecord(value.board) && typeof value.board.visible === "boolean";

const readText = optional(text);
const readIds = optional(listOf(text));
const readOptions = listOf(record({ id: text, text }));

function readQuestion(value: unknown): BoardQuestion {
  const question = anyRecord(value) as unknown as BoardQuestion;
  return {
    ...question,
    stem: text(question.stem),
    options: readOptions(question.options),
    selectedOptionIds: readIds(question.selectedOptionIds),
    correctOptionIds: readIds(question.correctOptionIds),
    explanation: readText(question.explanation),
  };
}

function readBlock(value: unknown): BoardBlock {
  const block = anyRecord(value) as BoardBlock;
  if (block.type === "question") return { ...block, question: optional(readQuestion)(block.question) };
  return block.type === "text" ? { ...block, markdown: readText(block.markdown) } : block;
}

/** As it was sent, except for what no view could draw, such as null in place of a list. */
const readBoard = (board: Blackboard): Blackboard => ({
  ...board,
  boardId: readText(board.boardId),
  title: readText(board.title),
  blocks: optional(listOf(readBlock))(board.blocks),
});

export const slideIdOf = ({ boardId, title }: Blackboard) => boardId || `legacy:${title ?? ""}`;

/** Whoever talks with a tutor fills it, and clears it at the end. In memory only. */
export const useBlackboardStore = create<BlackboardStore>()((set) => ({
  ...nothing,
  applyBoardUpdate(payload) {
    if (!isBoardUpdatedPayload(payload)) return;
    const board = readBoard(payload.board);
    // Its slide stays as it was last seen.
    if (!board.visible) return set({ board: null });
    set(({ slides, newSlideEpoch }) => {
      const place = slides.findIndex((slide) => slideIdOf(slide) === slideIdOf(board));
      return place < 0
        ? { board, slides: [...slides, board].slice(-MAX_SLIDES), newSlideEpoch: newSlideEpoch + 1 }
        : { board, slides: slides.map((slide, index) => (index === place ? board : slide)) };
    });
  },
  clear: () => set(nothing),
}));

onSignOutCleanUp(() => useBlackboardStore.getState().clear());
