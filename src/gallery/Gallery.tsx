/*
 * Shows either the list of gallery pages or one page, loaded when it is first rendered. The name
 * of the page comes from the address at the start and from a pressed row later. Theme, safe area,
 * toasts and alerts are set up once around whichever is shown.
 */
import { NavigationContainer } from "@react-navigation/native";
import { lazy, Suspense, useState } from "react";
import { initialWindowMetrics, SafeAreaProvider } from "react-native-safe-area-context";
import { buildNavigationTheme, ThemeProvider, useTheme } from "@/theme/ThemeProvider";
import { AppCard } from "@/ui/controls/AppCard";
import { SettingsItem } from "@/ui/controls/SettingsItem";
import { Text } from "@/ui/controls/Text";
import { Screen } from "@/ui/Screen";
import { ScreenLoading } from "@/ui/ScreenLoading";
import { AlertHost } from "@/ui/sheets/AlertHost";
import { ToastHost } from "@/ui/Toast";
import { pages } from "./pages";

/** The address of a page is its name here: "/?page=sheets". Phones choose from the list. */
const requestedPage = new URLSearchParams(globalThis.location?.search).get("page");

/**
 * Made once, outside the components: `lazy` called while rendering would give a new component type
 * each time, and the page would lose its state. `lazy` wants a module with a default export, so
 * the loaded component is wrapped in one.
 */
const screens = Object.fromEntries(
  Object.entries(pages).map(([name, { load }]) => [name, lazy(async () => ({ default: await load() }))]),
);

/** Every shared control in all its states: the root component of a build that belongs to the tests. */
export function Gallery() {
  return (
    <ThemeProvider>
      <SafeAreaProvider initialMetrics={initialWindowMetrics}>
        <GalleryPages />
        <ToastHost />
        <AlertHost />
      </SafeAreaProvider>
    </ThemeProvider>
  );
}

/**
 * Kept apart from `Gallery` because `useTheme` has to be called below the `ThemeProvider`.
 */
function GalleryPages() {
  const { colors, isDark } = useTheme();
  const [name, setName] = useState(requestedPage);
  // A name that no page has, such as "nosuch", finds nothing here, and the list is shown instead
  // of an error.
  const Page = name ? screens[name] : undefined;
  return (
    <NavigationContainer theme={buildNavigationTheme(colors, isDark)} documentTitle={{ enabled: false }}>
      {Page ? (
        <Suspense fallback={<ScreenLoading />}>
          <Page />
        </Suspense>
      ) : (
        <Screen scroll column contentStyle={{ paddingVertical: 24, gap: 16 }}>
          <Text size="xl" weight="bold" accessibilityRole="header">
            Gallery
          </Text>
          <AppCard style={{ paddingVertical: 4 }}>
            {Object.entries(pages).map(([key, { title, shows }], index) => (
              <SettingsItem
                key={key}
                title={title}
                description={shows}
                showDivider={index > 0}
                onPress={() => setName(key)}
              />
            ))}
          </AppCard>
        </Screen>
      )}
    </NavigationContainer>
  );
}
