import { useNavigation } from "@react-navigation/native";
import { useState } from "react";
import { showFailure } from "@/data/showFailure";
import { getMnemonic } from "@/features/words/api";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import {
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import { useOneAtATime } from "@/ui/useOneAtATime";

/** Ways to remember the word. They are only written when somebody asks for them. */
export function useMemoryTips(word: string, known: string) {
  const { t } = useMobileCoreI18n();
  const { isFocused } = useNavigation();
  const [written, setWritten] = useState("");
  const [isGenerating, run] = useOneAtATime();

  async function fetchMnemonic() {
    const reporting = captureAutomaticErrorContext();
    try {
      setWritten((await getMnemonic(word)).mnemonic);
    } catch (error) {
      void reportAutomaticError({
        ...reporting,
        category: "api",
        errorCode: "WORD_MNEMONIC_FAILED",
        operation: "word_mnemonic",
        screen: "WordDetail",
        error,
        finalFailure: true,
      });
      if (isFocused()) showFailure(t("core_error"), error, t("word_detail_memory_tips_failed"));
    }
  }

  return { tips: written || known, isGenerating, generate: () => run(fetchMnemonic) };
}
