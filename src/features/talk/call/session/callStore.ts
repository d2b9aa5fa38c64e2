import { createStore } from "zustand/vanilla";
import { classifyVoiceError, toUserVoiceErrorOrEmpty } from "@/features/talk/practiceSession/voiceErrors";
import { NEW_CALL, type RealtimeSessionState } from "./callHandle";

export type CallStore = ReturnType<typeof createCallStore>;

/** What the screen shows. */
export function createCallStore() {
  const store = createStore<RealtimeSessionState>(() => NEW_CALL);

  /** Nobody hears of a change that is none. */
  function show(change: Partial<RealtimeSessionState>) {
    const shown = store.getState();
    const fields = Object.keys(change) as (keyof RealtimeSessionState)[];
    if (fields.some((field) => change[field] !== shown[field])) store.setState(change);
  }

  return {
    getState: store.getState,
    subscribe: store.subscribe,
    show,
    showVoiceError(error: unknown) {
      const text = toUserVoiceErrorOrEmpty(error);
      show({ error: text, errorKind: text ? classifyVoiceError(error) : undefined });
    },
    clearError: () => show({ error: "", errorKind: undefined }),
  };
}
