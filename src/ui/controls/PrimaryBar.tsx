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
  /** Shows a spinner in the icon's place; the button takes no presses. */
  loading?: boolean;
  onPress: () => void;
}

/** The wide button that ends a sheet or a form. */
export function PrimaryBar({
  title,
  icon: Icon,
  disabled = false,
  loading = false,
  onPress,
}: PrimaryBarProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const ink = disabled ? colors.accentFaintText : colors.onAccent;
  return (
    <PressableScale
      accessibilityRole="button"
      accessibilityLabel={title}
      accessibilityState={{ disabled: disabled || loading, busy: loading }}
      disabled={disabled || loading}
      onPress={onPress}
      containerStyle={[styles.bar, disabled && styles.disabled]}
    >
      <View style={PRIMARY_BAR_ICON_ROW}>
        {loading ? <Spinner color="onAccent" /> : null}
        {Icon && !loading ? (
          <Icon size={PRIMARY_BAR_ICON.size} strokeWidth={PRIMARY_BAR_ICON.strokeWidth} color={ink} />
        ) : null}
        <ControlText style={[styles.title, { color: ink }]}>{title}</ControlText>
      </View>
    </PressableScale>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    bar: { ...PRIMARY_BAR, paddingHorizontal: spacing.md, backgroundColor: colors.accent },
    title: { ...PRIMARY_BAR_TEXT, flexShrink: 1, textAlign: "center" },
    disabled: { ...PRIMARY_BAR_DISABLED_SHADOW, backgroundColor: colors.accentFaint },
  });
