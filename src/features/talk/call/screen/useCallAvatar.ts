/*
 * Decides whether a tutor's figure takes part in a call. It is enabled when the persona has one,
 * the learner's preference is on and no failure is remembered, and visible once the view also
 * reports ready. The view reports through onStatus; toggle switches the figure off, or brings it
 * back with a fresh load.
 */
import { useMemo, useState } from "react";
import { type AvatarViewStatus, personaHasAvatar } from "@/features/tutors/tutorFace/AvatarTeacherView";
import { createAvatarAssetCall } from "@/features/tutors/tutorFace/avatarAssetCall";
import { useAvatarTeacherPref } from "@/features/tutors/tutorFace/useAvatarTeacherPref";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showToast } from "@/ui/Toast";

export type CallAvatar = ReturnType<typeof useCallAvatar>;

/** Whether the tutor is there as a figure: the learner may not want to, and the page may fail. */
export function useCallAvatar(personaKey: string, isActive: boolean) {
  const { t } = useMobileCoreI18n();
  const [isWanted, setWanted] = useAvatarTeacherPref();
  const [status, setStatus] = useState<AvatarViewStatus>("loading");
  const [hasFailed, setFailed] = useState(false);
  const [hasToldFailure, setToldFailure] = useState(false);
  const [reloads, setReloads] = useState(0);
  const activity = `${personaKey}:${isActive ? "active" : "idle"}`;
  const assetCall = useMemo(() => createAvatarAssetCall(activity), [activity]);
  const exists = personaHasAvatar(personaKey);
  const isEnabled = exists && isWanted && !hasFailed;

  return {
    exists,
    isEnabled,
    isVisible: isEnabled && status === "ready",
    reloads,
    assetCall,
    onStatus(next: AvatarViewStatus) {
      setStatus(next);
      if (next !== "failed") return;
      // No later status lifts this; toggle alone does.
      setFailed(true);
      if (!hasToldFailure) showToast(t("voice_immersive_avatar_failed"));
      setToldFailure(true);
    },
    toggle() {
      // After a failure the preference may still be on, so the press must then count as a retry
      // and not as switching off: the failure is cleared and reloads goes up by one.
      if (!hasFailed && isWanted) return setWanted(false);
      setFailed(false);
      setStatus("loading");
      setReloads((count) => count + 1);
      setWanted(true);
    },
  };
}
