import { createBottomTabNavigator } from "@react-navigation/bottom-tabs";
import { useIsFocused } from "@react-navigation/native";
import { createNativeStackNavigator } from "@react-navigation/native-stack";
import type { ReactNode } from "react";
import { View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { MainTabRoutes } from "@/routes";
import { LayoutReservedWidthContext, useDeviceClass } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { OrvoIcon } from "@/ui/drawings/OrvoIcon";
import { Covered } from "@/ui/sheets/Covered";
import { SIDEBAR_WIDTH, SidebarTabBar } from "./SidebarTabBar";
import { TabIcon } from "./TabIcon";
import { tabScreens } from "./tabScreens";

const Tab = createBottomTabNavigator<MainTabRoutes>();

/** On an upright tablet the tabs keep together in the middle of the bar. */
const TAB_BAND_WIDTH = 560;
/** So much nearer than the navigator puts them stand the tabs of a phone. */
const CLOSER = 4;

type TabScreen = keyof typeof tabScreens;
type IconProps = { focused: boolean; color: string };

const Stack = createNativeStackNavigator<Record<TabScreen, undefined>>();

/** A tab is a stack with one screen of its own. */
function TabStack({ screen }: { screen: TabScreen }) {
  return (
    <Stack.Navigator screenOptions={{ headerShown: false }}>
      <Stack.Screen name={screen} component={tabScreens[screen]} />
    </Stack.Navigator>
  );
}

/** A tab that was opened before stays behind the one that is shown. */
function Tabbed({ children }: { children: ReactNode }) {
  return (
    <Covered when={!useIsFocused()} style={{ flex: 1 }}>
      {children}
    </Covered>
  );
}

const tabs: {
  name: keyof MainTabRoutes;
  screen: TabScreen;
  label: MessageKey;
  icon: (props: IconProps) => React.ReactNode;
}[] = [
  {
    name: "HomeTab",
    screen: "Home",
    label: "nav_today",
    icon: ({ focused, color }) => <OrvoIcon size={27} color={color} variant={focused ? "fill" : "line"} />,
  },
  {
    name: "ArticlesTab",
    screen: "Articles",
    label: "nav_articles",
    icon: (props) => <TabIcon name="book" {...props} />,
  },
  {
    name: "ReviewTab",
    screen: "Review",
    label: "nav_wordbook",
    icon: (props) => <TabIcon name="layers" {...props} />,
  },
  {
    name: "AchievementsTab",
    screen: "AchievementsHome",
    label: "nav_achievements",
    icon: (props) => <TabIcon name="trophy" {...props} />,
  },
  { name: "MeTab", screen: "Me", label: "nav_me", icon: (props) => <TabIcon name="person" {...props} /> },
];

/** On narrower phones "Achievements" would be cut. */
const NARROW = 350;

export function MainTabs() {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const insets = useSafeAreaInsets();
  const { isPhone, isLandscape, width } = useDeviceClass();
  const asSidebar = !isPhone && isLandscape;
  const uprightTablet = !isPhone && !isLandscape;

  return (
    <LayoutReservedWidthContext.Provider value={asSidebar ? SIDEBAR_WIDTH : 0}>
      <Tab.Navigator
        // A bar that the navigator itself puts on the left moves the screens in the page, and they lose their place.
        layout={({ children, ...tabBar }) => (
          <View style={{ flex: 1, flexDirection: "row" }}>
            {asSidebar ? <SidebarTabBar {...tabBar} insets={insets} /> : null}
            <View style={{ flex: 1 }}>{children}</View>
          </View>
        )}
        screenLayout={({ children }) => <Tabbed>{children}</Tabbed>}
        tabBar={asSidebar ? () => null : undefined}
        screenOptions={{
          headerShown: false,
          tabBarLabelPosition: uprightTablet ? "below-icon" : undefined,
          tabBarActiveTintColor: colors.accent,
          tabBarInactiveTintColor: colors.textSecondary,
          // The bar is as high for every size of letters.
          tabBarAllowFontScaling: false,
          // Together as high as the bar: whatever is higher cuts the label off, Chinese signs first.
          tabBarIconStyle: { height: 25 },
          tabBarLabelStyle: {
            lineHeight: 13,
            ...(width < NARROW && { fontSize: 9 }),
            // On a phone that lies on its side they stand beside their icons.
            ...(isPhone && isLandscape && { fontSize: 11, marginEnd: 2 }),
          },
          // The names of neighbours may come close; the navigator would keep 10 points between them.
          tabBarItemStyle: isPhone && { marginHorizontal: -CLOSER },
          tabBarStyle: {
            backgroundColor: colors.surface,
            borderTopColor: colors.border,
            // The outer two would stand out of the page, and browsers scroll to what does.
            paddingHorizontal: uprightTablet
              ? Math.max(0, (width - TAB_BAND_WIDTH) / 2)
              : isPhone
                ? CLOSER
                : 0,
          },
        }}
      >
        {tabs.map(({ name, screen, label, icon }) => (
          <Tab.Screen
            key={name}
            name={name}
            options={{ title: t(label), tabBarAccessibilityLabel: t(label), tabBarIcon: icon }}
          >
            {() => <TabStack screen={screen} />}
          </Tab.Screen>
        ))}
      </Tab.Navigator>
    </LayoutReservedWidthContext.Provider>
  );
}
