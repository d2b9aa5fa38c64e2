/*
 * Gathers the functions of device and app that a conversation needs into one object, and wraps the
 * voice client so that closing a connection triggers a refresh. The wrapper replaces connect and
 * disconnect, and passes the client's other members on.
 */
import { openVoiceRecorder } from "@/audio/recorder/useVoiceRecorder";
import { acquireAudio, isAudioOwner, releaseAudio } from "@/audio/session";
import { logVoiceDebug } from "@/audio/voiceLog";
import { useBlackboardStore } from "@/features/talk/board/boardStore";
import { createVoiceSession } from "@/features/tutors/api";
import { useLearningPlanStore } from "@/features/tutors/planStore";
import { refreshAfterConversation } from "@/features/tutors/refreshAfterConversation";
import { systemClock } from "@/platform/clock";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import {
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import { openRoundReplay } from "@/voice/replay/useVoiceTts";
import type { VoiceClient, VoiceSessionOptions } from "@/voice/session/types";
import { voiceSessionServices } from "@/voice/session/useVoiceSession";
import { createVoiceClient } from "@/voice/session/voiceClient";
import type { PracticeServices } from "./practiceServices";

/** Whatever shows conversations, or what they earn, learns of the end of each. */
function openConversation(options: VoiceSessionOptions): VoiceClient {
  const client = createVoiceClient(voiceSessionServices, options);
  // A disconnect with no connect before it, or a second one in a row, refreshes nothing.
  let isOpen = false;
  return {
    ...client,
    // Must come after the spread, or the client's own connect would win; the same goes for
    // disconnect.
    connect() {
      // Set before the call, so an attempt that fails still counts as open when it is
      // disconnected.
      isOpen = true;
      client.connect();
    },
    disconnect() {
      client.disconnect();
      if (isOpen) refreshAfterConversation();
      isOpen = false;
    },
  };
}

/** What a chat and a call with a tutor both need of the device and the app. */
export const conversationServices = {
  clock: systemClock,
  openConversation,
  openRecorder: openVoiceRecorder,
  openReplay: openRoundReplay,
  acquireAudio,
  releaseAudio,
  isAudioOwner,
  createVoiceToken: createVoiceSession,
  store: keyValueStore,
  plan: useLearningPlanStore.getState(),
  board: useBlackboardStore.getState(),
  log: logVoiceDebug,
  captureErrorContext: captureAutomaticErrorContext,
  reportError: reportAutomaticError,
} satisfies Partial<PracticeServices>;
