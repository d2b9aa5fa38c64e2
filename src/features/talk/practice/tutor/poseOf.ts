import type { PracticeSessionHandle } from "@/features/talk/practiceSession/practiceHandle";
import type { TutorPoses } from "./tutorPoses";

type Moment = Pick<
  PracticeSessionHandle,
  | "isPracticeActive"
  | "isRecording"
  | "isTtsPlaying"
  | "isAwaitingAiResponse"
  | "isVoiceTurnProcessing"
  | "currentAiText"
>;

/** What the tutor looks like while the learner talks, waits, and hears the reply. */
export function poseOf(chat: Moment, hasAnsweredRight: boolean): keyof TutorPoses {
  if (chat.isPracticeActive || chat.isRecording) return "listening";
  if (chat.isTtsPlaying || chat.currentAiText) return "talking";
  if (chat.isAwaitingAiResponse || chat.isVoiceTurnProcessing) return "thinking";
  return hasAnsweredRight ? "happy" : "resting";
}
