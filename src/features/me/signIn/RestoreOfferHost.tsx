/*
 * Connects the shared restore offer to its dialog: the offer says whether and for which date to
 * show it, and the answers go to `cancelScheduledDeletion` and `closeRestoreOffer`.
 */
import { useEffect } from "react";
import { useAuthStore } from "@/data/authStore";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { latePart } from "@/ui/latePart";
import { closeRestoreOffer, repeatRestoreOffer, useRestoreOffer } from "./restoreOffer";
import { cancelScheduledDeletion } from "./signInApi";

/**
 * The dialog's module is loaded through a dynamic import, and its named export is picked out for
 * `latePart`.
 */
const RestoreAccountDialog = latePart(
  async () => (await import("./RestoreAccountDialog")).RestoreAccountDialog,
);

/** Stands above all screens, since the one that made the offer goes away as the session starts. */
export function RestoreOfferHost() {
  const { locale } = useMobileCoreI18n();
  const { isOpen, scheduledDeletionAt } = useRestoreOffer();
  const isLoggedIn = useAuthStore((state) => state.isLoggedIn);
  // Runs once per mounting. `void` drops the result, since React would take a returned value for a
  // cleanup function.
  useEffect(() => void repeatRestoreOffer(), []);
  // Being logged out hides the offer even if it is still open. `isOpen` is not tested here but
  // passed as `visible`, so closing leaves the dialog mounted.
  if (!scheduledDeletionAt || !isLoggedIn) return null;
  return (
    <RestoreAccountDialog
      visible={isOpen}
      scheduledDeletionAt={scheduledDeletionAt}
      locale={locale}
      onRestore={cancelScheduledDeletion}
      onClose={closeRestoreOffer}
    />
  );
}
