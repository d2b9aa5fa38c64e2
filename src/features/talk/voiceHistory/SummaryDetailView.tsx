/*
 * Shows when a conversation took place, how many turns it had and the feedback written about it.
 * One hook delivers the artifact, the loading flag, the failure and the reload function, and the
 * refresh and retry buttons all call that same reload. The inner component settles the cases in
 * order: loading, a failure with nothing to show, no artifact, and last the artifact itself.
 */
import { StyleSheet, View } from "react-native";
import { FeedbackSections } from "@/features/talk/voiceFeedback/FeedbackSections";
import { type FeedbackSource, useSessionFeedback } from "@/features/talk/voiceFeedback/useSessionFeedback";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";
import { EmptyState } from "@/ui/EmptyState";
import { ErrorState } from "@/ui/ErrorState";
import { fetchWrittenSummary } from "./fetchWrittenSummary";
import { RefreshButton } from "./RefreshButton";
import { formatSessionTime } from "./sessionDates";

/**
 * Kept outside the component, so the hook is given the same object on every render.
 */
const SOURCE: FeedbackSource = {
  fetch: fetchWrittenSummary,
  operation: "voice_feedback_load",
  screen: "VoiceSummaryDetail",
};

interface SummaryDetailViewProps {
  summaryId: string | number;
  createdAt?: string;
  /**
   * Missing and 0 are treated alike: the line under the heading then uses the text without a
   * count.
   */
  roundCount?: number;
}

/** What a tutor wrote about a conversation. */
export function SummaryDetailView({ summaryId, createdAt, roundCount = 0 }: SummaryDetailViewProps) {
  const { t, locale } = useMobileCoreI18n();
  const { artifact, isLoading, failure, reload } = useSessionFeedback(summaryId, SOURCE);
  // The caller's time wins and is there before any feedback has loaded. Without one, or with an
  // empty string, the artifact's time fills in once it arrives; as long as formatting yields
  // nothing, the heading shows a general title.
  const time = formatSessionTime(createdAt || artifact?.created_at, locale);
  return (
    <View style={styles.page}>
      <View style={styles.head}>
        <View style={[styles.texts, styles.besidePostman]}>
          <Text size="xl" weight="bold" accessibilityRole="header">
            {time || t("core_voice_fb_this_session")}
          </Text>
          <Text size="sm" color="gray500">
            {roundCount > 0
              ? t("core_voice_fb_turns_desc", { count: roundCount })
              : t("core_voice_fb_no_turns_desc")}
          </Text>
        </View>
        <RefreshButton isBusy={isLoading} onPress={reload} />
        <View style={styles.postman}>
          <OrvoPicture name="letter" size={96} />
        </View>
      </View>
      <Feedback artifact={artifact} isLoading={isLoading} failure={failure} reload={reload} />
    </View>
  );
}

/**
 * Takes the hook's whole result as props, so the type follows the hook.
 */
function Feedback({ artifact, isLoading, failure, reload }: ReturnType<typeof useSessionFeedback>) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  // Comes first, so while a load is running even an artifact already at hand gives way to the
  // waiting card.
  if (isLoading) {
    return (
      <AppCard accessibilityLiveRegion="polite" style={styles.waiting}>
        <Spinner />
        <Text size="sm" color="gray500">
          {t("core_voice_fb_loading")}
        </Text>
      </AppCard>
    );
  }
  // A failure fills the card only when there is nothing else to show. With an artifact at hand it
  // becomes a banner above the text, which stays readable.
  if (failure && !artifact) {
    return (
      <AppCard style={styles.state}>
        <ErrorState
          title={t("core_error")}
          description={failure}
          retryLabel={t("core_retry")}
          onRetry={reload}
        />
      </AppCard>
    );
  }
  // Built ahead because it is used twice: for a missing artifact, and as the empty prop of
  // FeedbackSections.
  const empty = (
    <AppCard style={styles.state}>
      <EmptyState
        mood="warm"
        title={t("core_voice_fb_empty_title")}
        description={t("core_voice_fb_empty_desc")}
      />
    </AppCard>
  );
  if (!artifact) return empty;
  // "generating" is a state of the feedback, not of the request: isLoading is false by now, so the
  // refresh button is free and the learner can ask again.
  return (
    <>
      {failure ? (
        <ErrorState mode="banner" title={failure} retryLabel={t("core_retry")} onRetry={reload} />
      ) : null}
      {artifact.feedback?.status === "generating" ? (
        <AppCard
          accessibilityLiveRegion="polite"
          style={[styles.writing, { backgroundColor: colors.accentSubtle }]}
        >
          <Spinner />
          <View style={styles.texts}>
            <Text weight="semibold" color="accent">
              {t("core_voice_fb_loading")}
            </Text>
            <Text size="sm" color="gray500" lineFactor={1.5}>
              {t("core_voice_fb_empty_desc")}
            </Text>
          </View>
        </AppCard>
      ) : (
        <FeedbackSections artifact={artifact} empty={empty} />
      )}
    </>
  );
}

/**
 * The picture's bottom of -12 equals the gap of the page, so it stands right on the upper edge of
 * the card below; if one changes, the other has to follow. The zIndex keeps it above that card,
 * which comes later in the tree.
 */
const styles = StyleSheet.create({
  page: { gap: 12 },
  // The postman stands between its texts and the button, on the first card.
  head: { zIndex: 1, minHeight: 76, flexDirection: "row", alignItems: "center" },
  postman: { position: "absolute", bottom: -12, right: 44, pointerEvents: "none" },
  besidePostman: { marginRight: 118 },
  texts: { flex: 1, gap: 3 },
  waiting: { flexDirection: "row", alignItems: "center", justifyContent: "center", gap: spacing.sm },
  state: { minHeight: 220 },
  writing: { flexDirection: "row", alignItems: "center", gap: 12 },
});
