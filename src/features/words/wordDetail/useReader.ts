/*
 * Speaks a text through the "word" voice and publishes the id of what is being read, so that the
 * page can mark it. The id is set before the voice starts and emptied once it ends.
 */
import { useNavigation } from "@react-navigation/native";
import { useState } from "react";
import { useTextToSpeech } from "@/audio/tts/useTextToSpeech";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showAlert } from "@/platform/alerts";
import { useOneAtATime } from "@/ui/useOneAtATime";

/** Reads one thing of the page aloud at a time. */
export interface Reader {
  /** What is about to be heard; empty when nothing is. */
  speakingId: string;
  speak: (text: string, id: string, language?: string) => void;
}

export function useReader(): Reader {
  const { t } = useMobileCoreI18n();
  const { isFocused } = useNavigation();
  const voice = useTextToSpeech("word");
  const [speakingId, setSpeakingId] = useState("");
  const [, run] = useOneAtATime();

  async function read(text: string, id: string, language?: string) {
    setSpeakingId(id);
    try {
      await voice.speak(text, language);
    } catch (error) {
      console.warn("[WordDetail] nothing could be read aloud", error);
      if (isFocused()) showAlert(t("core_error"), t("core_operation_failed"));
    }
    // The catch above swallows the failure, so this line runs after a failed reading too;
    // otherwise the mark would stay.
    setSpeakingId("");
  }

  return {
    speakingId,
    speak(text, id, language) {
      // An empty text is dropped before `run`, so no id is set for it.
      if (text) run(() => read(text, id, language));
    },
  };
}
