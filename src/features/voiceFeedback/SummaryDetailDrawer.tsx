import { Image } from "expo-image";
import RefreshCw from "lucide-react-native/icons/refresh-cw";
import { type ImageSourcePropType, ScrollView, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { BottomSheetDrawer } from "@/ui/sheets/BottomSheetDrawer";
import { FeedbackCards } from "./FeedbackCards";
import { useSessionFeedback } from "./useSessionFeedback";

interface SummaryDetailDrawerProps {
  summaryId: number;
  onClose: () => void;
  /** The tutor, who stands beside the comment. */
  figure?: ImageSourcePropType | null;
}

/** What a conversation was about, how it went, and the words to take along. */
export function SummaryDetailDrawer({ summaryId, onClose, figure }: SummaryDetailDrawerProps) {
  const { t } = useMobileCoreI18n();
  const { isPhone } = useDeviceClass();
  return (
    <BottomSheetDrawer visible renderAsView title={t("core_voice_fb_title")} onClose={onClose}>
      <ScrollView
        showsVerticalScrollIndicator={false}
        style={isPhone ? styles.filling : styles.shrinking}
        contentContainerStyle={styles.content}
      >
        <Feedback summaryId={summaryId} figure={figure} />
      </ScrollView>
    </BottomSheetDrawer>
  );
}

function Feedback({ summaryId, figure }: Omit<SummaryDetailDrawerProps, "onClose">) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const themed = useThemedStyles(createStyles);
  const { artifact, isLoading, failure, reload } = useSessionFeedback(summaryId);

  if (isLoading) {
    return (
      <AppCard accessibilityLiveRegion="polite" style={styles.waiting}>
        <Spinner />
        <Text size="sm" color="textSecondary">
          {t("core_voice_fb_loading")}
        </Text>
      </AppCard>
    );
  }
  if (failure) {
    return (
      <>
        <AppCard accessibilityLiveRegion="polite" style={themed.failure}>
          <Text size="sm" color="dangerText" lineFactor={1.5}>
            {failure}
          </Text>
        </AppCard>
        <AnalyticsPressable
          accessibilityRole="button"
          onPress={reload}
          style={dimsWhenPressed(themed.refresh)}
        >
          <RefreshCw size={16} color={colors.textPrimary} />
          <Text size="sm" weight="semibold">
            {t("core_refresh")}
          </Text>
        </AnalyticsPressable>
      </>
    );
  }

  const feedback = artifact?.feedback;
  const comment = feedback?.overall_comment;
  const isEmpty =
    !comment && !feedback?.weak_items && !feedback?.vocabulary_items && !feedback?.expression_items;
  return (
    <>
      <AppCard style={styles.texts}>
        <Text size="sm" weight="semibold" color="textSecondary" accessibilityRole="header">
          {t("core_voice_fb_summary")}
        </Text>
        <Text lineFactor={1.5}>{artifact?.summary.text || t("core_voice_fb_no_summary")}</Text>
      </AppCard>
      {comment ? (
        <View style={[styles.comment, figure ? styles.underHead : null]}>
          <AppCard style={[styles.texts, themed.accent, figure ? styles.besideTutor : null]}>
            <Text size="sm" weight="semibold" color="accentDark" accessibilityRole="header">
              {t("core_voice_fb_overall")}
            </Text>
            <Text lineFactor={1.5}>{comment}</Text>
          </AppCard>
          {figure ? (
            <View aria-hidden style={styles.tutor}>
              <Image source={figure as number} contentFit="contain" style={styles.figure} />
            </View>
          ) : null}
        </View>
      ) : null}
      <FeedbackCards feedback={feedback} />
      {isEmpty ? (
        <AppCard style={[styles.texts, styles.empty]}>
          <Text weight="semibold" align="center">
            {t("core_voice_fb_empty_title")}
          </Text>
          <Text size="sm" color="textSecondary" align="center" lineFactor={1.5}>
            {t("core_voice_fb_empty_desc")}
          </Text>
        </AppCard>
      ) : null}
    </>
  );
}

const TUTOR = 152;

const styles = StyleSheet.create({
  filling: { flex: 1 },
  shrinking: { flexShrink: 1 },
  content: { gap: 12, padding: spacing.md, paddingBottom: spacing.xl },
  waiting: { flexDirection: "row", alignItems: "center", justifyContent: "center", gap: spacing.sm },
  texts: { gap: 6 },
  empty: { paddingVertical: spacing.lg },
  comment: { marginTop: spacing.xs },
  // The tutor's head rises above the card.
  underHead: { paddingTop: 10 },
  besideTutor: { minHeight: TUTOR - 10, paddingRight: 128 },
  tutor: {
    position: "absolute",
    right: -6,
    bottom: 0,
    width: TUTOR,
    height: TUTOR,
    overflow: "hidden",
    borderBottomRightRadius: radius.lg,
    pointerEvents: "none",
  },
  figure: { width: TUTOR, height: TUTOR },
});

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    failure: { backgroundColor: colors.dangerSubtle },
    refresh: {
      alignSelf: "center",
      minHeight: 44,
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.sm,
      paddingHorizontal: spacing.md,
      borderRadius: radius.md,
      backgroundColor: colors.surface,
    },
    accent: { backgroundColor: colors.accentSubtle },
  });
