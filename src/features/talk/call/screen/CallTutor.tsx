import { type RouteProp, useNavigation, useRoute } from "@react-navigation/native";
import { type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useVoiceImmersiveColors } from "@/features/talk/call/immersivePalette";
import { useSelectedPersonaKey } from "@/features/tutors/queries";
import type { RootRoutes } from "@/routes";
import { CallBackButton } from "./CallHeader";

export interface CallOpening {
  personaKey: string;
  params: NonNullable<RootRoutes["VoiceRealtime"]>;
}

/** Who a call is with is settled when it opens. */
export function CallTutor({ children }: { children: (opening: CallOpening) => ReactNode }) {
  const { params = {} } = useRoute<RouteProp<RootRoutes, "VoiceRealtime">>();
  const navigation = useNavigation();
  const { background } = useVoiceImmersiveColors();
  const { personaKey } = useSelectedPersonaKey(params.personaKey);
  const [tutor, setTutor] = useState(personaKey);
  if (!tutor && personaKey) setTutor(personaKey);

  return tutor ? (
    children({ personaKey: tutor, params })
  ) : (
    <View style={[StyleSheet.absoluteFill, { backgroundColor: background }]}>
      <CallBackButton onPress={navigation.goBack} />
    </View>
  );
}
