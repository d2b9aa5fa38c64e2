/*
 * Holds the two history lists behind a pair of tabs and turns taps on their entries into
 * navigation. Both panes stay mounted and are merely hidden, so they keep their state across
 * switches. Which tab is in front and which tabs have been seen are held apart: the first decides
 * what is visible, the second what may load.
 */
import { type RouteProp, useNavigation, useRoute } from "@react-navigation/native";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { RootRoutes } from "@/routes";
import { spacing } from "@/theme/tokens";
import { Screen } from "@/ui/Screen";
import { PlanHistoryListPane } from "./PlanHistoryListPane";
import { SegmentedTabs } from "./SegmentedTabs";
import { SummaryHistoryListPane } from "./SummaryHistoryListPane";

type Tab = "plans" | "summaries";

/** What the learner has done with the tutors. */
export function VoiceHistoryScreen() {
  const { params } = useRoute<RouteProp<RootRoutes, "VoiceHistory">>();
  const { t } = useMobileCoreI18n();
  const navigation = useNavigation();
  // Anything but "summaries", a missing parameter included, opens the plans. It is read on the
  // first render alone, so later parameters don't switch the tab.
  const [tab, setTab] = useState<Tab>(params?.initialTab === "summaries" ? "summaries" : "plans");
  // A tab loads when it is first looked at, and keeps what it has.
  const [shown, setShown] = useState<readonly Tab[]>([tab]);
  // A key made of blanks trims to nothing and becomes undefined, which the panes take as all
  // tutors.
  const personaKey = params?.personaKey?.trim() || undefined;

  // shown only grows, and a tab enters it once: from ["plans"] the first press on the other tab
  // makes ["plans", "summaries"], and later presses change only tab.
  function select(next: Tab) {
    setTab(next);
    if (!shown.includes(next)) setShown([...shown, next]);
  }

  return (
    <Screen column contentStyle={styles.content}>
      <SegmentedTabs
        tabs={[
          { key: "plans", label: t("voice_plans_tab_label") },
          { key: "summaries", label: t("voice_summaries_tab_label") },
        ]}
        value={tab}
        onChange={select}
      />
      <View style={tab === "plans" ? styles.pane : styles.hidden}>
        <PlanHistoryListPane
          personaKey={personaKey}
          active={shown.includes("plans")}
          onOpenPlan={(planId) => navigation.navigate("VoicePlanDetail", { planId })}
        />
      </View>
      <View style={tab === "summaries" ? styles.pane : styles.hidden}>
        <SummaryHistoryListPane
          personaKey={personaKey}
          active={shown.includes("summaries")}
          onOpenSummary={({ id, created_at, round_count }) =>
            navigation.navigate("VoiceSummaryDetail", {
              summaryId: id,
              createdAt: created_at,
              roundCount: round_count,
            })
          }
        />
      </View>
    </Screen>
  );
}

/**
 * display "none" takes a pane out of the layout, so the other one fills the room.
 */
const styles = StyleSheet.create({
  content: { paddingTop: 12, gap: spacing.sm },
  pane: { flex: 1 },
  hidden: { display: "none" },
});
