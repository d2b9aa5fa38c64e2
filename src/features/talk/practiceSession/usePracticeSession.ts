/*
 * Ties a practice session to a React screen: it builds the session once from the app's services,
 * hands it the current options after each render, and returns its state and operations as one
 * handle. The session keeps its own state outside React, and useSyncExternalStore brings changes
 * back into the render. Losing screen focus ends the chat, while the app leaving the foreground
 * only pauses it. A second hook keeps the learning plan current for the same tutor.
 */
import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useEffect, useState, useSyncExternalStore } from "react";
import { captureProductEvent } from "@/analytics/session";
import { useMicrophonePermission } from "@/audio/recorder/useMicrophonePermission";
import { isAudioOwner } from "@/audio/session";
import { openSttSocket } from "@/audio/stt/useSttSocket";
import { logVoiceDebug } from "@/audio/voiceLog";
import { API_DIRECT_BASE } from "@/data/http";
import { useUserStore } from "@/data/userStore";
import { conversationServices } from "@/features/talk/conversation/conversationServices";
import { fetchSummaryList, fetchVoiceHistory } from "@/features/tutors/api";
import { currentAppState, onAppStateChange } from "@/platform/appState";
import { whenIdle } from "@/platform/whenIdle";
import { errorText } from "@/services/errorText";
import { buildVoiceHeaders } from "@/voice/transports/voiceHeaders";
import type { PracticeSessionHandle } from "./practiceHandle";
import type { PracticeOptions, PracticeServices } from "./practiceServices";
import { createPracticeSession } from "./practiceSession";
import { useVoiceEventStream } from "./useVoiceEventStream";

const services: Omit<PracticeServices, "ensureMicrophone" | "refreshMicrophone"> = {
  ...conversationServices,
  isAudioOwner,
  monotonicNow: () => performance.now(),
  sseBaseUrl: `${API_DIRECT_BASE}/front/voice/sse`,
  openRecognition: openSttSocket,
  buildVoiceHeaders,
  fetchHistory: fetchVoiceHistory,
  fetchSummaries: fetchSummaryList,
  whenIdle,
  countLearning: () =>
    captureProductEvent({ name: "learning_action_completed", properties: { action: "voice_session" } }),
};

/** A chat with a tutor that lasts as long as its screen, and pauses while another one is in front. */
export function usePracticeSession(
  sessionToken: string | null,
  personaKey: string,
  options: Omit<PracticeOptions, "sessionToken" | "personaKey" | "ownerId">,
): PracticeSessionHandle {
  const ownerId = useUserStore(({ uid }) => uid);
  const { ensureGranted, refresh } = useMicrophonePermission();
  const current: PracticeOptions = { ...options, sessionToken, personaKey, ownerId };
  // The initialiser runs for the first render alone, so the session, and the two microphone
  // functions given to it, stay the same for the life of the component.
  const [practice] = useState(() =>
    createPracticeSession(
      { ...services, ensureMicrophone: ensureGranted, refreshMicrophone: refresh },
      current,
    ),
  );
  // Without a dependency list this runs after every render. It stands before the effect that opens
  // the session, because effects run in order and the options must be in place first.
  useEffect(() => practice.setOptions(current));
  useEffect(practice.open, [practice]);
  useVoiceEventStream({ learningSpaceId: options.learningSpaceId ?? 0, personaKey });

  useFocusEffect(
    useCallback(() => {
      const orTell = (error: unknown) =>
        logVoiceDebug("practice_audio_focus_cleanup_failed", { message: errorText(error) });
      let state = currentAppState();
      const stop = onAppStateChange((next) => {
        // Only the step out of active pauses. Going from active to inactive to background calls
        // pause once, since the second step starts from inactive.
        if (state === "active" && next !== "active") practice.pause().catch(orTell);
        state = next;
      });
      return () => {
        stop();
        practice.operations.endSession().catch(orTell);
      };
    }, [practice]),
  );

  const state = useSyncExternalStore(practice.subscribe, practice.getState);
  return { ...state, ...practice.operations };
}
