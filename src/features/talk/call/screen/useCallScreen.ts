/*
 * Draws the beginning, the visible state and the end of a call together for its view. useCallEnd
 * comes first, because its isOver is what keeps a waiting invitation from calling after the
 * learner has gone. From the session and the entry it derives whether the call is connecting, and
 * from that the visual state, how long the device stays awake, and whether a newly arrived
 * invitation may replace this screen.
 */
import { StackActions, useNavigation } from "@react-navigation/native";
import { useEffect, useEffectEvent, useState } from "react";
import { resolveRealtimeVoiceVisualState } from "@/features/talk/call/immersivePalette";
import type { RealtimeSessionHandle } from "@/features/talk/call/session/callHandle";
import { useVoiceInputVolumeAbove } from "@/features/talk/call/useVoiceInputVolumeAbove";
import { avatarFeedHub } from "@/features/tutors/tutorFace/avatarFeedHub";
import { keepAwake } from "@/platform/keepAwake";
import type { RootRoutes } from "@/routes";
import { isThinkingStage } from "@/voice/stages";
import { useCallEnd } from "./useCallEnd";
import { useCallEntry } from "./useCallEntry";
import { useCountdownTaps } from "./useCountdownTaps";

/**
 * Serves twice: the hook compares the microphone with it, and the visual state gets it as
 * threshold for a volume of just 1 or 0, so both agree on what counts as heard.
 */
const HEARING_LEVEL = 0.08;

type CallParams = NonNullable<RootRoutes["VoiceRealtime"]>;

/** What a call looks like from outside: how it begins, what state it shows, and how it ends. */
export function useCallScreen(session: RealtimeSessionHandle, params: CallParams) {
  const { end, isOver, ...leaving } = useCallEnd(session);
  const entry = useCallEntry(session, params, isOver);
  const isHeard = useVoiceInputVolumeAbove(HEARING_LEVEL);
  const { inCall, callConnected, stage, errorKind } = session;
  // Accepting an invitation counts too, though the session itself has not begun; so does a call
  // that is in progress but not yet connected.
  const isConnecting =
    session.isConnecting ||
    stage.trim().toUpperCase() === "CONNECTING" ||
    (inCall && !callConnected) ||
    entry.isAccepting;
  // A goodbye ends this at once, even if the session still reports a call.
  const isAwake = end === "none" && (isConnecting || inCall);

  useEffect(() => {
    avatarFeedHub.setEnabled(true);
    return () => avatarFeedHub.setEnabled(false);
  }, []);
  // What keepAwake returns serves as the cleanup, so it runs when the call stops or the screen
  // unmounts.
  useEffect(() => (isAwake ? keepAwake() : undefined), [isAwake]);
  useNextInvite(params, isAwake);
  useCountdownTaps(session.idleCountdownSeconds);

  return {
    ...leaving,
    end,
    isConnecting,
    visualState: resolveRealtimeVoiceVisualState({
      isConnecting,
      isTtsPlaying: session.isTtsPlaying,
      isUserStreaming: session.isUserStreaming,
      isProcessing: session.currentAiText !== "" || isThinkingStage(stage),
      micVolume: isHeard ? 1 : 0,
      hearingMicThreshold: HEARING_LEVEL,
      hasTranscript: session.transcript !== "",
      hasUserText: session.currentUserText !== "",
      inCall,
      isRecording: session.isRecording,
    }),
    inviteError: entry.inviteError,
    retryInvite: entry.retryInvite,
    // Nobody can see the button behind the goodbye.
    canRetryInvite: Boolean(params.inviteId) && !inCall && end === "none" && errorKind !== "session_replaced",
  };
}

/** A call that has failed or says goodbye is still there when the tutor rings: hers gets a screen of its own. */
function useNextInvite(params: CallParams, isCalling: boolean) {
  const navigation = useNavigation();
  const { inviteId } = params;
  // State keeps its first value, so this remains the invitation the screen opened with while
  // params move on to a newer one.
  const [ownInvite] = useState(inviteId);
  // An effect event sees the latest params and isCalling without making the effect depend on them:
  // the check is made when the invitation changes, not whenever the call's state does.
  const takeCall = useEffectEvent(() => {
    if (!isCalling) navigation.dispatch(StackActions.replace("VoiceRealtime", params));
  });
  useEffect(() => {
    if (inviteId && inviteId !== ownInvite) takeCall();
  }, [inviteId, ownInvite]);
}
