/*
 * Shows the practice chat for one preview scenario, with a session from the preview hook in place
 * of a live one.
 */
import { type RouteProp, useRoute } from "@react-navigation/native";
import { PracticeChat } from "@/features/talk/practice/PracticeChat";
import { useSelectedPersonaKey } from "@/features/tutors/queries";
import type { RootRoutes } from "@/routes";
import { PreviewFrame } from "./PreviewFrame";
import { usePracticeSessionPreview } from "./usePracticeSessionPreview";

export function PracticePreviewScreen() {
  return <PreviewFrame target="practice">{(id) => <PreviewedChat scenarioId={id} />}</PreviewFrame>;
}

/**
 * A component of its own because it uses hooks: it mounts, and they first run, only when the frame
 * calls its children, after the stores are seeded.
 */
function PreviewedChat({ scenarioId }: { scenarioId: string }) {
  const { params } = useRoute<RouteProp<RootRoutes, "VoicePractice">>();
  const { personaKey } = useSelectedPersonaKey(params?.personaKey);
  const session = usePracticeSessionPreview(null, personaKey, { previewScenarioId: scenarioId });
  return <PracticeChat session={session} personaKey={personaKey} />;
}
