export const DROP_LATE_AFTER_INTERRUPT_MS = 5000;
export const AUDIO_GATE_FALLBACK_MS = 2500;

/** Keeps sound off the speaker that was under way when the tutor was interrupted. */
export class InterruptedAudioGate {
  private blockedUntil = 0;

  block(durationMs = DROP_LATE_AFTER_INTERRUPT_MS, now = Date.now()): void {
    this.blockedUntil = now + Math.max(0, durationMs);
  }

  reset(): void {
    this.blockedUntil = 0;
  }

  isBlocked(now = Date.now()): boolean {
    return now < this.blockedUntil;
  }
}

interface AssistantTextInput {
  turnId: string;
  text: string;
  active: boolean;
  audioReceived: boolean;
}

/** Holds the tutor's caption back until the voice is there, though not for long. */
export class AssistantTextGate {
  private turnId = "";
  private firstTextAt: number | undefined;
  private audioReceived = false;

  /** `waitMs` tells after how long to ask again. */
  update(input: AssistantTextInput, now = Date.now()): { visible: boolean; waitMs: number | null } {
    if (input.turnId !== this.turnId || !input.active) {
      this.turnId = input.turnId;
      this.firstTextAt = undefined;
      this.audioReceived = false;
    }
    this.audioReceived ||= input.audioReceived;
    if (!input.active || !input.text) return { visible: false, waitMs: null };
    this.firstTextAt ??= now;
    const wait = this.audioReceived ? 0 : Math.max(0, AUDIO_GATE_FALLBACK_MS - (now - this.firstTextAt));
    return { visible: wait === 0, waitMs: wait || null };
  }
}

/** The server's text of a reply, unless it says nothing. */
export const resolveFinalAssistantText = (serverText: string, localText: string): string =>
  serverText.trim() ? serverText : localText;
