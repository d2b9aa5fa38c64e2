import type { SpeechCallbacks } from "@/platform/types";

export type { SpeechCallbacks };

export const deviceSpeech = {
  speak(text: string, language: string, { onDone, onStopped, onError }: SpeechCallbacks): void {
    const utterance = new SpeechSynthesisUtterance(text);
    utterance.lang = language;
    utterance.onend = () => onDone();
    // Browsers also call it an error when someone stops the speech.
    utterance.onerror = ({ error }) =>
      error === "canceled" || error === "interrupted" ? onStopped() : onError(new Error(error));
    speechSynthesis.speak(utterance);
  },
  async stop(): Promise<void> {
    speechSynthesis.cancel();
  },
};
