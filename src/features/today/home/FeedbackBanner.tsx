import ChevronRight from "lucide-react-native/icons/chevron-right";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useWindowSize } from "@/platform/windowSize";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS, useDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, SCREEN_PADDING_H, spacing, typography } from "@/theme/tokens";
import { PressableScale } from "@/ui/controls/PressableScale";
import { Text } from "@/ui/controls/Text";
import type { TodayFeedbackState } from "./heroStates";
import { drawnWidth } from "./lessonTitle";

interface FeedbackBannerProps {
  state: TodayFeedbackState;
  text: string;
  onPress: () => void;
}

/** The margins of the page, the pill's own, and its arrow. */
const BESIDE_TEXT = 2 * SCREEN_PADDING_H + 60;

/** What the tutor wrote after the last conversation. */
export function FeedbackBanner({ state, text, onPress }: FeedbackBannerProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { width } = useDeviceClass();
  const { fontScale } = useWindowSize();
  const shown =
    state === "summary" ? text : t(state === "failed" ? "today_load_failed" : "today_feedback_empty");
  // The pill has two lines. An invitation that needs both says itself what will stand here.
  const room = Math.min(width, LAYOUT_MAX_WIDTHS.generic) - BESIDE_TEXT;
  const isLong = state === "empty" && drawnWidth(shown, typography.fontSize.sm) * fontScale > room;
  return (
    <PressableScale
      scaleTo={0.99}
      accessibilityRole="button"
      accessibilityLabel={t("today_feedback_label")}
      onPress={onPress}
      containerStyle={styles.banner}
    >
      <View style={styles.texts}>
        {isLong ? null : (
          <Text size="xs" weight="semibold" numberOfLines={1} style={styles.label}>
            {t("today_feedback_label")}
          </Text>
        )}
        {state === "pending" ? (
          <View style={styles.placeholder} />
        ) : (
          <Text
            size="sm"
            weight="medium"
            color={state === "summary" ? "homeHeroText" : "homeHeroTextDim"}
            numberOfLines={isLong ? 2 : 1}
            style={styles.text}
          >
            {shown}
          </Text>
        )}
      </View>
      <ChevronRight size={18} color={colors.homeHeroText} />
    </PressableScale>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    banner: {
      minHeight: 56,
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.sm,
      paddingLeft: 18,
      paddingRight: spacing.md,
      // Two lines of text fit without making the banner higher than one does.
      paddingVertical: 2,
      borderRadius: radius.full,
      backgroundColor: colors.homeHeroBg,
    },
    texts: { flex: 1 },
    label: { lineHeight: 16, color: colors.homeHeroTextSub },
    text: { lineHeight: 18 },
    placeholder: {
      width: "52%",
      height: 12,
      marginVertical: 4,
      borderRadius: 6,
      backgroundColor: colors.homeHeroText,
      opacity: 0.12,
    },
  });
