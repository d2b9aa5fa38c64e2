/*
 * Picks the screens of the root stack from three inputs: whether the session is restored, whether
 * the texts are ready, and what the onboarding state says. The checks run in a fixed order and the
 * first that holds wins, giving either one gate screen or the whole set of routes for signed-in or
 * signed-out use. Retrying and finishing the onboarding go back to useOnboardingState, whose new
 * answer renders the next set.
 */
import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { type ReactNode, useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useAuthStore } from "@/data/authStore";
import { useAreTextsReady, useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { ModalScreen } from "@/platform/modal/Modal";
import { useWithoutHastyTaps } from "@/platform/touch/hastyTaps";
import type { RootRoutes } from "@/routes";
import { useDeviceClass } from "@/theme/deviceClass";
import { AuthLoadingScreen, OnboardingStateErrorScreen, WaitingForNetworkScreen } from "./GateScreens";
import { header } from "./header";
import { LearningSpaceOnboardingScreen, stacks } from "./screens";
import { useOnboardingState } from "./useOnboardingState";

const Stack = createNativeStackNavigator<RootRoutes>();

type Name = keyof RootRoutes;

/**
 * The root stack. Which routes exist follows from the session and the onboarding alone. Each such state marks its
 * routes as its own: leaving it closes every screen in it, also those that the next state knows by the same name.
 */
export function RootNavigator({
  onProtectedRoutesReady,
}: {
  /**
   * Called after the first render and again whenever the value or the callback itself changes, so
   * the callback should keep its identity between renders.
   */
  onProtectedRoutesReady?: (ready: boolean) => void;
}) {
  const { t } = useMobileCoreI18n();
  const areTextsReady = useAreTextsReady();
  const { isPhone } = useDeviceClass();
  const authHydrated = useAuthStore((state) => state.authHydrated);
  const isLoggedIn = useAuthStore((state) => state.isLoggedIn);
  const { needsOnboarding, error, waitingForNetwork, retry, finishOnboarding } = useOnboardingState();

  // Compared with false because null means that the answer is still unknown, which must not count
  // as ready.
  const ready = areTextsReady && authHydrated && isLoggedIn && needsOnboarding === false && !error;
  useEffect(() => onProtectedRoutesReady?.(ready), [ready, onProtectedRoutesReady]);

  function routesNow() {
    // Comes before the loading gate: with an error and needsOnboarding still null, that gate would
    // hide the retry button.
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
    // Once the answer is known, a lost network no longer takes the screens away.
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
    // Someone signed out waits only for the session and the texts. Past this point needsOnboarding
    // is true or false for anyone signed in.
    if (!authHydrated || !areTextsReady || (isLoggedIn && needsOnboarding === null)) {
      return gate("AuthLoading", () => <AuthLoadingScreen />);
    }
    if (isLoggedIn && needsOnboarding) {
      return gate("LearningSpaceOnboarding", (props) => (
        <LearningSpaceOnboardingScreen {...props} onCompleted={finishOnboarding} />
      ));
    }
    const state = isLoggedIn ? "signed-in-app" : "signed-out";
    // A route's own options are spread last and so win over the header made from its title.
    return Object.entries(stacks[state]).map(([name, { screen, title, options }]) => (
      <Stack.Screen
        key={name}
        navigationKey={state}
        name={name as Name}
        component={screen}
        options={({ route }) => ({
          ...(title && header(t(title))),
          ...(typeof options === "function" ? options({ route, isPhone }) : options),
        })}
      />
    ));
  }

  return (
    <Stack.Navigator
      screenOptions={{ headerShown: false, headerTitleAlign: "center" }}
      screenLayout={({ options, children }) => {
        const screen = <OpenedScreen>{children}</OpenedScreen>;
        // Only screens with a presentation set get the modal wrapper, and it goes around the tap
        // guard.
        return options.presentation ? <ModalScreen>{screen}</ModalScreen> : screen;
      }}
    >
      {routesNow()}
    </Stack.Navigator>
  );
}

/** The second half of the double tap that has opened it goes no further. */
function OpenedScreen({ children }: { children: ReactNode }) {
  return (
    <View {...useWithoutHastyTaps()} style={styles.filling}>
      {children}
    </View>
  );
}

/** A state with one screen. */
const gate = (name: Name, screen: (props: object) => ReactNode) => (
  <Stack.Screen name={name}>{screen}</Stack.Screen>
);

/**
 * Without it the wrapper would shrink to its content and the screen inside could not fill the
 * page.
 */
const styles = StyleSheet.create({ filling: { flex: 1 } });
