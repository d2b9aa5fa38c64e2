import type { ViewStyle } from "react-native";
import type { ThemeColors } from "@/theme/colors";

/** The two small cards below the large one. */
export const blockStyle = (colors: ThemeColors): ViewStyle => ({
  flex: 1,
  gap: 12,
  padding: 14,
  borderRadius: 20,
  backgroundColor: colors.surface,
});
