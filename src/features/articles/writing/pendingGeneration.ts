import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { onSignOutCleanUp } from "@/data/signOut";

/** What is being written now: an article on anything, or one around chosen words. */
export type PendingGeneration = "ai" | "words" | null;

const store = createStore<{ pending: PendingGeneration }>(() => ({ pending: null }));

/** One article at a time is written in the whole app. */
export const setAIGeneratePending = (pending: PendingGeneration): void => store.setState({ pending });

onSignOutCleanUp(() => setAIGeneratePending(null));

export const useAIGeneratePending = (): PendingGeneration => useStore(store, ({ pending }) => pending);
