import { create } from "zustand";
import { sessionMark, untilSessionRestored } from "@/data/http";
import { onSignOutCleanUp } from "@/data/signOut";
import { keyValueStore } from "@/platform/storage/keyValueStore";

interface RestoreOffer {
  isOpen: boolean;
  scheduledDeletionAt: string;
}

const STORAGE_KEY = "corvane-restore-offer";

/** Outlives the sign-in screen, and the run of the app: the offer stands until the learner has answered. */
export const useRestoreOffer = create<RestoreOffer>()(() => ({ isOpen: false, scheduledDeletionAt: "" }));

const open = (scheduledDeletionAt: string) => useRestoreOffer.setState({ isOpen: true, scheduledDeletionAt });

/** Asks whoever signed in whether to keep an account that is on its way to deletion. */
export function offerRestore(scheduledDeletionAt: string | undefined): void {
  if (!scheduledDeletionAt) return;
  open(scheduledDeletionAt);
  void keyValueStore.setItem(STORAGE_KEY, `${sessionMark()} ${scheduledDeletionAt}`).catch(() => {});
}

/**
 * Repeats an offer that an earlier run of the app left without an answer. Two pages of a browser may have two accounts,
 * and one store.
 */
export async function repeatRestoreOffer(): Promise<void> {
  const kept = await keyValueStore.getItem(STORAGE_KEY).catch(() => null);
  await untilSessionRestored();
  const owner = `${sessionMark()} `;
  if (kept?.startsWith(owner)) open(kept.slice(owner.length));
}

export function closeRestoreOffer(): void {
  useRestoreOffer.setState({ isOpen: false });
  void keyValueStore.removeItem(STORAGE_KEY).catch(() => {});
}

onSignOutCleanUp(closeRestoreOffer);
