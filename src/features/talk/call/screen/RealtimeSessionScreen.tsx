/*
 * Joins the parts of a call screen: CallTutor hands over an opening, its persona and params feed
 * the voice session, and CallView draws what that session holds.
 */
import { useRealtimeSession } from "@/features/talk/call/session/useRealtimeSession";
import { useVoiceFlow } from "@/features/talk/conversation/useVoiceFlow";
import { type CallOpening, CallTutor } from "./CallTutor";
import { CallView } from "./CallView";

/** A call with a tutor, as on the phone. */
export function RealtimeSessionScreen() {
  return <CallTutor>{(opening) => <Call {...opening} />}</CallTutor>;
}

function Call({ personaKey, params }: CallOpening) {
  const { applyServerNudge } = useVoiceFlow(personaKey);
  // Scene and recent intent come from the start command first; `??` passes over null and undefined
  // alone, so an empty scene there still beats the route's own.
  const session = useRealtimeSession(null, personaKey, {
    scene: params.startCommand?.scene ?? (params.scene && String(params.scene)),
    recentIntent: params.startCommand?.recentIntent ?? params.recentIntent,
    onServerNudge: applyServerNudge,
  });
  return <CallView session={session} personaKey={personaKey} params={params} />;
}
