import { createShownState } from "@/data/shownState";
import { shownVoiceError } from "@/features/talk/conversation/voiceErrors";
import { NEW_CALL, type RealtimeSessionState } from "./callHandle";

export type CallStore = ReturnType<typeof createCallStore>;

/** What the screen shows. */
export function createCallStore() {
  const store = createShownState<RealtimeSessionState>(NEW_CALL);
  return {
    ...store,
    showVoiceError: (error: unknown) => store.show(shownVoiceError(error)),
    clearError: () => store.show({ error: "", errorKind: undefined }),
  };
}
