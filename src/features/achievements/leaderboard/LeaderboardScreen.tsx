import ChevronRight from "lucide-react-native/icons/chevron-right";
import Users from "lucide-react-native/icons/users";
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { PodEncourageModal } from "@/features/achievements/pods/PodEncourageModal";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { PullToRefresh } from "@/platform/touch/PullToRefresh";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, shadows, spacing } from "@/theme/tokens";
import { MIN_TOUCH_SIZE } from "@/theme/touch";
import { CLIPPED } from "@/ui/clipped";
import { AppCard } from "@/ui/controls/AppCard";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { EmptyState } from "@/ui/EmptyState";
import { ErrorState } from "@/ui/ErrorState";
import { PageContainer } from "@/ui/PageContainer";
import { useRefetchOnFocus } from "@/ui/useRefetchOnFocus";
import { useStickyBar } from "@/ui/useStickyBar";
import type { LeaderboardCategory } from "./api";
import type { Cheerable } from "./cheers";
import { LeaderboardHeader } from "./LeaderboardHeader";
import { RankList } from "./RankList";
import { RANKINGS, rankingBeside } from "./rankings";
import { StickyTitle } from "./StickyTitle";
import { useLeaderboard } from "./useLeaderboard";

interface LeaderboardScreenProps {
  /** The way to the learner's pod, for those who are in one. */
  podCrossEntry?: { podName: string; onPress: () => void };
}

export function LeaderboardScreen({ podCrossEntry }: LeaderboardScreenProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const [selected, setSelected] = useState<LeaderboardCategory>("weekly_xp");
  const [showsHint, setShowsHint] = useState(false);
  const [lastLanguage, setLastLanguage] = useState<string>();
  const [cheered, setCheered] = useState<Cheerable>();
  const [listHeight, setListHeight] = useState(PODIUM_HEIGHT);
  const { board, isSignedIn, isLoading, isRefreshing, hasFailed, reload, reloadAll, refresh, comeBack } =
    useLeaderboard(selected);
  useRefetchOnFocus(comeBack);
  const bar = useStickyBar();
  const shown = RANKINGS.find(({ key }) => key === selected) ?? RANKINGS[0];
  const step = (by: 1 | -1) => select(rankingBeside(selected, by).key);
  const { inviter, invitee } = (selected === "weekly_xp" && board?.inviteChase) || {};

  function select(key: LeaderboardCategory) {
    setSelected(key);
    setShowsHint(false);
    // It is the same on every board, and stays in sight while the next one is loaded.
    if (board) setLastLanguage(board.learningLanguage);
  }

  if (!isSignedIn) {
    return (
      <AppCard style={styles.signedOut}>
        <Text weight="bold">{t("core_leaderboard")}</Text>
      </AppCard>
    );
  }
  return (
    <View style={{ flex: 1 }}>
      <ScrollView
        onScroll={bar.handleScroll}
        scrollEventThrottle={16}
        refreshControl={<PullToRefresh refreshing={isRefreshing} onRefresh={refresh} color={colors.accent} />}
        contentContainerStyle={styles.page}
      >
        <PageContainer inset style={styles.column}>
          {podCrossEntry && <PodChip {...podCrossEntry} />}
          <LeaderboardHeader
            board={shown}
            learningLanguage={board ? board.learningLanguage : lastLanguage}
            showsHint={showsHint}
            onToggleHint={() => setShowsHint(!showsHint)}
            onSelect={select}
            onStep={step}
            onBottom={bar.handleHeroHeight}
          />
          {isLoading ? (
            // The room of what was there is kept, so that nobody is thrown to another place of the page.
            <View style={{ minHeight: listHeight }}>
              <View style={styles.loading}>
                <Text size="sm" color="gray500">
                  {t("core_loading_rankings")}
                </Text>
              </View>
            </View>
          ) : hasFailed ? (
            <ErrorState
              title={t("core_failed_to_load_leaderboard")}
              retryLabel={t("core_retry")}
              onRetry={reload}
            />
          ) : board ? (
            <View
              onLayout={({ nativeEvent }) => setListHeight(nativeEvent.layout.height)}
              style={styles.list}
            >
              {board.entries.length === 0 && (
                <View style={styles.empty}>
                  <EmptyState mood="warm" title={t("core_no_ranked_users")} />
                </View>
              )}
              {(board.entries.length > 0 || board.currentUserEntry || inviter || invitee) && (
                <RankList
                  board={board}
                  unit={t(shown.unitKey)}
                  showsInvites={selected === "weekly_xp"}
                  onCheer={setCheered}
                />
              )}
            </View>
          ) : null}
        </PageContainer>
      </ScrollView>
      <StickyTitle
        board={shown}
        progress={bar.progress}
        isShown={bar.isShown}
        onStep={step}
        onLayout={bar.handleBarLayout}
      />
      {cheered && (
        <PodEncourageModal
          target={cheered}
          defaultTone={cheered.tone}
          noXpHint={cheered.noXp}
          onClose={() => setCheered(undefined)}
          onSent={() => {
            setCheered((now) => (now === cheered ? undefined : now));
            return reloadAll();
          }}
        />
      )}
    </View>
  );
}

function PodChip({ podName, onPress }: NonNullable<LeaderboardScreenProps["podCrossEntry"]>) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable accessibilityRole="button" onPress={onPress} style={dimsWhenPressed(styles.chip)}>
      <Users size={18} color={colors.leaderboardCrestInk} />
      <ControlText style={styles.chipText}>{t("leaderboard_pod_chip", { name: podName })}</ControlText>
      <ChevronRight size={16} color={colors.gray500} />
    </AnalyticsPressable>
  );
}

/** Of a board that has not been seen yet. */
const PODIUM_HEIGHT = 240;

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    // The title wheel reaches beyond the page.
    page: { flexGrow: 1, paddingBottom: 64, overflow: CLIPPED },
    column: { gap: spacing.md },
    signedOut: { margin: spacing.md },
    loading: { height: 120, alignItems: "center", justifyContent: "center" },
    empty: { minHeight: 200 },
    list: { gap: spacing.md },
    chip: {
      minHeight: MIN_TOUCH_SIZE,
      maxWidth: "100%",
      flexDirection: "row",
      alignItems: "center",
      alignSelf: "center",
      gap: spacing.sm,
      paddingHorizontal: spacing.md,
      borderRadius: radius.full,
      backgroundColor: colors.surface,
      ...shadows.sm,
    },
    chipText: { flexShrink: 1, fontSize: 13, fontWeight: "700", color: colors.textPrimary },
  });
