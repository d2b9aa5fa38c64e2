/*
 * Draws the modes as a row of buttons and marks the current one. It keeps no state: the current
 * mode comes in as a prop, and a press goes out through `onSelect`, so the mark moves when the
 * parent passes the new mode back.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useImmersiveStyles, type VoiceImmersiveColors } from "@/features/talk/call/immersivePalette";
import { radius } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { DOCK_MODES, type DockModeChoice } from "./dockModes";

/** Hands-free or by the button, side by side. */
export function DockModeSegment({
  mode: current,
  onSelect,
  labels,
  style,
}: DockModeChoice & { style?: StyleProp<ViewStyle> }) {
  const { sheet, text, selectedText } = useImmersiveStyles(createStyles);
  return (
    <View style={[sheet.segment, style]}>
      {DOCK_MODES.map(({ mode, Icon }) => {
        // The selected button can still be pressed and reports its own mode, so whoever gives
        // `onSelect` has to cope with a mode that is already set.
        const isSelected = mode === current;
        const color = isSelected ? selectedText : text;
        return (
          <AnalyticsPressable
            key={mode}
            accessibilityRole="button"
            accessibilityState={{ selected: isSelected }}
            hitSlop={6}
            onPress={() => onSelect(mode)}
            style={[sheet.choice, isSelected && sheet.selected]}
          >
            <Icon size={14} color={color} />
            <ControlText numberOfLines={1} style={[sheet.text, { color }]}>
              {labels[mode]}
            </ControlText>
          </AnalyticsPressable>
        );
      })}
    </View>
  );
}

/**
 * A colour of the palette's own wins in both themes. Without it the dark theme takes a fixed
 * colour and the light one that of the switch.
 */
export const segmentFill = (palette: VoiceImmersiveColors, isDark: boolean): string =>
  palette.dockSegmentBg ?? (isDark ? "rgba(15,23,42,0.95)" : palette.dockSwitchBg);

/**
 * The two text colours stand beside the sheet because the icon takes its colour as a prop, not as
 * a style.
 */
const createStyles = (palette: VoiceImmersiveColors, isDark: boolean) => ({
  text: isDark ? "#c5cee0" : palette.dockModeText,
  selectedText: palette.dockModeOnText,
  sheet: StyleSheet.create({
    segment: {
      flexDirection: "row",
      gap: 2,
      padding: 4,
      borderRadius: radius.full,
      borderWidth: 1,
      borderColor: palette.dockSwitchBorder,
      backgroundColor: segmentFill(palette, isDark),
    },
    choice: {
      flexDirection: "row",
      alignItems: "center",
      gap: 6,
      paddingHorizontal: 12,
      paddingVertical: 7,
      borderRadius: radius.full,
    },
    selected: { backgroundColor: palette.dockModeOnBg },
    text: { fontSize: 12, fontWeight: "500" },
  }),
});
