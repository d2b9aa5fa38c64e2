import type { PracticeSessionState } from "@/features/talk/practiceSession/practiceHandle";

/** The tutor is answering, or is about to. An earlier round that plays again is no answer. */
export const isReplyInProgress = ({
  currentAiText,
  isTtsPlaying,
  playingRoundKey,
  isAwaitingAiResponse,
}: PracticeSessionState): boolean =>
  currentAiText !== "" || (isTtsPlaying && !playingRoundKey) || isAwaitingAiResponse;
