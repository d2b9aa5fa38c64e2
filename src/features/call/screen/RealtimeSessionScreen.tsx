/*
 * Opens a call once the tutor is known, and until then shows an empty background with a way back.
 * The session lives in an inner component, so its hooks first run when there is a tutor to call.
 */
import { type RouteProp, useNavigation, useRoute } from "@react-navigation/native";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useVoiceImmersiveColors } from "@/features/call/immersivePalette";
import { useRealtimeSession } from "@/features/call/session/useRealtimeSession";
import { useVoiceFlow } from "@/features/practice/useVoiceFlow";
import { useSelectedPersonaKey } from "@/features/tutors/queries";
import type { RootRoutes } from "@/routes";
import { CallBackButton } from "./CallHeader";
import { CallView } from "./CallView";

type CallParams = NonNullable<RootRoutes["VoiceRealtime"]>;

/** A call with a tutor, as on the phone. Who it is with is settled when it opens. */
export function RealtimeSessionScreen() {
  // The route may be opened without parameters.
  const { params = {} } = useRoute<RouteProp<RootRoutes, "VoiceRealtime">>();
  const navigation = useNavigation();
  const { background } = useVoiceImmersiveColors();
  const { personaKey } = useSelectedPersonaKey(params.personaKey);
  const [tutor, setTutor] = useState(personaKey);
  // The first key found is kept: if none comes first, then "a" and later "b", the call stays with
  // "a".
  if (!tutor && personaKey) setTutor(personaKey);

  return tutor ? (
    <Call personaKey={tutor} params={params} />
  ) : (
    <View style={[StyleSheet.absoluteFill, { backgroundColor: background }]}>
      <CallBackButton onPress={navigation.goBack} />
    </View>
  );
}

function Call({ personaKey, params }: { personaKey: string; params: CallParams }) {
  const { applyServerNudge } = useVoiceFlow(personaKey);
  // What the start command says comes before the route's own scene and intent. A scene from the
  // route is made a string, but a missing one stays missing instead of becoming "undefined".
  const session = useRealtimeSession(null, personaKey, {
    scene: params.startCommand?.scene ?? (params.scene && String(params.scene)),
    recentIntent: params.startCommand?.recentIntent ?? params.recentIntent,
    onServerNudge: applyServerNudge,
  });
  return <CallView session={session} personaKey={personaKey} params={params} />;
}
