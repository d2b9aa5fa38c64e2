import { useIsFocused } from "@react-navigation/native";
import RefreshCw from "lucide-react-native/icons/refresh-cw";
import { type ImageSourcePropType, ScrollView, StyleSheet } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { fetchSummaryDetail } from "@/features/tutors/api";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useBackButton } from "@/platform/touch/backButton";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { BottomSheetDrawer } from "@/ui/sheets/BottomSheetDrawer";
import { FeedbackSections } from "./FeedbackSections";
import { type FeedbackSource, useSessionFeedback } from "./useSessionFeedback";

const SOURCE: FeedbackSource = {
  fetch: fetchSummaryDetail,
  operation: "voice_feedback_drawer_load",
  screen: "Practice",
};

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
  // Otherwise the chat would be left. Whatever covers the chat, such as a call, is left first.
  useBackButton(useIsFocused(), onClose);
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
  const { artifact, isLoading, failure, reload } = useSessionFeedback(summaryId, SOURCE);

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

  return (
    <FeedbackSections
      artifact={artifact}
      figure={figure}
      empty={
        <AppCard style={styles.empty}>
          <Text weight="semibold" align="center">
            {t("core_voice_fb_empty_title")}
          </Text>
          <Text size="sm" color="textSecondary" align="center" lineFactor={1.5}>
            {t("core_voice_fb_empty_desc")}
          </Text>
        </AppCard>
      }
    />
  );
}

const styles = StyleSheet.create({
  filling: { flex: 1 },
  shrinking: { flexShrink: 1 },
  content: { gap: 12, padding: spacing.md, paddingBottom: spacing.xl },
  waiting: { flexDirection: "row", alignItems: "center", justifyContent: "center", gap: spacing.sm },
  empty: { gap: 6, paddingVertical: spacing.lg },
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
  });
