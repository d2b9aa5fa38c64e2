import type { LucideIcon } from "lucide-react-native";
import { StyleSheet, View } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import {
  PRIMARY_BAR,
  PRIMARY_BAR_DISABLED_SHADOW,
  PRIMARY_BAR_ICON,
  PRIMARY_BAR_ICON_ROW,
  PRIMARY_BAR_TEXT,
  spacing,
} from "@/theme/tokens";
import { ControlText } from "./ControlText";
import { PressableScale } from "./PressableScale";
import { Spinner } from "./Spinner";

interface PrimaryBarProps {
  title: string;
  icon?: LucideIcon;
  disabled?: boolean;
  /** Its look while it is disabled. */
  whenDisabled?: "faint" | "dimmed" | "gray";
  /** Shows a spinner in the icon's place; the button takes no presses. */
  loading?: boolean;
  onPress: () => void;
}

/** The wide button that ends a sheet or a form. */
export function PrimaryBar({
  title,
  icon: Icon,
  disabled = false,
  whenDisabled = "faint",
  loading = false,
  onPress,
}: PrimaryBarProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const look = disabled || (loading && whenDisabled === "dimmed") ? whenDisabled : undefined;
  const ink = { faint: colors.accentFaintText, dimmed: colors.onAccent, gray: colors.textTertiary };
  const color = look ? ink[look] : colors.onAccent;
  return (
    <PressableScale
      accessibilityRole="button"
      accessibilityLabel={title}
      accessibilityState={{ disabled: disabled || loading, busy: loading }}
      disabled={disabled || loading}
      onPress={onPress}
      style={look === "dimmed" && { opacity: 0.5 }}
      containerStyle={[styles.bar, look && styles[look]]}
    >
      <View style={PRIMARY_BAR_ICON_ROW}>
        {loading ? <Spinner color="onAccent" /> : null}
        {Icon && !loading ? (
          <Icon size={PRIMARY_BAR_ICON.size} strokeWidth={PRIMARY_BAR_ICON.strokeWidth} color={color} />
        ) : null}
        <ControlText style={[styles.title, { color }]}>{title}</ControlText>
      </View>
    </PressableScale>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    bar: { ...PRIMARY_BAR, paddingHorizontal: spacing.md, backgroundColor: colors.accent },
    title: { ...PRIMARY_BAR_TEXT, flexShrink: 1, textAlign: "center" },
    faint: { ...PRIMARY_BAR_DISABLED_SHADOW, backgroundColor: colors.accentFaint },
    gray: { ...PRIMARY_BAR_DISABLED_SHADOW, backgroundColor: colors.gray200 },
    dimmed: PRIMARY_BAR_DISABLED_SHADOW,
  });
