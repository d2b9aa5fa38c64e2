/*
 * Keeps the choice between talking and typing in storage, with voice as the default.
 */
import { oneOf } from "@/data/answer";
import { storedChoice, useStoredChoice } from "@/data/storedChoice";

export type VoiceInputMode = "voice" | "text";

export const VOICE_INPUT_MODE_PREF_KEY = "corvane.practice.inputMode";

const INPUT_MODE = storedChoice<VoiceInputMode>(VOICE_INPUT_MODE_PREF_KEY, "voice", oneOf("voice", "text"));

/** Whether the learner talks or types. */
export function useVoiceInputMode() {
  const [inputMode, setInputMode, isHydrated] = useStoredChoice(INPUT_MODE);
  return {
    inputMode,
    isHydrated,
    setInputMode,
    // Works from the mode of this render: two calls before the next one both set the same value.
    toggleInputMode: () => setInputMode(inputMode === "voice" ? "text" : "voice"),
  };
}
