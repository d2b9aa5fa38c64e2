/*
 * Fetches a mnemonic on request and holds it in local state, where it takes the place of the text
 * that came with the word.
 */
import { useNavigation } from "@react-navigation/native";
import { useState } from "react";
import { showFailure } from "@/data/showFailure";
import { getMnemonic } from "@/features/words/api";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import { useOneAtATime } from "@/ui/useOneAtATime";

const WRITING = {
  category: "api",
  errorCode: "WORD_MNEMONIC_FAILED",
  operation: "word_mnemonic",
  screen: "WordDetail",
} as const;

/** Ways to remember the word. They are only written when somebody asks for them. */
export function useMemoryTips(word: string, known: string) {
  const { t } = useMobileCoreI18n();
  const { isFocused } = useNavigation();
  const [written, setWritten] = useState("");
  const [isGenerating, run] = useOneAtATime();

  async function fetchMnemonic() {
    try {
      setWritten((await withFailureReport(WRITING, () => getMnemonic(word))).mnemonic);
    } catch (error) {
      // The answer may come after the learner has gone to another screen, so the failure is shown
      // only while this one has the focus.
      if (isFocused()) showFailure(t("core_error"), error, t("word_detail_memory_tips_failed"));
    }
  }

  // Until a text is written, `known` shows; a failed request leaves the earlier text standing.
  return { tips: written || known, isGenerating, generate: () => run(fetchMnemonic) };
}
