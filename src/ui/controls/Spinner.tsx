import { ActivityIndicator, type StyleProp, type ViewStyle } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";

interface SpinnerProps {
  size?: "small" | "large";
  color?: keyof ThemeColors;
  style?: StyleProp<ViewStyle>;
}

/** The platform's own busy mark, in a colour of the theme. */
export function Spinner({ size = "small", color = "accent", style }: SpinnerProps) {
  const { colors } = useTheme();
  const { t } = useMobileCoreI18n();
  return (
    <ActivityIndicator
      size={size}
      color={colors[color]}
      accessible
      accessibilityRole="progressbar"
      accessibilityLabel={t("core_loading")}
      style={style}
    />
  );
}
