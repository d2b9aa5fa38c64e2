/*
 * Draws the learner's total, the earning rules and a paged history as one scrolling list. The
 * pages of the ledger are flattened, cleared of repeats and folded by ledgerRows into the rows
 * that the list shows. The next page is asked for in two ways that share one loadMore: by the list
 * when its end comes near, and by useNextPageWhileShort when a page brought too few new rows. The
 * total comes with the route and not from the ledger, so it can show before any page has arrived.
 */
import { type RouteProp, useRoute } from "@react-navigation/native";
import { useEffect, useEffectEvent, useRef } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { useLoadMore } from "@/data/useLoadMore";
import { withoutRepeats } from "@/data/withoutRepeats";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { RootRoutes } from "@/routes";
import type { ThemeColors } from "@/theme/colors";
import { useSideMargin } from "@/theme/deviceClass";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { EmptyState } from "@/ui/EmptyState";
import { ErrorState } from "@/ui/ErrorState";
import { Screen } from "@/ui/Screen";
import { EarningRules } from "./EarningRules";
import { type LedgerRow, ledgerRows } from "./ledgerRows";
import { MilesCard } from "./MilesCard";
import { useXpLedger } from "./queries";

/** More than fit on any screen. */
const SCREENFUL = 20;

/** What the miles are for, how they are earned, and where the learner's own came from. */
export function CurrencyGuideScreen() {
  // The route may come without a total, or with one that is no number; the card then shows 0.
  const { params } = useRoute<RouteProp<RootRoutes, "CurrencyGuide">>();
  const { t, locale } = useMobileCoreI18n();
  const paddingHorizontal = useSideMargin();
  const ledger = useXpLedger();
  // isLoadingError is true only when the very first load failed. A later page that fails leaves
  // the rows in place.
  const { isLoading, isLoadingError, isFetchingNextPage, hasNextPage, refetch } = ledger;
  const loadMore = useLoadMore(ledger);
  // Pages are cut by number, so something earned between two requests can push an older entry onto
  // the next page, where it comes again. A repeat would count twice in a merged row, or give two
  // rows the same key.
  const items = withoutRepeats(ledger.data?.pages.flatMap((page) => page.items) ?? []);
  // Built anew from all items and not page by page, so a run of words that crosses the border of
  // two pages stays one row.
  const rows = ledgerRows(items, t, locale);
  useNextPageWhileShort(items.length, rows.length, loadMore);

  return (
    <Screen>
      <FlatList
        data={rows}
        keyExtractor={({ id }) => String(id)}
        renderItem={({ item }) => <LedgerCard row={item} />}
        contentContainerStyle={[styles.content, { paddingHorizontal }]}
        onEndReachedThreshold={0.4}
        onEndReached={loadMore}
        removeClippedSubviews
        initialNumToRender={12}
        maxToRenderPerBatch={10}
        updateCellsBatchingPeriod={50}
        windowSize={7}
        ListHeaderComponent={
          <View style={styles.head}>
            <MilesCard total={Number(params?.xpTotal) || 0} />
            <Overview />
            <EarningRules />
            <Text weight="bold" accessibilityRole="header">
              {t("cg_tab_ledger")}
            </Text>
          </View>
        }
        ListEmptyComponent={
          isLoading ? null : isLoadingError ? (
            <ErrorState title={t("core_load_failed")} retryLabel={t("core_retry")} onRetry={refetch} />
          ) : (
            <EmptyState title={t("user_points_ledger_empty")} />
          )
        }
        ListFooterComponent={
          // It keeps its height when a page fails to come: a list that shrinks reaches its end again, and asks again.
          hasNextPage ? <View style={styles.next}>{isFetchingNextPage ? <Spinner /> : null}</View> : null
        }
      />
    </Screen>
  );
}

/**
 * Words that were learned in a row share one row, so a page may add few or none. A list that does not grow never reaches
 * its end again: the next page follows by itself.
 */
function useNextPageWhileShort(items: number, rows: number, loadMore: () => Promise<void>) {
  // The number of rows when the last page was looked at. It is a ref because a change of it needs
  // no new render.
  const shown = useRef(0);
  // An effect event reads the latest rows and loadMore, so the effect below need not run again
  // whenever these change.
  const follow = useEffectEvent(() => {
    // Twenty reviews in a row make 1 row, and 1 < 20 asks for the next page. With 25 rows before
    // and 25 after, the page only lengthened the last run, so that asks as well.
    if (rows < SCREENFUL || rows === shown.current) void loadMore();
    shown.current = rows;
  });
  // The count of items drives this, not the count of rows: a page that merges wholly into the last
  // row changes the first but not the second. With no items yet, the first load is left to the
  // query.
  useEffect(() => {
    if (items > 0) follow();
  }, [items]);
}

function Overview() {
  const { t } = useMobileCoreI18n();
  const themed = useThemedStyles(createStyles);
  return (
    <View style={themed.card}>
      <OverviewRow name={t("cg_col_source")} value={t("cg_xp_src_summary")} />
      <OverviewRow name={t("cg_col_usage")} value={t("cg_xp_usage")} divider />
    </View>
  );
}

function OverviewRow({ name, value, divider = false }: { name: string; value: string; divider?: boolean }) {
  const themed = useThemedStyles(createStyles);
  return (
    <View style={[styles.overview, divider && themed.divider]}>
      <Text size="sm" color="gray500">
        {name}
      </Text>
      <Text size="sm" align="right" style={styles.value}>
        {value}
      </Text>
    </View>
  );
}

function LedgerCard({ row: { label, delta, time } }: { row: LedgerRow }) {
  const themed = useThemedStyles(createStyles);
  return (
    <View style={[themed.card, themed.bordered, styles.row]}>
      <Text weight="bold" color="successText" style={styles.delta}>
        {delta}
      </Text>
      <Text size="sm" numberOfLines={1} style={styles.value}>
        {label}
      </Text>
      <Text size="xs" color="gray500">
        {time}
      </Text>
    </View>
  );
}

/**
 * The amounts have a fixed width and figures of equal breadth, so the labels beside them start at
 * the same place in each row.
 */
const styles = StyleSheet.create({
  content: { flexGrow: 1, gap: spacing.sm, paddingTop: spacing.lg, paddingBottom: spacing.xl },
  head: { gap: 12, marginBottom: spacing.xs },
  next: { height: 52, justifyContent: "center" },
  overview: { flexDirection: "row", gap: spacing.md, paddingVertical: 12 },
  value: { flex: 1 },
  row: { flexDirection: "row", alignItems: "center", gap: spacing.sm, paddingVertical: 14 },
  delta: { width: 52, fontVariant: ["tabular-nums"] },
});

/**
 * Kept apart from the styles above because these need the colours of the current theme.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      paddingHorizontal: spacing.md,
      borderRadius: 14,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    bordered: { borderWidth: StyleSheet.hairlineWidth, borderColor: colors.border },
    divider: { borderTopWidth: StyleSheet.hairlineWidth, borderColor: colors.border },
  });
