import { createStore } from "zustand/vanilla";
import type {
  AutomaticErrorContext,
  AutomaticErrorReport,
} from "@/services/diagnostics/automaticErrorReporting";
import { NEW_PRACTICE, type PracticeSessionState } from "./practiceHandle";
import type { PracticeServices } from "./practiceServices";
import { classifyVoiceError, toUserVoiceErrorOrEmpty } from "./voiceErrors";

export interface FailureReport
  extends Pick<
    AutomaticErrorReport,
    "errorCode" | "operation" | "error" | "expected" | "origin" | "context"
  > {
  /** from when the operation began */
  captured?: AutomaticErrorContext;
}

export type PracticeStore = ReturnType<typeof createPracticeStore>;

/** What the screen shows, failures included. */
export function createPracticeStore({ reportError }: Pick<PracticeServices, "reportError">) {
  const store = createStore<PracticeSessionState>(() => NEW_PRACTICE);

  /** Nobody hears of a change that is none. */
  function show(change: Partial<PracticeSessionState>) {
    const shown = store.getState();
    const fields = Object.keys(change) as (keyof PracticeSessionState)[];
    if (fields.some((field) => change[field] !== shown[field])) store.setState(change);
  }

  return {
    getState: store.getState,
    subscribe: store.subscribe,
    show,
    changeRounds(change: (rounds: PracticeSessionState["rounds"]) => PracticeSessionState["rounds"]) {
      show({ rounds: change(store.getState().rounds) });
    },
    /** Only what has finally failed is reported. */
    showVoiceError(error: unknown, report?: FailureReport) {
      const message = toUserVoiceErrorOrEmpty(error);
      show({ error: message, errorKind: message ? classifyVoiceError(error) : undefined });
      if (!report) return;
      const { captured, ...failure } = report;
      reportError({ ...captured, category: "voice", screen: "Voice", finalFailure: true, error, ...failure });
    },
  };
}

/** Anything can be thrown; what is no error gets a name. */
export const asError = (thrown: unknown, name: string): Error =>
  thrown instanceof Error ? thrown : new Error(name);
