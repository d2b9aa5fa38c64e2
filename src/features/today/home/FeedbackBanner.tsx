import ChevronRight from "lucide-react-native/icons/chevron-right";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { PressableScale } from "@/ui/controls/PressableScale";
import { Text } from "@/ui/controls/Text";
import type { TodayFeedbackState } from "./heroStates";

interface FeedbackBannerProps {
  state: TodayFeedbackState;
  text: string;
  onPress: () => void;
}

/** What the tutor wrote after the last conversation. */
export function FeedbackBanner({ state, text, onPress }: FeedbackBannerProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <PressableScale
      scaleTo={0.99}
      accessibilityRole="button"
      accessibilityLabel={t("today_feedback_label")}
      onPress={onPress}
      containerStyle={styles.banner}
    >
      <View style={styles.texts}>
        <Text size="xs" weight="semibold" numberOfLines={1} style={styles.label}>
          {t("today_feedback_label")}
        </Text>
        {state === "pending" ? (
          <View style={styles.placeholder} />
        ) : (
          <Text
            size="sm"
            weight="medium"
            color={state === "summary" ? "homeHeroText" : "homeHeroTextDim"}
            // What can be read in full elsewhere takes one line; this can be read here only.
            numberOfLines={state === "summary" ? 1 : 2}
            style={styles.text}
          >
            {state === "summary" ? text : t("today_feedback_empty")}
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
