/*
 * Draws the star button of an article. It holds no state: the caller says through `collected` how
 * the star looks and changes it in `onPress`, so the star turns when the caller renders it anew.
 */
import Star from "lucide-react-native/icons/star";
import type { StyleProp, ViewStyle } from "react-native";
import { AnalyticsPressable, type AnalyticsPressableProps } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";

interface FavoriteStarProps extends Pick<AnalyticsPressableProps, "hitSlop" | "onPress"> {
  collected: boolean;
  style: StyleProp<ViewStyle>;
}

/** Says whether an article is among the favourites, and changes it. */
export function FavoriteStar({ collected, style, ...pressable }: FavoriteStarProps) {
  // The label names what a press will do, while the selected state tells how things stand now; the
  // two therefore change together with `collected`.
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityState={{ selected: collected }}
      accessibilityLabel={t(collected ? "articles_uncollect" : "reading_collect")}
      {...pressable}
      style={dimsWhenPressed(style)}
    >
      <Star
        size={18}
        color={collected ? colors.warning : colors.textTertiary}
        fill={collected ? colors.warning : "none"}
      />
    </AnalyticsPressable>
  );
}
