/*
 * Connects the device's own voice to the app's audio session through one shared core, so a text
 * from one caller ends that of another. The learning language is turned into a voice tag before
 * the core sees it, and failures go to the console and the error report.
 */
import type { PlaybackAuthority } from "@/audio/playbackAuthority";
import { isAudioOwner } from "@/audio/session";
import { deviceSpeech } from "@/platform/sound/deviceSpeech";
import { reportAutomaticError } from "@/services/diagnostics/automaticErrorReporting";
import { DeviceTtsCore } from "./deviceTtsCore";

const SPEECH_LANGUAGES: Record<string, string> = {
  en: "en-US",
  zh: "zh-CN",
  ja: "ja-JP",
  ko: "ko-KR",
  es: "es-ES",
  fr: "fr-FR",
  de: "de-DE",
  pt: "pt-BR",
  vi: "vi-VN",
  th: "th-TH",
  id: "id-ID",
  ms: "ms-MY",
  hi: "hi-IN",
};

/** The voice for a learning language; a full tag such as "pt_BR" names its own. */
export function speechLanguage(learningLanguage: string): string {
  const language = learningLanguage.trim();
  // Two small letters, a separator and at least two more letters count as a full tag, so "zh-Hant"
  // stays and "pt_BR" becomes "pt-BR".
  if (/^[a-z]{2}[-_][A-Za-z]{2,}/.test(language)) return language.replace("_", "-");
  return SPEECH_LANGUAGES[language.slice(0, 2).toLowerCase()] ?? "en-US";
}

const core = new DeviceTtsCore({
  adapter: deviceSpeech,
  isLeaseOwner: isAudioOwner,
  onError(error) {
    console.warn("[TTS] device speech failed", error);
    // Reporting is not awaited, so it cannot hold up the end of the text.
    void reportAutomaticError({
      category: "audio",
      errorCode: "TTS_DEVICE_FALLBACK_FAILED",
      operation: "device_tts",
      screen: "TextToSpeech",
      error,
      finalFailure: true,
    });
  },
});

export const speakWithDeviceTts = (
  text: string | undefined,
  learningLanguage: string,
  authority: PlaybackAuthority,
): Promise<boolean> => core.speak(text ?? "", speechLanguage(learningLanguage), authority);

export const stopDeviceTts = (authority: PlaybackAuthority): Promise<boolean> => core.stop(authority);
