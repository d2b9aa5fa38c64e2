/*
 * Turns a nudge from the server into one of two toasts and keeps the last finite round count that
 * came with one. A nudge other than "100" or "80" shows nothing, though its count is still taken
 * over.
 */
import { useState } from "react";
import { useAgentDisplayName } from "@/features/tutors/tutorFace/useAgentDisplayName";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showToast } from "@/ui/Toast";

interface ServerNudge {
  roundCount?: number;
  nudge: string;
}

/** Who talks for long hears from the server that a break would be good. */
export function useVoiceFlow(personaKey: string) {
  const { t } = useMobileCoreI18n();
  const name = useAgentDisplayName(personaKey) || t("core_voice_your_mentor");
  const [roundCount, setRoundCount] = useState<number | null>(null);

  return {
    roundCount,
    applyServerNudge({ roundCount: count, nudge }: ServerNudge) {
      // A missing count is not finite either, and leaves the last one standing.
      if (Number.isFinite(count)) setRoundCount(count ?? null);
      if (nudge === "100") showToast(t("voice_slow_down_hard", { name }));
      if (nudge === "80") showToast(t("voice_slow_down_soft"));
    },
  };
}
