/*
 * Reads the scenario's id from the route, seeds the stores with its board and plan, and only then
 * renders the preview screen. The badge is drawn over it from the start, even while the seed is
 * pending.
 */
import { type RouteProp, useNavigation, useRoute } from "@react-navigation/native";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import type { RootRoutes } from "@/routes";
import type { VoicePreviewScenario } from "./scenario";
import { findVoicePreviewScenario, VOICE_PREVIEW_PARAM } from "./scenarios";
import { usePreviewStoreSeed } from "./storeSeed";
import { VoicePreviewBadge } from "./VoicePreviewBadge";

interface PreviewFrameProps {
  target: VoicePreviewScenario["target"];
  /**
   * A function and not an element, so the frame decides when the content is created and which id
   * it gets.
   */
  children: (scenarioId: string) => ReactNode;
}

/** Opens the screen within once the scenario's board and plan are in place. Each scenario has a life of its own. */
export function PreviewFrame(props: PreviewFrameProps) {
  const { params } = useRoute<RouteProp<RootRoutes, "VoicePractice">>();
  const id = params?.[VOICE_PREVIEW_PARAM] ?? "";
  // The key remounts everything below when the id changes, so no state of one scenario leaks into
  // the next.
  return <Framed key={id} id={id} {...props} />;
}

function Framed({ id, target, children }: PreviewFrameProps & { id: string }) {
  const navigation = useNavigation();
  const scenario = findVoicePreviewScenario(id);
  // A scenario meant for the other target counts as unknown here: neither its board nor its plan
  // is seeded.
  const { board, plan } = scenario?.target === target ? scenario : {};
  const isSeeded = usePreviewStoreSeed(id, board, plan);
  return (
    <View style={styles.frame}>
      {isSeeded ? children(id) : null}
      <VoicePreviewBadge scenarioId={id} navigation={navigation} />
    </View>
  );
}

const styles = StyleSheet.create({ frame: { flex: 1 } });
