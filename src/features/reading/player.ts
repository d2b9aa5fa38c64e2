import type { ListenStats } from "./listening";

/** What a screen sees of a text that is read aloud. */
export interface ReadingState {
  /** the sentence that is lit; -1: none */
  currentSentence: number;
  isPlaying: boolean;
  isPaused: boolean;
  isLoading: boolean;
  error: Error | null;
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

export interface ReadingPlayerState extends ReadingState, ReadingPlayer {
  /** the step that failed, while there is an error */
  errorPhase?: string;
}

export const SILENT: ReadingState = {
  currentSentence: -1,
  isPlaying: false,
  isPaused: false,
  isLoading: false,
  error: null,
};

export const errorOf = (failure: unknown, message: string): Error =>
  failure instanceof Error ? failure : new Error(message);
