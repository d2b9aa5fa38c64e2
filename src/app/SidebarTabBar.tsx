/*
 * Draws the tabs as a column with the brand on top, from the state and descriptors that the tab
 * navigator hands over. It holds no selection of its own: a press is first announced as an event,
 * then navigates, and the navigator's new state comes back as the selected row. Its width is
 * worked out from the parts inside and exported, so that the layout around it can reserve the same
 * room.
 */
import type { BottomTabBarProps, BottomTabNavigationOptions } from "@react-navigation/bottom-tabs";
import { ScrollView, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { LogoMark } from "@/ui/drawings/LogoMark";
import { Wordmark } from "@/ui/drawings/Wordmark";

const LOGO_SIZE = 44;
const WORDMARK_WIDTH = 110;
const ICON_SLOT = 28;
/**
 * Labels keep to one line, so a longer translation is cut unless this grows.
 */
const LABEL_ROOM = 116;

const brandLine = spacing.xs + LOGO_SIZE + spacing.md + WORDMARK_WIDTH;
const tabLine = 2 * spacing.md + ICON_SLOT + spacing.md + LABEL_ROOM;

export const SIDEBAR_WIDTH = spacing.md + Math.max(brandLine, tabLine) + spacing.md;

interface SidebarTabBarProps extends Pick<BottomTabBarProps, "state" | "insets"> {
  descriptors: Record<string, { options: BottomTabNavigationOptions }>;
  navigation: Pick<BottomTabBarProps["navigation"], "emit" | "navigate">;
}

/** The main tabs of a tablet held sideways. */
export function SidebarTabBar({ state, descriptors, navigation, insets }: SidebarTabBarProps) {
  const styles = useThemedStyles(createStyles);
  const { colors } = useTheme();

  // The event goes out even for the selected tab, since a stack inside it may answer by returning
  // to its first screen. Navigation follows only for another tab, and only if no listener has
  // prevented it.
  const press = (route: (typeof state.routes)[number], selected: boolean) => {
    const event = navigation.emit({ type: "tabPress", target: route.key, canPreventDefault: true });
    if (!selected && !event.defaultPrevented) navigation.navigate(route.name, route.params);
  };

  return (
    <ScrollView
      style={styles.sidebar}
      showsVerticalScrollIndicator={false}
      contentContainerStyle={{
        paddingTop: insets.top + spacing.lg,
        paddingBottom: insets.bottom + spacing.lg,
        paddingStart: spacing.md + insets.left,
        paddingEnd: spacing.md,
      }}
    >
      <View style={styles.brand}>
        <LogoMark size={LOGO_SIZE} />
        <Wordmark width={WORDMARK_WIDTH} />
      </View>
      <View accessibilityRole="tablist" style={styles.tabs}>
        {state.routes.map((route, index) => {
          const options = descriptors[route.key]?.options;
          const selected = state.index === index;
          const color = selected ? "#FFFFFF" : colors.textSecondary;
          // The navigator also allows a function as label, which cannot be read aloud, so only a
          // string is taken. Otherwise the title serves, and without one the route's name.
          const label =
            typeof options?.tabBarLabel === "string" ? options.tabBarLabel : (options?.title ?? route.name);
          // The same label is shown and read aloud, and icon and text share one color. A long
          // press is only announced and does not navigate.
          return (
            <AnalyticsPressable
              key={route.key}
              accessibilityRole="tab"
              accessibilityState={{ selected }}
              accessibilityLabel={label}
              onPress={() => press(route, selected)}
              onLongPress={() => navigation.emit({ type: "tabLongPress", target: route.key })}
              style={({ pressed }: { pressed: boolean }) => [
                styles.tab,
                selected && styles.selected,
                pressed && (selected ? styles.selectedPressed : styles.pressed),
              ]}
            >
              <View style={styles.icon}>{options?.tabBarIcon?.({ focused: selected, color, size: 24 })}</View>
              <ControlText numberOfLines={1} style={[styles.label, { color }]}>
                {label}
              </ControlText>
            </AnalyticsPressable>
          );
        })}
      </View>
    </ScrollView>
  );
}

/**
 * A ScrollView grows by default, so flexGrow 0 holds the sidebar to its width in the row. A
 * pressed tab that is selected only dims, because the faint background would replace the accent
 * behind its white label.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    sidebar: {
      flexGrow: 0,
      width: SIDEBAR_WIDTH,
      backgroundColor: colors.surface,
      borderRightWidth: StyleSheet.hairlineWidth,
      borderRightColor: colors.border,
    },
    brand: {
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.md,
      paddingStart: spacing.xs,
      marginBottom: spacing.xl,
    },
    tabs: { gap: spacing.sm },
    tab: {
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.md,
      paddingHorizontal: spacing.md,
      paddingVertical: 12,
      borderRadius: radius.lg,
    },
    selected: {
      backgroundColor: colors.accent,
      shadowColor: colors.accent,
      shadowOffset: { width: 0, height: 4 },
      shadowOpacity: 0.28,
      shadowRadius: 10,
      elevation: 3,
    },
    pressed: { backgroundColor: colors.accentFaint },
    selectedPressed: { opacity: 0.88 },
    icon: { width: ICON_SLOT, alignItems: "center" },
    label: { flex: 1, fontSize: 16, fontWeight: typography.fontWeight.semibold },
  });
