import type { RouteProp } from "@react-navigation/native";
import type { RootRoutes } from "@/routes";
import { lateScreen, type ScreenComponent } from "@/ui/lateScreen";

const PracticePreview = lateScreen(
  () => import("@/features/devtools/voicePreview/PracticePreviewScreen"),
  "PracticePreviewScreen",
);
const RealtimePreview = lateScreen(
  () => import("@/features/devtools/voicePreview/RealtimePreviewScreen"),
  "RealtimePreviewScreen",
);

interface Opened {
  route: RouteProp<RootRoutes, "VoicePractice" | "VoiceRealtime">;
}

/** A tutor's call that is accepted while a made-up one is open takes over its route, and has to be a real one. */
const orPreview = (Screen: ScreenComponent, Preview: ScreenComponent) => (props: Opened) =>
  props.route.params?.debugPreviewScenario ? <Preview {...props} /> : <Screen {...props} />;

/** The screens of the chat and of the call, for developers who ask for one of their states. */
export const previewableScreens = <Route extends { screen: ScreenComponent }>(
  routes: Record<"VoicePractice" | "VoiceRealtime", Route>,
) => ({
  VoicePractice: { ...routes.VoicePractice, screen: orPreview(routes.VoicePractice.screen, PracticePreview) },
  VoiceRealtime: { ...routes.VoiceRealtime, screen: orPreview(routes.VoiceRealtime.screen, RealtimePreview) },
});
