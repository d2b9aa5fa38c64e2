import { ActivityIndicator, type StyleProp, type ViewStyle } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";

interface SpinnerProps {
  size?: "small" | "large";
  color?: keyof ThemeColors;
  /** A colour that is not the theme's, as on a tutor's stage. */
  tint?: string;
  style?: StyleProp<ViewStyle>;
}

/** The platform's own busy mark, in a colour of the theme. */
export function Spinner({ size = "small", color = "accent", tint, style }: SpinnerProps) {
  const { colors } = useTheme();
  const { t } = useMobileCoreI18n();
  return (
    <ActivityIndicator
      size={size}
      color={tint ?? colors[color]}
      accessible
      accessibilityRole="progressbar"
      accessibilityLabel={t("core_loading")}
      style={style}
    />
  );
}
