// First, so that a failure of anything below can be reported.
import "@/services/diagnostics/crashBootstrap";
import "./bindings";
// A link that opened the page may carry a token: this takes it out of the address, whoever asks for it later.
import "@/platform/outside/links";

import { NavigationContainer, type NavigationState, type PartialState } from "@react-navigation/native";
import { useEffect, useState } from "react";
import { StatusBar } from "react-native";
import { initialWindowMetrics, SafeAreaProvider } from "react-native-safe-area-context";
import { AnalyticsAutocapture } from "@/analytics/AnalyticsAutocapture";
import { captureAnalyticsScreen } from "@/analytics/client";
import { QueryCacheProvider } from "@/data/QueryCacheProvider";
import { RestoreOfferHost } from "@/features/me/signIn/RestoreOfferHost";
import { IS_DEBUG_ENABLED } from "@/platform/environment";
import { followScreens } from "@/platform/touch/backButton";
import { beginScreen } from "@/platform/touch/focusPlace";
import { GestureRoot } from "@/platform/touch/GestureRoot";
import { navigationRef } from "@/routes";
import { getRecentDiagnosticEntries, recordDiagnostic } from "@/services/diagnostics/log";
import { buildNavigationTheme, ThemeProvider, useTheme } from "@/theme/ThemeProvider";
import { latePart } from "@/ui/latePart";
import { AlertHost } from "@/ui/sheets/AlertHost";
import { ToastHost } from "@/ui/Toast";
import { AppErrorBoundary } from "./AppErrorBoundary";
import { startAppEffects } from "./appEffects";
import { CelebrationDebugBadge } from "./developerTools";
import { RootNavigator } from "./RootNavigator";
import { loadNextScreens } from "./screens";
import { useVoiceInvites } from "./useVoiceInvites";

// `npm run look` opens screens by their route, and journeys that fail keep the log.
if (IS_DEBUG_ENABLED) Object.assign(globalThis, { navigationRef, getRecentDiagnosticEntries });

/**
 * The import sits inside the function, so the module is asked for only when the function runs and
 * not together with this one.
 */
const RingingTutor = latePart(async () => (await import("./RingingTutor")).RingingTutor);

const CelebrationHosts = latePart(
  async () => (await import("@/features/progress/celebrations/hosts/CelebrationHosts")).CelebrationHosts,
  () => false,
);

const OrderedArticles = latePart(
  async () => (await import("@/features/articles/writing/OrderedArticles")).OrderedArticles,
  () => false,
);

/**
 * AppInner reads the theme with a hook, so the provider has to stand above it in a component of
 * its own.
 */
export function App() {
  return (
    <ThemeProvider>
      <AppInner />
    </ThemeProvider>
  );
}

/**
 * Runs once the navigator is ready and after each change of its state, and hands the new place to
 * everything that follows the user's way through the app.
 */
function followNavigation(event: "navigation_ready" | "route_changed") {
  // Comes before the check for a route, so the count of steps back is renewed even when no current
  // route is known.
  followScreens(countStepsBack(navigationRef.getRootState()), navigationRef.goBack);
  const { name: routeName, key = "" } = navigationRef.getCurrentRoute() ?? {};
  if (!routeName) return;
  beginScreen(key);
  // Only the route's name goes into the log and to analytics, not its parameters, which may hold
  // more than a place.
  recordDiagnostic("navigation", event, { routeName });
  captureAnalyticsScreen(routeName);
  // Not waited for: loading ahead must not hold up the navigation that has just happened.
  void loadNextScreens(routeName);
}

/** How many screens and tabs lie behind the one that is shown. */
function countStepsBack(state: NavigationState | PartialState<NavigationState> | undefined): number {
  // Tabs keep a history of visited tabs, and a stack has only its routes; whichever there is gives
  // the length. A navigator that has not drawn yet has no state and counts as zero.
  const { history, routes = [] } = state ?? {};
  // Adds what lies inside every route, not just the one in front. A stack of two routes, one of
  // them holding tabs with a history of three, gives 1 + 2 = 3.
  const nested = routes.reduce((sum, route) => sum + countStepsBack(route.state), 0);
  // The entry that is shown is no step back, hence the minus one. The lower bound keeps an empty
  // list from giving -1.
  return Math.max(0, (history ?? routes).length - 1) + nested;
}

function AppInner() {
  const { colors, isDark } = useTheme();
  // Set by RootNavigator. Until it is true, the celebrations and ordered articles are not mounted,
  // and the invites hook is told so as well.
  const [protectedRoutesReady, setProtectedRoutesReady] = useState(false);
  // The empty list runs it once for each mount and not on every drawing. What startAppEffects
  // returns is taken by React as the cleanup.
  useEffect(startAppEffects, []);
  // The banner is drawn beside the navigation container and not inside it, so it does not belong
  // to any one screen and stays when the route changes.
  const invites = useVoiceInvites(protectedRoutesReady);

  return (
    <GestureRoot style={{ flex: 1, backgroundColor: colors.background }}>
      <SafeAreaProvider initialMetrics={initialWindowMetrics}>
        <QueryCacheProvider>
          <AnalyticsAutocapture>
            <NavigationContainer
              ref={navigationRef}
              theme={buildNavigationTheme(colors, isDark)}
              documentTitle={{ enabled: false }}
              onReady={() => followNavigation("navigation_ready")}
              onStateChange={() => followNavigation("route_changed")}
            >
              <StatusBar barStyle={isDark ? "light-content" : "dark-content"} />
              <AppErrorBoundary>
                <RootNavigator onProtectedRoutesReady={setProtectedRoutesReady} />
              </AppErrorBoundary>
              {protectedRoutesReady && <CelebrationHosts />}
              {protectedRoutesReady && <OrderedArticles />}
              {protectedRoutesReady && IS_DEBUG_ENABLED && <CelebrationDebugBadge />}
            </NavigationContainer>
            {invites.banner && (
              <RingingTutor invite={invites.banner} onAccept={invites.accept} onDismiss={invites.dismiss} />
            )}
            <RestoreOfferHost />
          </AnalyticsAutocapture>
        </QueryCacheProvider>
        <ToastHost />
        <AlertHost />
      </SafeAreaProvider>
    </GestureRoot>
  );
}
