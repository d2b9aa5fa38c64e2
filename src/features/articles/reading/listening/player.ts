import type { ListenStats } from "./listening";

/** What a screen sees of a text that is read aloud. */
export interface ReadingState {
  /** the sentence that is lit; -1: none */
  currentSentence: number;
  isPlaying: boolean;
  isPaused: boolean;
  isLoading: boolean;
  error: Error | null;
  /** the step that failed, while there is an error */
  errorPhase?: string;
}

/** Both players, the one of an article and the one of any other text, are used in the same way. */
export interface ReadingPlayer {
  playFrom(sentenceIndex: number): void;
  /** Pauses, goes on, or starts from the sentence that is lit. */
  toggle(): void;
  stop(): void;
  clearError(): void;
  getListenStats(): ListenStats;
}

export interface ReadingPlayerState extends ReadingState, ReadingPlayer {}

export const SILENT: ReadingState = {
  currentSentence: -1,
  isPlaying: false,
  isPaused: false,
  isLoading: false,
  error: null,
};

/** The same state when the change is no news, so that nothing is drawn for it. */
export function changedState(state: ReadingState, change: Partial<ReadingState>): ReadingState {
  const isNews = Object.entries(change).some(([name, value]) => state[name as keyof ReadingState] !== value);
  return isNews ? { ...state, ...change } : state;
}

export const errorOf = (failure: unknown, message: string): Error =>
  failure instanceof Error ? failure : new Error(message);
