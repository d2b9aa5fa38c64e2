/*
 * Keeps the round count the server reports and turns two of its nudges into toasts, the harder one
 * with the tutor's name, looked up among the custom personas before the house ones.
 */
import { useState } from "react";
import { useCustomPersonas, useVoicePersonas } from "@/features/tutors/queries";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showToast } from "@/ui/Toast";

interface ServerNudge {
  roundCount?: number;
  nudge: string;
}

/** Who talks for long hears from the server that a break would be good. */
export function useVoiceFlow(personaKey: string) {
  const { t } = useMobileCoreI18n();
  const house = useVoicePersonas();
  const custom = useCustomPersonas();
  const [roundCount, setRoundCount] = useState<number | null>(null);
  const tutor =
    custom.data?.find(({ key }) => key === personaKey) ?? house.data?.find(({ key }) => key === personaKey);

  return {
    roundCount,
    applyServerNudge({ roundCount: count, nudge }: ServerNudge) {
      // Without a finite count, the last known one stays.
      if (Number.isFinite(count)) setRoundCount(count ?? null);
      // `||` and not `??`, so that an empty name gets the placeholder too.
      const name = tutor?.displayName || t("today_persona_placeholder");
      if (nudge === "100") showToast(t("voice_slow_down_hard", { name }));
      if (nudge === "80") showToast(t("voice_slow_down_soft"));
    },
  };
}
