import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { useWindowSize } from "@/platform/windowSize";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { MIN_TOUCH_SIZE } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { PressableScale } from "@/ui/controls/PressableScale";

export interface ArticlesSegment {
  key: "recommend" | "mine" | "collect";
  label: string;
  active: boolean;
}

interface ArticlesSegmentRowProps {
  segments: ArticlesSegment[];
  onSelect: (key: ArticlesSegment["key"]) => void;
  style?: StyleProp<ViewStyle>;
}

export function ArticlesSegmentRow({ segments, onSelect, style }: ArticlesSegmentRowProps) {
  const styles = useThemedStyles(createStyles);
  const { width } = useDeviceClass();
  const { fontScale } = useWindowSize();
  const paddingHorizontal = width / fontScale < 360 ? 12 : 18;
  return (
    <View accessibilityRole="tablist" style={[styles.row, style]}>
      {segments.map(({ key, label, active }) => (
        <PressableScale
          key={key}
          accessibilityRole="tab"
          accessibilityState={{ selected: active }}
          accessibilityLabel={label}
          scaleTo={0.96}
          onPress={() => onSelect(key)}
          style={styles.segment}
          containerStyle={[styles.pill, { paddingHorizontal }, active && styles.activePill]}
        >
          <ControlText
            numberOfLines={1}
            adjustsFontSizeToFit
            minimumFontScale={0.8}
            style={[styles.label, active && styles.activeLabel]}
          >
            {label}
          </ControlText>
        </PressableScale>
      ))}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    row: { flexDirection: "row", gap: spacing.sm },
    segment: { flexShrink: 1 },
    pill: {
      minHeight: MIN_TOUCH_SIZE,
      justifyContent: "center",
      borderRadius: radius.full,
      backgroundColor: colors.articlesSegIdleBg,
    },
    activePill: { backgroundColor: colors.articlesSegActiveBg },
    label: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.bold,
      color: colors.articlesSegIdleText,
      textAlign: "center",
    },
    activeLabel: { color: colors.articlesSegActiveText },
  });
