/*
 * Shows the call view for one preview scenario. The frame seeds the stores, CallTutor supplies the
 * opening with its persona, and the preview hook supplies the session.
 */
import type { CelebrationPreview } from "@/features/talk/call/celebration/createInCallCelebration";
import { type CallOpening, CallTutor } from "@/features/talk/call/screen/CallTutor";
import { CallView } from "@/features/talk/call/screen/CallView";
import { PreviewFrame } from "./PreviewFrame";
import { findVoicePreviewScenario } from "./scenarios";
import { useRealtimeSessionPreview } from "./useRealtimeSessionPreview";

/**
 * Kept outside the component so that each render passes the same object.
 */
const ORDINARY: CelebrationPreview = {};

export function RealtimePreviewScreen() {
  return (
    <PreviewFrame target="realtime">
      {(id) => <CallTutor>{(opening) => <PreviewedCall {...opening} scenarioId={id} />}</CallTutor>}
    </PreviewFrame>
  );
}

function PreviewedCall({ scenarioId, ...opening }: CallOpening & { scenarioId: string }) {
  const session = useRealtimeSessionPreview(null, opening.personaKey, { previewScenarioId: scenarioId });
  const scenario = findVoicePreviewScenario(scenarioId);
  // An unknown scenario, one for the other target and one without a celebration of its own all
  // fall back to the ordinary one.
  const celebration = (scenario?.target === "realtime" && scenario.celebration) || ORDINARY;
  return <CallView {...opening} session={session} celebration={celebration} />;
}
