/*
 * Holds the three lists that close the weekly report: sites with bars, words as chips, and
 * practice by kind. Each component takes its part of the summary and draws it in a card, in the
 * order given. None of them has a text for an empty list, so the caller leaves out those with
 * nothing to show. Sites and practice share Line for their rows.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import type { WeeklySummary } from "@/features/progress/weeklyApi";
import type { MessageKey, Translator } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { entryOf } from "@/services/entryOf";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { SectionTitle } from "@/ui/controls/SectionTitle";
import { Text } from "@/ui/controls/Text";

/**
 * Both limits cut from the front without sorting, so the entries that matter most must come first
 * in the data.
 */
const MOST_SITES = 5;
const MOST_WORDS = 16;

/**
 * Expects each domain once, since the domain is the React key of its row.
 */
export function TopSites({ sites }: { sites: WeeklySummary["topSites"] }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const shown = sites.slice(0, MOST_SITES);
  // Taken from the shown sites, not the full list, so the longest visible bar fills its track.
  // Counts of 8 and 2 give widths of 100% and 25%. The floor of 1 avoids dividing by zero when the
  // counts are all 0.
  const most = Math.max(1, ...shown.map(({ count }) => count));
  return (
    <AppCard>
      <SectionTitle>{t("weekly_top_sites")}</SectionTitle>
      <Text size="xs" color="gray500" style={styles.note}>
        {t("weekly_top_sites_hint")}
      </Text>
      {shown.map(({ domain, count, adds }, index) => (
        <Line key={domain} isFirst={index === 0}>
          <Text size="sm" numberOfLines={1} style={styles.domain}>
            {domain}
          </Text>
          <View style={[styles.track, { backgroundColor: colors.surfaceSunken }]}>
            <View
              style={[styles.fill, { width: `${(count / most) * 100}%`, backgroundColor: colors.accent }]}
            />
          </View>
          <Text size="xs" color="gray600" style={styles.figures}>
            {`${count.toLocaleString()} · +${adds.toLocaleString()}`}
          </Text>
        </Line>
      ))}
    </AppCard>
  );
}

/**
 * Key and name stand in for each other when one is empty: the key is preferred for identity, the
 * name for display. A count is added from 2 upwards, so a word met once is a plain chip.
 */
export function WordCloud({ words }: { words: WeeklySummary["wordCloud"] }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  return (
    <AppCard>
      <SectionTitle style={styles.note}>{t("weekly_word_cloud")}</SectionTitle>
      <View style={styles.chips}>
        {words.slice(0, MOST_WORDS).map(({ key, name, value }) => (
          <View key={key || name} style={[styles.chip, { backgroundColor: colors.surfaceSunken }]}>
            <Text size="sm" numberOfLines={1} style={styles.word}>
              {name || key}
            </Text>
            {value > 1 ? (
              <Text size="xs" weight="bold" color="accentDark">
                {value}
              </Text>
            ) : null}
          </View>
        ))}
      </View>
    </AppCard>
  );
}

type PracticeEntry = WeeklySummary["practice"][number];

/**
 * A kind of practice missing here is still listed, under its raw key.
 */
const PRACTICE_LABELS: Record<string, MessageKey> = {
  voice: "weekly_practice_voice",
  express: "weekly_practice_express",
  review: "weekly_practice_review",
};

/**
 * Voice practice is told by count and minutes together; for the other kinds the minutes are left
 * out and the count stands alone.
 */
const practiceValue = ({ key, count, minutes }: PracticeEntry, t: Translator) =>
  key === "voice" ? t("weekly_voice_value", { count, minutes }) : count.toLocaleString();

export function Practice({ practice }: { practice: PracticeEntry[] }) {
  const { t } = useMobileCoreI18n();
  return (
    <AppCard>
      <SectionTitle>{t("weekly_practice_title")}</SectionTitle>
      {practice.map((entry, index) => {
        const label = entryOf(PRACTICE_LABELS, entry.key);
        return (
          <Line key={entry.key} isFirst={index === 0}>
            <Text size="sm" style={styles.label}>
              {label ? t(label) : entry.key}
            </Text>
            <Text size="sm" weight="bold">
              {practiceValue(entry, t)}
            </Text>
          </Line>
        );
      })}
    </AppCard>
  );
}

/**
 * One row of a list. The rule is drawn above a row and left off the first, so it appears between
 * rows and not under the card's title.
 */
function Line({ isFirst, children }: { isFirst: boolean; children: ReactNode }) {
  const { colors } = useTheme();
  return (
    <View
      style={[
        styles.line,
        { borderColor: colors.border, borderTopWidth: isFirst ? 0 : StyleSheet.hairlineWidth },
      ]}
    >
      {children}
    </View>
  );
}

/**
 * The fixed width of domain makes the tracks of the rows start at the same place; a longer name is
 * cut to one line. In word, flexShrink lets a long word give way so that its count stays inside
 * the chip.
 */
const styles = StyleSheet.create({
  note: { marginBottom: spacing.sm },
  line: { minHeight: 44, flexDirection: "row", alignItems: "center", gap: 12, paddingVertical: 10 },
  domain: { width: 96 },
  track: { flex: 1, height: 8, overflow: "hidden", borderRadius: 4 },
  fill: { height: 8, borderRadius: 4 },
  figures: { fontVariant: ["tabular-nums"] },
  chips: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm },
  chip: {
    maxWidth: "100%",
    flexDirection: "row",
    alignItems: "center",
    gap: 6,
    paddingVertical: 6,
    paddingHorizontal: 12,
    borderRadius: radius.full,
  },
  word: { flexShrink: 1 },
  label: { flex: 1 },
});
