import Star from "lucide-react-native/icons/star";
import type { ComponentProps } from "react";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";

interface FavoriteStarProps
  extends Pick<ComponentProps<typeof AnalyticsPressable>, "hitSlop" | "style" | "onPress"> {
  collected: boolean;
}

/** Says whether an article is among the favourites, and changes it. */
export function FavoriteStar({ collected, ...pressable }: FavoriteStarProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityState={{ selected: collected }}
      accessibilityLabel={t(collected ? "articles_uncollect" : "reading_collect")}
      {...pressable}
    >
      <Star
        size={18}
        color={collected ? colors.warning : colors.textTertiary}
        fill={collected ? colors.warning : "none"}
      />
    </AnalyticsPressable>
  );
}
