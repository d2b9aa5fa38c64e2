import { create } from "zustand";
import { onSignOutCleanUp } from "@/data/signOut";

interface RestoreOffer {
  isOpen: boolean;
  scheduledDeletionAt: string;
}

/** Outlives the sign-in screen: the offer is shown over whatever follows it. */
export const useRestoreOffer = create<RestoreOffer>()(() => ({ isOpen: false, scheduledDeletionAt: "" }));

/** Asks whoever signed in whether to keep an account that is on its way to deletion. */
export function offerRestore(scheduledDeletionAt: string | undefined): void {
  if (scheduledDeletionAt) useRestoreOffer.setState({ isOpen: true, scheduledDeletionAt });
}

export const closeRestoreOffer = () => useRestoreOffer.setState({ isOpen: false });

onSignOutCleanUp(closeRestoreOffer);
