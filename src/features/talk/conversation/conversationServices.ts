/*
 * Gathers what a conversation reaches outside itself into one object of functions and stores, so
 * that the code that runs chats and calls can be handed it as an argument. The entries are the
 * app's own functions passed through, except for the voice client: it is wrapped, so that
 * disconnecting a conversation that was connected starts a refresh. The microphone question is
 * left out of the shared object, and whoever needs the full set has to add it.
 */
import type { AudioAccess } from "@/audio/audioLease";
import type { createVoiceRecorder } from "@/audio/recorder/recorder";
import type { RecorderState, VoiceRecorderOptions } from "@/audio/recorder/recorderOptions";
import { openVoiceRecorder } from "@/audio/recorder/useVoiceRecorder";
import { acquireAudio, releaseAudio } from "@/audio/session";
import { logVoiceDebug } from "@/audio/voiceLog";
import { useBlackboardStore } from "@/features/talk/board/boardStore";
import { createVoiceSession } from "@/features/tutors/api";
import { useLearningPlanStore } from "@/features/tutors/planStore";
import type { PlanCardPayload } from "@/features/tutors/planTypes";
import { type Clock, systemClock } from "@/platform/clock";
import { type KeyValueStore, keyValueStore } from "@/platform/storage/keyValueStore";
import {
  type AutomaticErrorContext,
  type AutomaticErrorReport,
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import type { MessageData } from "@/voice/protocol";
import type { ReplayOptions } from "@/voice/replay/replayServices";
import type { createRoundReplay } from "@/voice/replay/roundReplay";
import { openRoundReplay } from "@/voice/replay/useVoiceTts";
import type { VoiceClient, VoiceSessionOptions } from "@/voice/session/types";
import { voiceSessionServices } from "@/voice/session/useVoiceSession";
import { createVoiceClient } from "@/voice/session/voiceClient";
import { refreshAfterConversation } from "./refreshAfterConversation";

type Recorder = ReturnType<typeof createVoiceRecorder>;
type RoundReplay = ReturnType<typeof createRoundReplay>;

/** What a chat and a call with a tutor both touch outside themselves. */
export interface ConversationServices extends AudioAccess {
  clock: Clock;
  openConversation(options: VoiceSessionOptions): VoiceClient;
  openRecorder(
    options: VoiceRecorderOptions,
    tell: (state: RecorderState) => void,
  ): Pick<Recorder, "start" | "stop" | "setOnPcmChunk">;
  openReplay(
    options: () => ReplayOptions,
    showPlaying: (isPlaying: boolean) => void,
  ): Pick<
    RoundReplay,
    "mount" | "playFrames" | "playUrl" | "playChunk" | "markStreamEnded" | "stop" | "getPlayedMs"
  >;
  /** Asks the learner when the system still lets it. */
  ensureMicrophone(): Promise<boolean>;
  createVoiceToken: typeof createVoiceSession;
  store: Pick<KeyValueStore, "getItem" | "setItem">;
  plan: { applyLiveCard(card: PlanCardPayload, options: { autoOpen: boolean }): void; clear(): void };
  board: { applyBoardUpdate(payload: MessageData): void; clear(): void };
  log(event: string, data?: Record<string, unknown>): void;
  captureErrorContext(): AutomaticErrorContext;
  reportError(report: AutomaticErrorReport): void;
}

/** Whatever shows conversations, or what they earn, learns of the end of each. */
function openConversation(options: VoiceSessionOptions): VoiceClient {
  const client = createVoiceClient(voiceSessionServices, options);
  // Tells a conversation that was connected from one that was not: a second disconnect, or one
  // before any connect, starts no refresh.
  let isOpen = false;
  // The spread copies the client's members, then the two below replace its own. A disconnect that
  // the client calls on itself does not pass through here.
  return {
    ...client,
    connect() {
      // Set before the client connects, so that a disconnect while it is still connecting
      // refreshes too.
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

/**
 * The state of both stores is read once, when this module loads. That is enough for the actions
 * the interface names, as long as a store does not replace them; data read through `plan` or
 * `board` would be out of date after the first change.
 */
export const conversationServices: Omit<ConversationServices, "ensureMicrophone"> = {
  clock: systemClock,
  openConversation,
  openRecorder: openVoiceRecorder,
  openReplay: openRoundReplay,
  acquireAudio,
  releaseAudio,
  createVoiceToken: createVoiceSession,
  store: keyValueStore,
  plan: useLearningPlanStore.getState(),
  board: useBlackboardStore.getState(),
  log: logVoiceDebug,
  captureErrorContext: captureAutomaticErrorContext,
  reportError: reportAutomaticError,
};
