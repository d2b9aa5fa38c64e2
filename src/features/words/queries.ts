import { type Mutation, useMutation, useQueryClient } from "@tanstack/react-query";
import { useEffect, useEffectEvent } from "react";
import { queryKeys } from "@/data/queryKeys";
import { addWords, addWordsWithEncounter, deleteWord, submitReviewFinish, updateWordStatus } from "./api";
import type { EncounterInput, ReviewResultItem, WordStatus } from "./types";
import {
  refreshWords,
  refreshWordsAfterPause,
  type StatusChange,
  showDeletion,
  showStatusChange,
} from "./wordCache";

interface NewWords {
  words: string[];
  status: WordStatus;
  /** One for each word, when it is known where they were met. */
  encounters?: EncounterInput[];
}

export function useAddWordsMutation() {
  const queryClient = useQueryClient();
  return useMutation({
    mutationFn: ({ words, status, encounters = [] }: NewWords) =>
      encounters.length > 0 ? addWordsWithEncounter(words, status, encounters) : addWords(words, status),
    meta: { automaticError: true, reportingOperation: "add_words" },
    onSuccess: () => refreshWords(queryClient),
  });
}

const STATUS_CHANGE = [...queryKeys.words.all, "status"];

/** Lists and counts show the change at once, and take it back when the server refuses. */
export function useUpdateWordStatusMutation() {
  const queryClient = useQueryClient();
  return useMutation({
    mutationKey: STATUS_CHANGE,
    mutationFn: ({ word, status, lexiconId }: StatusChange & { lexiconId?: number }) =>
      updateWordStatus(word, status, lexiconId),
    meta: { automaticError: true, reportingOperation: "update_word_status" },
    onMutate: (change) => showStatusChange(queryClient, change),
    onError: (_error, _change, takeBack) => takeBack?.(),
    onSettled: () => refreshWordsAfterPause(queryClient),
  });
}

/** Hears of the new status of a word, on whatever screen the learner has set it. */
export function useStatusChange(word: string, hear: (status: WordStatus) => void) {
  const mutations = useQueryClient().getMutationCache();
  const tell = useEffectEvent((changed: Mutation) => {
    const isOfWord = ({ state }: Mutation) =>
      (state.variables as StatusChange).word.toLowerCase() === word.toLowerCase();
    // An older change may be answered after the learner has made another.
    const newest = mutations.findAll({ mutationKey: STATUS_CHANGE, predicate: isOfWord }).at(-1);
    if (changed === newest) hear((changed.state.variables as StatusChange).status);
  });
  useEffect(
    () =>
      mutations.subscribe((event) => {
        if (event.type === "updated" && event.action.type === "success") tell(event.mutation);
      }),
    [mutations],
  );
}

export function useDeleteWordMutation() {
  const queryClient = useQueryClient();
  return useMutation({
    mutationFn: deleteWord,
    meta: { automaticError: true, reportingOperation: "delete_word" },
    onSuccess: (_, word) => showDeletion(queryClient, word),
  });
}

/** Reviews send with `reviewOutbox`, which loses no answer. The caller reports a failure. */
export const useSubmitReviewFinishMutation = () =>
  useMutation({
    mutationFn: ({ results, lexiconId }: { results: ReviewResultItem[]; lexiconId?: number }) =>
      submitReviewFinish(results, lexiconId),
  });
