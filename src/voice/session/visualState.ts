export type RealtimeVoiceVisualState =
  "connecting" | "speaking" | "hearing" | "thinking" | "waiting" | "idle";

interface VisualStateInput {
  isConnecting: boolean;
  isTtsPlaying: boolean;
  isUserStreaming: boolean;
  isProcessing: boolean;
  micVolume: number;
  hearingMicThreshold: number;
  hasTranscript: boolean;
  hasUserText: boolean;
  inCall: boolean;
  isRecording: boolean;
}

/** What a call shows of itself: of all that goes on, the first of these. */
export function resolveRealtimeVoiceVisualState(input: VisualStateInput): RealtimeVoiceVisualState {
  if (input.isConnecting) return "connecting";
  if (input.isTtsPlaying) return "speaking";
  if (input.isUserStreaming) return "hearing";
  if (input.isProcessing) return "thinking";
  if (input.micVolume > input.hearingMicThreshold) return "hearing";
  if (input.hasTranscript || input.hasUserText) return "hearing";
  return input.inCall && input.isRecording ? "waiting" : "idle";
}

/** Speech that was recognised shows that the learner is there. */
export function resolveRealtimeIdleActivity(
  transcript: string,
  pendingTranscript: string,
  userText: string,
): { userStreaming: boolean; shouldResetIdleTimer: boolean } {
  const userStreaming = Boolean(transcript.trim() || pendingTranscript.trim());
  return { userStreaming, shouldResetIdleTimer: userStreaming || Boolean(userText.trim()) };
}
