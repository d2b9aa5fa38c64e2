/*
 * Puts one week's summary on the page as a column of cards, or shows a single empty card if the
 * week has nothing that counts. It fetches nothing and keeps no state: the summary comes in whole,
 * and each card gets the part it draws. The two distribution cards are the same component, fed
 * with articles and with words, and share one way of naming sources.
 */
import { View } from "react-native";
import type { WeeklySummary } from "@/features/progress/weeklyApi";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { entryOf } from "@/services/entryOf";
import { spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { EmptyState } from "@/ui/EmptyState";
import { AiSummaryCard } from "./AiSummaryCard";
import { DailySourceChart } from "./DailySourceChart";
import { DistributionBar } from "./DistributionBar";
import { KeyNumbers } from "./KeyNumbers";
import { SOURCE_LABEL_KEY } from "./sources";
import { Practice, TopSites, WordCloud } from "./WeekLists";
import { isEmptyWeek } from "./week";

/** Everything that is told of one week. */
export function WeekReport({ week }: { week: WeeklySummary }) {
  const { t } = useMobileCoreI18n();
  const { kpis, daily, inputSources, wordSources, topSites, wordCloud, practice } = week;

  // A known key gets its translated label. Otherwise the key itself is shown, and the name only
  // when the key is empty.
  function labelOf({ key, name }: (typeof inputSources)[number]) {
    const label = entryOf(SOURCE_LABEL_KEY, key);
    return label ? t(label) : key || name;
  }

  // The test leaves out the daily chart and the sources, so a week with values in those alone
  // still ends here.
  if (isEmptyWeek(week)) {
    return (
      <AppCard style={{ minHeight: 200 }}>
        <EmptyState mood="warm" title={t("weekly_empty")} />
      </AppCard>
    );
  }
  // The distribution cards stay even without data, as they bring their own empty hint. The last
  // three lists have none and are left out instead.
  return (
    <View style={{ gap: spacing.md }}>
      <AiSummaryCard data={week} />
      <KeyNumbers kpis={kpis} />
      <DailySourceChart daily={daily} />
      <DistributionBar
        title={t("weekly_input_title")}
        subtitle={t("weekly_input_subtitle")}
        data={inputSources}
        unit={t("weekly_input_unit")}
        emptyHint={t("weekly_input_empty")}
        labelOf={labelOf}
      />
      <DistributionBar
        title={t("weekly_wordsrc_title")}
        subtitle={t("weekly_wordsrc_subtitle")}
        data={wordSources}
        unit={t("weekly_wordsrc_unit")}
        emptyHint={t("weekly_wordsrc_empty")}
        labelOf={labelOf}
      />
      {topSites.length > 0 ? <TopSites sites={topSites} /> : null}
      {wordCloud.length > 0 ? <WordCloud words={wordCloud} /> : null}
      {practice.length > 0 ? <Practice practice={practice} /> : null}
    </View>
  );
}
