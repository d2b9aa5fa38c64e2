import { useEffect, useRef, useState } from "react";
import { VOICE_INPUT_MODE_PREF_KEY } from "@/features/talk/practiceSession/practiceHandle";
import { keyValueStore } from "@/platform/storage/keyValueStore";

export type VoiceInputMode = "voice" | "text";

/** Whether the learner talks or types, as the device remembers it. */
export function useVoiceInputMode() {
  const [inputMode, setShown] = useState<VoiceInputMode>("voice");
  const [isHydrated, setIsHydrated] = useState(false);
  const isMounted = useRef(true);

  useEffect(() => {
    isMounted.current = true;
    const readMode = async () => {
      const stored = await keyValueStore.getItem(VOICE_INPUT_MODE_PREF_KEY).catch(() => null);
      if (!isMounted.current) return;
      if (stored === "voice" || stored === "text") setShown(stored);
      setIsHydrated(true);
    };
    void readMode();
    return () => {
      isMounted.current = false;
    };
  }, []);

  function setInputMode(mode: VoiceInputMode) {
    setShown(mode);
    if (isHydrated) keyValueStore.setItem(VOICE_INPUT_MODE_PREF_KEY, mode).catch(() => {});
  }

  return {
    inputMode,
    isHydrated,
    setInputMode,
    toggleInputMode: () => setInputMode(inputMode === "voice" ? "text" : "voice"),
  };
}
