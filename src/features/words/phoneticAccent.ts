import { oneOf } from "@/data/answer";
import { storedChoice, useStoredChoice } from "@/data/storedChoice";
import type { Phonetics } from "./types";

type PhoneticAccent = "us" | "uk";

/** One choice for every transcription in the app. */
const ACCENT = storedChoice<PhoneticAccent>("orvo:phonetic-accent", "us", oneOf("us", "uk"));

export function usePhoneticAccent() {
  const [accent, setAccent] = useStoredChoice(ACCENT);
  return { accent, setAccent };
}

/** The other accent stands in where one is missing. */
export function pickIpa(phonetics: Phonetics | null | undefined, accent: PhoneticAccent): string {
  const { us = "", uk = "" } = phonetics ?? {};
  return accent === "uk" ? uk || us : us || uk;
}
