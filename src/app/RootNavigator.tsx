import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { Suspense, useEffect } from "react";
import { useAuthStore } from "@/data/authStore";
import { useAreTextsReady, useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { IS_DEBUG_ENABLED } from "@/platform/environment";
import type { RootRoutes } from "@/routes";
import { useDeviceClass } from "@/theme/deviceClass";
import { ScreenLoading } from "@/ui/ScreenLoading";
import { AuthLoadingScreen, OnboardingStateErrorScreen, WaitingForNetworkScreen } from "./GateScreens";
import { routeOptions } from "./routeOptions";
import { screens } from "./screens";
import { useOnboardingState } from "./useOnboardingState";

const Stack = createNativeStackNavigator<RootRoutes>();

type ScreenRoute = keyof typeof screens;

const signedOutRoutes: ScreenRoute[] = ["Auth", "Diagnostics", "LegalDoc"];

/** "WeeklyReport" joins them when the weekly report is switched on. */
const appRoutes: ScreenRoute[] = [
  "Main",
  "Reading",
  "Editing",
  "Search",
  "Wordbook",
  "WordDetail",
  "ReviewSession",
  "InviteFriends",
  "CurrencyGuide",
  "League",
  "MeSettings",
  "Support",
  "Diagnostics",
  "LegalDoc",
  "Lab",
  "VoicePractice",
  "VoiceRealtime",
  "VoiceLearningProfile",
  "TutorAudition",
  "AboutMe",
  "VoiceHistory",
  "VoicePlanDetail",
  "VoiceSummaryDetail",
  "LearningPlan",
  "WordSnapLibrary",
  "WordSnapGame",
  "Express",
  "ExpressNew",
  "ExpressDetail",
  "Speaking",
  "DramaReading",
  "AssessmentHub",
  "AssessmentVocab",
  "AssessmentReading",
  "AssessmentListening",
  "AssessmentSpeaking",
  "Guide",
];

const developerRoutes: ScreenRoute[] = [
  "Debug",
  "DebugErrorLog",
  "DebugVoiceTrace",
  "DebugVoicePrompt",
  "DebugPush",
  "DebugTypography",
  "DebugVoiceUiPreview",
  "DebugCelebration",
];

if (IS_DEBUG_ENABLED) {
  signedOutRoutes.push("DebugTypography");
  appRoutes.push(...developerRoutes);
}

/**
 * The root stack. Which routes exist follows from the session and the onboarding alone, and each state has a stack
 * of its own: leaving a state closes every screen in it.
 */
export function RootNavigator({
  onProtectedRoutesReady,
}: {
  onProtectedRoutesReady?: (ready: boolean) => void;
}) {
  const { t } = useMobileCoreI18n();
  const areTextsReady = useAreTextsReady();
  const { isPhone } = useDeviceClass();
  const authHydrated = useAuthStore((state) => state.authHydrated);
  const isLoggedIn = useAuthStore((state) => state.isLoggedIn);
  const { needsOnboarding, error, waitingForNetwork, retry, finishOnboarding } = useOnboardingState();

  const ready = authHydrated && isLoggedIn && needsOnboarding === false && !error;
  useEffect(() => onProtectedRoutesReady?.(ready), [ready, onProtectedRoutesReady]);

  const gate = (
    name: "AuthLoading" | "OnboardingStateError" | "BootstrapNetworkWaiting",
    screen: () => React.ReactNode,
  ) => (
    <Stack.Navigator key={name} screenOptions={{ headerShown: false }}>
      <Stack.Screen name={name}>{screen}</Stack.Screen>
    </Stack.Navigator>
  );

  if (isLoggedIn && error) {
    return gate("OnboardingStateError", () => (
      <OnboardingStateErrorScreen
        title={t("core_failed_to_load_learning_spaces")}
        message={error}
        retryText={t("core_retry")}
        onRetry={retry}
      />
    ));
  }
  if (isLoggedIn && waitingForNetwork && needsOnboarding === null) {
    return gate("BootstrapNetworkWaiting", () => (
      <WaitingForNetworkScreen
        title={t("core_waiting_for_network")}
        message={t("core_network_permission_hint")}
        retryText={t("core_retry")}
        onRetry={retry}
      />
    ));
  }
  if (!authHydrated || !areTextsReady || (isLoggedIn && needsOnboarding === null)) {
    return gate("AuthLoading", () => <AuthLoadingScreen />);
  }

  const [stack, routes] = !isLoggedIn
    ? (["signed-out", signedOutRoutes] as const)
    : needsOnboarding
      ? (["signed-in-onboarding", ["LearningSpaceOnboarding"] as ScreenRoute[]] as const)
      : (["signed-in-app", appRoutes] as const);

  return (
    <Stack.Navigator
      key={stack}
      screenOptions={{ headerShown: false, headerTitleAlign: "center" }}
      screenLayout={({ children }) => <Suspense fallback={<ScreenLoading />}>{children}</Suspense>}
    >
      {routes.map((name) => {
        const Screen = screens[name];
        const options = routeOptions(name, t, isPhone);
        if (name !== "LearningSpaceOnboarding")
          return <Stack.Screen key={name} {...{ name, options }} component={Screen} />;
        return (
          <Stack.Screen key={name} name={name}>
            {(props) => <Screen {...props} onCompleted={finishOnboarding} />}
          </Stack.Screen>
        );
      })}
    </Stack.Navigator>
  );
}
