import { ActivityIndicator, type StyleProp, type ViewStyle } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";

interface SpinnerProps {
  size?: "small" | "large";
  color?: keyof ThemeColors;
  /** What a screen reader says is busy. */
  label?: string;
  style?: StyleProp<ViewStyle>;
}

/** The platform's own busy mark, in a colour of the theme. */
export function Spinner({ size = "small", color = "accent", label, style }: SpinnerProps) {
  const { colors } = useTheme();
  return (
    <ActivityIndicator
      size={size}
      color={colors[color]}
      accessible
      accessibilityRole="progressbar"
      accessibilityLabel={label}
      style={style}
    />
  );
}
