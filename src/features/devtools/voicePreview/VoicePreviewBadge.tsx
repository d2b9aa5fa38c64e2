/*
 * Connects the scenario badge to navigation: it looks up title and position by id and turns steps,
 * replay and exit into navigation actions.
 */
import { type NavigationProp, StackActions } from "@react-navigation/native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { ScenarioBadge } from "@/features/devtools/menu/ScenarioBadge";
import type { RootRoutes } from "@/routes";
import type { VoicePreviewScenario } from "./scenario";
import {
  findVoicePreviewScenario,
  siblingVoicePreviewScenario,
  VOICE_PREVIEW_PARAM,
  VOICE_PREVIEW_ROUTES,
  voicePreviewPosition,
} from "./scenarios";

interface VoicePreviewBadgeProps {
  scenarioId: string;
  /** of the screen that shows the scenario */
  navigation: Pick<NavigationProp<RootRoutes>, "dispatch" | "goBack">;
}

/** Says over a previewed screen what it shows, and steps through the scenarios. */
export function VoicePreviewBadge({ scenarioId, navigation }: VoicePreviewBadgeProps) {
  const { top } = useSafeAreaInsets();
  const scenario = findVoicePreviewScenario(scenarioId);

  // Nothing happens without a scenario to go to, for instance on a replay when the id is unknown.
  function open(next: VoicePreviewScenario | undefined) {
    if (!next) return;
    // The route follows the target of the scenario being opened, not that of the screen now shown.
    const { [next.target]: route } = VOICE_PREVIEW_ROUTES;
    // Replacing keeps the stack at the same depth, so the exit leaves the preview at once instead
    // of passing through the scenarios seen before. A replay replaces the screen with a new one
    // for the same id.
    navigation.dispatch(StackActions.replace(route, { [VOICE_PREVIEW_PARAM]: next.id }));
  }

  return (
    <ScenarioBadge
      title={scenario?.title ?? scenarioId}
      position={voicePreviewPosition(scenarioId)}
      place={{ top: top + 6 }}
      maxWidth="86%"
      onStep={(step) => open(siblingVoicePreviewScenario(scenarioId, step))}
      onReplay={() => open(scenario)}
      onExit={navigation.goBack}
    />
  );
}
