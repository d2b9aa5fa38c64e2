/*
 * Joins the route, the chosen tutor and the session, and hands the result to PracticeChat, which
 * draws everything. The persona key is settled first, because both the voice flow and the session
 * depend on it. Nudges from the server reach the voice flow through the session's callback.
 */
import { type RouteProp, useRoute } from "@react-navigation/native";
import { useAuthStore } from "@/data/authStore";
import { useLearningSpaceId } from "@/data/learningSpaceId";
import { useVoiceFlow } from "@/features/talk/conversation/useVoiceFlow";
import { usePracticeSession } from "@/features/talk/practiceSession/usePracticeSession";
import { useSelectedPersonaKey } from "@/features/tutors/queries";
import type { RootRoutes } from "@/routes";
import { PracticeChat } from "./PracticeChat";

/** A chat with a tutor in turns: hold the button and talk, or type. */
export function PracticeSessionScreen() {
  // The route can be opened without params, and the default keeps the reads below from failing.
  const { params = {} } = useRoute<RouteProp<RootRoutes, "VoicePractice">>();
  const { personaKey } = useSelectedPersonaKey(params.personaKey);
  const { applyServerNudge } = useVoiceFlow(personaKey);
  // Scene and recent intent of a start command win over those of the route. A scene from the route
  // is turned into a string first.
  const session = usePracticeSession(
    useAuthStore(({ token }) => token),
    personaKey,
    {
      startCommand: params.startCommand,
      scene: params.startCommand?.scene ?? (params.scene && String(params.scene)),
      recentIntent: params.startCommand?.recentIntent ?? params.recentIntent,
      learningSpaceId: useLearningSpaceId(),
      onServerNudge: applyServerNudge,
    },
  );
  return <PracticeChat session={session} personaKey={personaKey} />;
}
