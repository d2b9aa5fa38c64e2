/** What the recogniser should expect to hear. */
export interface SttUtteranceConfig {
  clientTurnId?: string;
  scene?: string;
  /** such as "en-US" */
  language?: string;
  expectedAnswer?: string;
  /** what counts as the expected answer, too */
  accepts?: string[];
  candidates?: string[];
  answers?: { answerKey: string; text: string; aliases: string[]; speechLocale: string }[];
  [hint: string]: unknown;
}

/** Everything but the text is there only when the service sends it. */
export interface SttFinalResult {
  text: string;
  /** before any correction */
  rawText?: string;
  /** corrected towards what was expected */
  resolvedText?: string;
  correctionApplied?: boolean;
  pronunciationBand?: string;
  decision?: string;
  matchedAnswerKey?: string;
}

export interface SttCallbacks {
  onPartial?(text: string, utterance: number, generation: number): void;
  onFinal?(text: string, utterance: number, generation: number, result: SttFinalResult): void;
  onError?(message: string, code?: string, reason?: string): void;
  /** The next `connect` opens a new connection. */
  onTransportClosed?(reason: "socket_error" | "remote_close"): void;
}

export type SttCodec = "opus" | "pcm";

export interface SttTransport {
  isOpen(): boolean;
  /** given to `send`, and not on its way yet */
  bufferedBytes(): number;
  send(data: string | Uint8Array): void;
  close(): void;
}

export interface SttTransportEvents {
  onOpen(): void;
  onMessage(data: unknown): void;
  onError(): void;
  onClose(): void;
}
