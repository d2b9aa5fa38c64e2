/*
 * Finds the tutor who goes with the plan and gathers what the guide needs to show and change them.
 * A choice made here lives in local state and is resolved to a key, from which name and pictures
 * are looked up.
 */
import { useState } from "react";
import { resolvePersonaAvatar } from "@/features/tutors/avatars";
import { resolvePersonaLook } from "@/features/tutors/learnerProfile/tutorLooks";
import { useCustomPersonas, useSelectedPersonaKey, useVoicePersonas } from "@/features/tutors/queries";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";

export type Coach = ReturnType<typeof useCoach>;

/** The tutor of the plan: the one chosen here, else the learner's present one. */
export function useCoach() {
  const { t } = useMobileCoreI18n();
  const [chosen, setChosen] = useState("");
  const { personaKey: key, pending: isPending } = useSelectedPersonaKey(chosen);
  const house = useVoicePersonas();
  const own = useCustomPersonas();
  // House tutors come first, so their label wins should a key occur twice.
  const options = [
    ...(house.data ?? []).map((tutor) => ({ key: tutor.key, label: tutor.displayName || tutor.key })),
    ...(own.data ?? []).map((tutor) => ({ key: tutor.id, label: tutor.displayName || tutor.id })),
  ];
  // An error counts as failure only while there is no data, so a failed refetch leaves the older
  // list usable.
  return {
    key,
    isPending,
    isChosen: chosen !== "" && chosen === key,
    choose: setChosen,
    options,
    name: options.find((option) => option.key === key)?.label || t("today_persona_placeholder"),
    avatar: resolvePersonaAvatar(key, own.data),
    waving: resolvePersonaLook("waving", key, own.data),
    isLoading: isPending || house.isLoading || own.isLoading,
    hasFailed: (house.isError && !house.data) || (own.isError && !own.data),
    isFetching: house.isFetching || own.isFetching,
    retry() {
      void house.refetch();
      void own.refetch();
    },
  };
}
