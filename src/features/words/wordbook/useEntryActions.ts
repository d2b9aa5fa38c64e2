/*
 * Builds the three callbacks for a word in the wordbook: open it, mark it mastered, delete it.
 * Each goes through a ref to the functions of the latest render, so it works on the current list
 * although the callback itself stays the same. Marking and deleting call the server, and a failure
 * there ends in a message, not in a rejected promise.
 */
import { useNavigation } from "@react-navigation/native";
import { useQueryClient } from "@tanstack/react-query";
import { useState } from "react";
import { showFailure } from "@/data/showFailure";
import { deleteCustomLexiconWord } from "@/features/words/lexiconApi";
import { useDeleteWordMutation, useUpdateWordStatusMutation } from "@/features/words/queries";
import { showDeletion } from "@/features/words/wordCache";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showAlert } from "@/platform/alerts";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import { useLatest } from "@/ui/useLatest";
import { canDeleteEntry, type WordbookEntry } from "./wordbookEntry";

const DELETING = {
  category: "api",
  errorCode: "CUSTOM_LEXICON_WORD_DELETE_FAILED",
  operation: "custom_lexicon_word_delete",
  screen: "Wordbook",
} as const;

/** What can be done with the words on show. The actions stay the same, so that no row is drawn again for them. */
export function useEntryActions(entries: WordbookEntry[]) {
  const { t } = useMobileCoreI18n();
  const { navigate, isFocused } = useNavigation();
  const queryClient = useQueryClient();
  const { mutateAsync: updateStatus } = useUpdateWordStatusMutation();
  const { mutateAsync: deleteOwnWord } = useDeleteWordMutation();

  // Focus is asked for when the failure arrives, not when the action began: whoever has left by
  // then sees nothing.
  const tellFailure = (failure: unknown, fallback: string) => {
    if (isFocused()) showFailure(t("core_error"), failure, fallback);
  };

  function open(entry: WordbookEntry) {
    const { lexiconId, lexiconCode, lexiconName, lexiconColor, usesLexiconWordList, isPlatformLexicon } =
      entry;
    // The place is found by identity, so the entry has to be an object of this very list; a copy
    // would give -1.
    navigate("WordDetail", {
      word: entry,
      wordList: entries,
      currentIndex: entries.indexOf(entry),
      lexiconId,
      lexiconCode,
      lexiconName,
      lexiconColor,
      usesLexiconWordList,
      isPlatformLexicon,
    });
  }

  async function markMastered({ word, status, usesLexiconWordList, lexiconId }: WordbookEntry) {
    try {
      // Only an entry that uses the lexicon's word list sends a lexicon id; for the others it
      // stays undefined.
      await updateStatus({
        word,
        status: "mastered",
        lexiconId: usesLexiconWordList ? lexiconId : undefined,
        fromStatus: status,
      });
    } catch (failure) {
      tellFailure(failure, t("core_update_failed_generic"));
    }
  }

  function askToDelete(entry: WordbookEntry) {
    if (!canDeleteEntry(entry)) return;
    // Nothing is deleted until the second button is pressed; the first has no handler.
    showAlert(t("core_validation_error"), t("core_are_you_sure_delete_word"), [
      { text: t("settings_cancel"), style: "cancel" },
      { text: t("articles_delete_confirm"), style: "destructive", onPress: () => void remove(entry) },
    ]);
  }

  async function remove({ word, usesLexiconWordList, lexiconId = 0, wordId = 0 }: WordbookEntry) {
    try {
      if (usesLexiconWordList) await handleDeleteCustomLexiconWord(word, lexiconId, wordId);
      else await deleteOwnWord(word);
    } catch (failure) {
      tellFailure(failure, t("core_delete_failed"));
    }
  }

  async function handleDeleteCustomLexiconWord(word: string, lexiconId: number, wordId: number) {
    // The report is for the server call alone; what showDeletion throws goes only to the catch in
    // remove.
    await withFailureReport(DELETING, () => deleteCustomLexiconWord(lexiconId, wordId));
    await showDeletion(queryClient, word, lexiconId);
  }

  const latest = useLatest({ open, markMastered, askToDelete });
  // State rather than useMemo, because React may throw a memo away, and the callbacks would then
  // be new ones.
  const [actions] = useState(() => ({
    onPressEntry: (entry: WordbookEntry) => latest.current.open(entry),
    onMarkMasteredEntry: (entry: WordbookEntry) => void latest.current.markMastered(entry),
    onDeleteEntry: (entry: WordbookEntry) => latest.current.askToDelete(entry),
  }));
  return actions;
}
