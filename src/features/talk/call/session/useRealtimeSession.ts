import { useEffect, useState, useSyncExternalStore } from "react";
import { captureProductEvent } from "@/analytics/session";
import { useMicrophonePermission } from "@/audio/recorder/useMicrophonePermission";
import { conversationServices } from "@/features/talk/conversation/conversationServices";
import { useLearningPlanStore } from "@/features/tutors/planStore";
import { avatarFeedHub } from "@/features/tutors/tutorFace/avatarFeedHub";
import { nativePcmStreamPlayer } from "@/platform/sound/pcmAudio";
import { loadCachedUserSettings } from "@/services/userSettings";
import type { RealtimeSessionHandle } from "./callHandle";
import type { CallOptions, CallServices } from "./callServices";
import { captionLines } from "./captionLines";
import { createRealtimeCall } from "./realtimeCall";

const services: Omit<CallServices, "ensureMicrophone"> = {
  ...conversationServices,
  plan: useLearningPlanStore.getState(),
  opus: nativePcmStreamPlayer ?? {},
  loadSettings: loadCachedUserSettings,
  capture: captureProductEvent,
  publishAvatarFeed: (commands) => avatarFeedHub.publish(commands),
};

/** Calls with a tutor that last as long as their screen. The tutor stays the one with whom the screen opened. */
export function useRealtimeSession(
  _token: string | null,
  personaKey: string,
  options: Omit<CallOptions, "personaKey">,
): RealtimeSessionHandle {
  const { ensureGranted } = useMicrophonePermission();
  const current: CallOptions = { ...options, personaKey };
  const [call] = useState(() =>
    createRealtimeCall({ ...services, ensureMicrophone: ensureGranted }, current),
  );
  useEffect(() => call.setOptions(current));
  useEffect(call.open, [call]);

  const state = useSyncExternalStore(call.subscribe, call.getState);
  const { data: planBoard, planBoardOpen } = useLearningPlanStore();
  return { ...state, callDisplayLines: captionLines(state), planBoard, planBoardOpen, ...call.operations };
}
