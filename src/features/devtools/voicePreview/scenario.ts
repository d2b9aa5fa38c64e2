import type { Blackboard } from "@/features/talk/board/boardStore";
import type { CelebrationPreview } from "@/features/talk/call/celebration/createInCallCelebration";
import type { RealtimeSessionState } from "@/features/talk/call/session/callHandle";
import type { PracticeSessionState } from "@/features/talk/practiceSession/practiceHandle";
import type { PlanCardData, PlanChange } from "@/features/tutors/planTypes";

/** What happens so many milliseconds after the start. */
export interface VoicePreviewStep<State = object> {
  atMs: number;
  patch?: Partial<State>;
  pushBoard?: Blackboard;
  retractBoard?: true;
  /** with the plan as it is after the change */
  planChange?: { change: PlanChange; data?: PlanCardData };
}

export interface BoardSeed {
  /** oldest first */
  slides: Blackboard[];
  /** The last slide is up, unless this says otherwise. */
  currentVisible?: boolean;
}

interface Scenario<State> {
  /** such as "practice.errorMic" */
  id: string;
  title: string;
  description: string;
  /** where the session differs from an ordinary one */
  session?: Partial<State>;
  timeline?: VoicePreviewStep<State>[];
  board?: BoardSeed;
  plan?: PlanCardData;
}

export interface PracticePreviewState extends PracticeSessionState {
  /** A summary hangs below the round with this `roundSeq`. */
  summaryAfterRoundSeq?: number;
}

export interface PracticePreviewScenario extends Scenario<PracticePreviewState> {
  target: "practice";
}

export interface RealtimePreviewScenario extends Scenario<RealtimeSessionState> {
  target: "realtime";
  /** seconds */
  idleCountdownFrom?: number;
  celebration?: CelebrationPreview;
}

/** A state of the chat or of the call that can be looked at without a server. */
export type VoicePreviewScenario = PracticePreviewScenario | RealtimePreviewScenario;
