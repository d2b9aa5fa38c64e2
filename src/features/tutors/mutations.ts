import { type QueryClient, useMutation, useQueryClient } from "@tanstack/react-query";
import { isCancelled } from "@/data/http";
import { queryKeys } from "@/data/queryKeys";
import { type fetchLearningProfile, saveLearningProfile, switchVoicePersona } from "./api";
import {
  type CustomPersona,
  type CustomPersonaChange,
  createCustomPersona,
  deleteCustomPersona,
  type NewCustomPersona,
  updateCustomPersona,
} from "./personasApi";
import { type LearningProfile, normalizeLearningProfile } from "./voiceRecords";

type ProfileEntry = Awaited<ReturnType<typeof fetchLearningProfile>>;

const reportedAs = (reportingOperation: string) => ({ automaticError: true, reportingOperation });

/** What is known of the learner, now with this tutor as the current one. */
export const patchLearningProfilePersona = (entry: ProfileEntry | undefined, personaKey: string) => ({
  ...entry,
  profile: { ...(entry?.profile ?? normalizeLearningProfile({})), persona_key: personaKey },
});

function storeProfile(client: QueryClient, change: (entry: ProfileEntry | undefined) => ProfileEntry) {
  const queryKey = queryKeys.voice.learningProfile();
  client.setQueryData<ProfileEntry>(queryKey, change);
  void client.invalidateQueries({ queryKey });
}

/** The answer names the tutor that the learner has from now on. */
export function useSwitchPersonaMutation() {
  const client = useQueryClient();
  return useMutation({
    mutationFn: switchVoicePersona,
    meta: reportedAs("switch_persona"),
    onSuccess(personaKey) {
      storeProfile(client, (entry) => patchLearningProfilePersona(entry, personaKey));
      void client.invalidateQueries({ queryKey: queryKeys.voice.sessions() });
      void client.invalidateQueries({ queryKey: queryKeys.voice.summaries() });
    },
    // Only the answer may have been lost: the profile tells who the tutor is.
    onError: () => void client.invalidateQueries({ queryKey: queryKeys.voice.learningProfile() }),
  });
}

/** The page of the profile saves with `profileOf`, in a form that keeps what is typed meanwhile. */
export function useSaveLearningProfileMutation() {
  const client = useQueryClient();
  return useMutation({
    mutationFn: ({ profile, personaKey }: { profile: LearningProfile; personaKey: string }) =>
      saveLearningProfile(profile, personaKey),
    meta: reportedAs("save_learning_profile"),
    onSuccess: (saved, { personaKey }) =>
      storeProfile(client, (entry) => saved ?? patchLearningProfilePersona(entry, personaKey)),
  });
}

/** The key is that of one submission by the learner. */
export function useCreateCustomPersonaMutation() {
  const client = useQueryClient();
  return useMutation({
    mutationFn: ({ data, idempotencyKey }: { data: NewCustomPersona; idempotencyKey: string }) =>
      createCustomPersona(data, idempotencyKey),
    meta: reportedAs("create_custom_persona"),
    onSettled: () => refreshOwnTutors(client),
  });
}

export function useUpdateCustomPersonaMutation() {
  const client = useQueryClient();
  return useMutation({
    mutationFn: (change: { id: string; data: CustomPersonaChange; idempotencyKey: string }) =>
      updateCustomPersona(change.id, change.data, change.idempotencyKey),
    meta: reportedAs("update_custom_persona"),
    onSettled: () => refreshOwnTutors(client),
  });
}

function refreshOwnTutors(client: QueryClient) {
  void client.invalidateQueries({ queryKey: queryKeys.voice.customPersonas() });
}

/** The tutor is gone at once, and back when the server refuses, unless only its answer was lost. */
export function useDeleteCustomPersonaMutation() {
  const client = useQueryClient();
  const queryKey = queryKeys.voice.customPersonas();
  return useMutation({
    mutationFn: deleteCustomPersona,
    meta: reportedAs("delete_custom_persona"),
    async onMutate(id) {
      await client.cancelQueries({ queryKey });
      const before = client.getQueryData<CustomPersona[]>(queryKey);
      client.setQueryData<CustomPersona[]>(
        queryKey,
        before?.filter((tutor) => tutor.id !== id),
      );
      return before;
    },
    onError(error, _id, before) {
      // A cancelled request is one whose learner has signed out.
      if (isCancelled(error)) return;
      if (before) client.setQueryData(queryKey, before);
      refreshOwnTutors(client);
    },
  });
}
