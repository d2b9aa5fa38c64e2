import { createShownState } from "@/data/shownState";
import { shownVoiceError } from "@/features/talk/conversation/voiceErrors";
import type {
  AutomaticErrorContext,
  AutomaticErrorReport,
} from "@/services/diagnostics/automaticErrorReporting";
import { NEW_PRACTICE, type PracticeSessionState } from "./practiceHandle";
import type { PracticeServices } from "./practiceServices";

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
  const store = createShownState<PracticeSessionState>(NEW_PRACTICE);
  return {
    ...store,
    changeRounds(change: (rounds: PracticeSessionState["rounds"]) => PracticeSessionState["rounds"]) {
      store.show({ rounds: change(store.getState().rounds) });
    },
    /** Only what has finally failed is reported. */
    showVoiceError(error: unknown, report?: FailureReport) {
      store.show(shownVoiceError(error));
      if (!report) return;
      const { captured, ...failure } = report;
      reportError({ ...captured, category: "voice", screen: "Voice", finalFailure: true, error, ...failure });
    },
  };
}
