/*
 * Draws the search history and passes each press on. The entries, the chosen group and the loading
 * state come from `useSearchHistory`, and clearing, removing, choosing and retrying go back to it,
 * so this card holds no state of its own. Opening an entry is left to the parent. Below the
 * heading stands one of three things: the entries, an error with a retry, or a line of text.
 */
import Clock from "lucide-react-native/icons/clock";
import Trash from "lucide-react-native/icons/trash-2";
import X from "lucide-react-native/icons/x";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { Chip } from "@/ui/controls/Chip";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import { Tag } from "@/ui/controls/Tag";
import { Text } from "@/ui/controls/Text";
import { ErrorState } from "@/ui/ErrorState";
import type { SearchHistoryItem } from "./api";
import { groupLabelOfIntent, HISTORY_GROUPS } from "./labels";
import { ResultCard } from "./ResultCard";
import type { useSearchHistory } from "./useSearchHistory";

interface HistoryCardProps {
  /**
   * The whole result of the hook, which the parent calls; the card and its parent thus see the
   * same history.
   */
  history: ReturnType<typeof useSearchHistory>;
  /**
   * Receives the entire entry and not just its text, so the parent can also go by its intent when
   * it searches again.
   */
  onOpen: (entry: SearchHistoryItem) => void;
}

/** What the learner has searched, to be searched again. */
export function HistoryCard({ history, onOpen }: HistoryCardProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  // Narrow screens get tighter chips: at a width of 360 the gap between them is 4, from 375 on it
  // is 8.
  const { width } = useDeviceClass();
  // `stand` matters here just while there are no entries: "failed" brings the retry, "loaded" the
  // hint that nothing is there, and any other value an empty line.
  const { group, entries, stand, hasGroups } = history;
  // Entries go before `stand`: if loading fails while some are at hand, they stay visible in place
  // of the error. Without entries the clear button goes too, as it would have nothing to clear.
  const hasEntries = entries.length > 0;
  // The group chips depend on `hasGroups` and not on the entries, so a group with nothing in it
  // can still be left for another. Until loading has ended, the text below is empty but keeps its
  // minimum height of 24, which leaves room for the hint.
  return (
    <ResultCard>
      <View style={styles.head}>
        <Clock size={17} color={colors.textSecondary} />
        <Text weight="bold" accessibilityRole="header" style={styles.title}>
          {t("search_history_title")}
        </Text>
        {hasEntries ? (
          <AnalyticsPressable
            accessibilityRole="button"
            onPress={history.clear}
            style={dimsWhenPressed(styles.clear)}
          >
            <Trash size={15} color={colors.textSecondary} />
            <ControlText style={[styles.clearText, { color: colors.textSecondary }]}>
              {t("search_history_clear")}
            </ControlText>
          </AnalyticsPressable>
        ) : null}
      </View>
      {hasGroups ? (
        <View accessibilityRole="radiogroup" style={[styles.groups, { columnGap: width < 375 ? 4 : 8 }]}>
          {HISTORY_GROUPS.map((one) => (
            <Chip
              key={one.group}
              label={t(one.label)}
              active={one.group === group}
              onPress={() => history.choose(one.group)}
            />
          ))}
        </View>
      ) : null}
      {hasEntries ? (
        <View>
          {entries.map((entry) => (
            <View key={entry.id} style={styles.entry}>
              <AnalyticsPressable
                accessibilityRole="button"
                accessibilityLabel={entry.query}
                onPress={() => onOpen(entry)}
                style={dimsWhenPressed(styles.query)}
              >
                <Tag label={t(groupLabelOfIntent(entry.intent))} />
                <Text numberOfLines={1} style={styles.text}>
                  {entry.query}
                </Text>
              </AnalyticsPressable>
              <IconTouchTarget
                accessibilityLabel={t("search_history_delete_item")}
                onPress={() => history.remove(entry.id)}
              >
                <X size={17} color={colors.textSecondary} />
              </IconTouchTarget>
            </View>
          ))}
        </View>
      ) : stand === "failed" ? (
        <ErrorState
          mode="inline"
          title={t("core_operation_failed_retry")}
          retryLabel={t("core_retry")}
          onRetry={history.retry}
        />
      ) : (
        <Text size="sm" color="textSecondary" style={styles.empty}>
          {stand === "loaded" ? t("search_history_empty") : ""}
        </Text>
      )}
    </ResultCard>
  );
}

/**
 * The clear button is 44 high for the finger, yet its margins of -8 above and below leave 44 - 16
 * = 28 in the layout, just the minimum height of `head`, so the heading does not grow when the
 * button appears. The margin of -12 on `entry` lets the delete target reach into the card's
 * padding. Colours from the theme are set in the markup, since these styles are created once.
 */
const styles = StyleSheet.create({
  head: { minHeight: 28, flexDirection: "row", alignItems: "center", gap: 8 },
  title: { flex: 1 },
  clear: { minHeight: 44, marginVertical: -8, flexDirection: "row", alignItems: "center", gap: 5 },
  clearText: { fontSize: 14 },
  groups: { flexDirection: "row", flexWrap: "wrap", rowGap: 8 },
  entry: { flexDirection: "row", alignItems: "center", marginRight: -12 },
  query: { flex: 1, minHeight: 46, flexDirection: "row", alignItems: "center", gap: 10 },
  text: { flex: 1 },
  empty: { minHeight: 24 },
});
