import { useNavigation } from "@react-navigation/native";
import { useEffect, useRef, useState } from "react";
import type { RealtimeSessionHandle } from "@/features/talk/call/session/callHandle";

const GOODBYE_MS = 2600;

/** Who or what has ended the call. "idle" stands for all that is nobody's wish. */
export type CallEnd = "none" | "manual" | "audio" | "idle" | "tutor";

type EndedSession = Pick<
  RealtimeSessionHandle,
  "inCall" | "isConnecting" | "callConnected" | "lastEndReason" | "errorKind" | "endCall"
>;

function endOf({ lastEndReason, errorKind }: EndedSession): CallEnd {
  if (errorKind === "audio_failed" || errorKind === "playback_failed") return "audio";
  if (lastEndReason === "user_hangup") return "manual";
  return lastEndReason === "tutor_hangup" ? "tutor" : "idle";
}

/** A call that was connected and is over says goodbye for a moment; then its screen closes. */
export function useCallEnd(session: EndedSession) {
  const navigation = useNavigation();
  const [wasConnected, setWasConnected] = useState(false);
  const [hasHungUp, setHasHungUp] = useState(false);
  const [isLeaving, setIsLeaving] = useState(false);
  const hasLeft = useRef(false);
  const isOver = useRef(false);
  if (session.callConnected && !wasConnected) setWasConnected(true);

  let end: CallEnd = "none";
  if (hasHungUp) end = "manual";
  else if (wasConnected && !session.inCall && !session.isConnecting && !isLeaving) end = endOf(session);

  function leave() {
    if (hasLeft.current) return;
    hasLeft.current = true;
    isOver.current = true;
    setIsLeaving(true);
    navigation.goBack();
  }

  useEffect(() => {
    if (end === "none") return;
    const timer = setTimeout(leave, GOODBYE_MS);
    return () => clearTimeout(timer);
  }, [end === "none"]);

  return {
    end,
    wasConnected,
    /** Whether the learner has hung up or left: what still waits must not call any more. */
    isOver: () => isOver.current,
    leave,
    hangUp() {
      if (end !== "none") return;
      isOver.current = true;
      setHasHungUp(true);
      session.endCall("user_hangup").catch(() => {});
    },
    goBack() {
      if (end !== "none" || hasLeft.current) return;
      session.endCall("back_to_chat").catch(() => {});
      leave();
    },
  };
}
