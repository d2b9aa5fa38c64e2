import { useEffect, useEffectEvent, useRef } from "react";
import type { PracticeSessionHandle } from "@/features/talk/practiceSession/practiceHandle";
import { haptic } from "@/theme/haptics";
import { isReplyInProgress } from "./replyInProgress";

/** By then browsers have sent the click that follows a touch, which would close what has just opened under it. */
const TOUCH_OVER_MS = 100;

/** What pressing the talk button and letting it go do. */
export function usePressToTalk(session: PracticeSessionHandle, onBlocked: (() => void) | undefined) {
  const { isRecording, isPracticeActive, isPracticeConnecting, isVoiceTurnProcessing } = session;
  const isTalking = isRecording || isPracticeActive;
  /** The finger was gone before the recording had begun. */
  const isReleasePending = useRef(false);
  /** Who is refused only now, at the question for the microphone, is told by the answer to that. */
  const wasBlocked = useRef(false);

  const stop = useEffectEvent(() => void session.stopPractice());
  useEffect(() => {
    if (!isTalking || !isReleasePending.current) return;
    isReleasePending.current = false;
    stop();
  }, [isTalking]);

  return {
    onMicPressIn() {
      if (isPracticeConnecting || isVoiceTurnProcessing) return;
      wasBlocked.current = onBlocked !== undefined;
      if (onBlocked) return;
      haptic("control");
      isReleasePending.current = false;
      if (isTalking) return;
      if (isReplyInProgress(session)) session.interruptResponse({ preserveLiveSlot: true });
      void session.startPractice();
    },
    onMicPressOut() {
      if (isVoiceTurnProcessing) return;
      if (onBlocked && wasBlocked.current) setTimeout(onBlocked, TOUCH_OVER_MS);
      else if (isTalking) void session.stopPractice();
      else isReleasePending.current = true;
    },
  };
}
