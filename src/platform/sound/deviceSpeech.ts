import { speak, stop } from "expo-speech";
import type { SpeechCallbacks } from "@/platform/types";

export type { SpeechCallbacks };

export const deviceSpeech = {
  speak: (text: string, language: string, callbacks: SpeechCallbacks): void =>
    speak(text, { language, rate: 1, ...callbacks }),
  stop: (): Promise<void> => stop(),
};
