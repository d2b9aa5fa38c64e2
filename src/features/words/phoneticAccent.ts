import { useEffect } from "react";
import { create } from "zustand";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import type { Phonetics } from "./types";

type PhoneticAccent = "us" | "uk";

const STORAGE_KEY = "orvo:phonetic-accent";

const useAccentStore = create<{ accent: PhoneticAccent }>(() => ({ accent: "us" }));
/** Set when the stored accent has been asked for, or the learner was faster. */
let isSettled = false;

async function restoreAccent() {
  if (isSettled) return;
  isSettled = true;
  const before = useAccentStore.getState();
  const stored = await keyValueStore.getItem(STORAGE_KEY).catch(() => null);
  const isUntouched = useAccentStore.getState() === before;
  if (isUntouched && (stored === "us" || stored === "uk")) useAccentStore.setState({ accent: stored });
}

function setAccent(accent: PhoneticAccent) {
  isSettled = true;
  useAccentStore.setState({ accent });
  keyValueStore.setItem(STORAGE_KEY, accent).catch(() => {});
}

/** One choice for every transcription in the app. */
export function usePhoneticAccent() {
  useEffect(() => void restoreAccent(), []);
  return { accent: useAccentStore((state) => state.accent), setAccent };
}

/** The other accent stands in where one is missing. */
export function pickIpa(phonetics: Phonetics | null | undefined, accent: PhoneticAccent): string {
  const { us = "", uk = "" } = phonetics ?? {};
  return accent === "uk" ? uk || us : us || uk;
}
