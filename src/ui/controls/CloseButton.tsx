import X from "lucide-react-native/icons/x";
import type { StyleProp, ViewStyle } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { hitSlopForSize, ICON_BUTTON_SIZE } from "@/theme/touch";
import { dimsWhenPressed } from "./dimsWhenPressed";

interface CloseButtonProps {
  onPress: () => void;
  /** what a screen reader says in place of "Close" */
  label?: string;
  /** the room it takes; a finger gets more where that is little */
  size?: number;
  iconSize?: number;
  color?: keyof ThemeColors;
  /** of the disc behind the cross */
  fill?: keyof ThemeColors;
  disabled?: boolean;
  hitSlop?: number;
  style?: StyleProp<ViewStyle>;
}

/** The cross that puts away what lies over the page. */
export function CloseButton({
  onPress,
  label,
  size = ICON_BUTTON_SIZE,
  iconSize = 20,
  color = "textSecondary",
  fill,
  disabled,
  hitSlop,
  style,
}: CloseButtonProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const disc: ViewStyle = {
    width: size,
    height: size,
    alignItems: "center",
    justifyContent: "center",
    borderRadius: size / 2,
    backgroundColor: fill && colors[fill],
  };
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={label ?? t("core_close")}
      disabled={disabled}
      hitSlop={hitSlop ?? hitSlopForSize(size)}
      onPress={onPress}
      style={dimsWhenPressed([disc, style])}
    >
      <X size={iconSize} color={colors[color]} />
    </AnalyticsPressable>
  );
}
