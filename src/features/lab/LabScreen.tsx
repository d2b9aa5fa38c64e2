/*
 * Lists the visible Lab features in groups of two-column cards and finds a place for the mascot.
 * Flags and the state of the league decide which features remain, and empty groups vanish before
 * the layout is worked out. An odd count leaves a hole at the end of a group: the mascot goes into
 * the last one, or below all groups if there is none.
 */
import { useNavigation } from "@react-navigation/native";
import { StyleSheet, View } from "react-native";
import { toLabFeatureFlagMap, useFeatureFlagsQuery } from "@/data/featureFlags";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { Screen } from "@/ui/Screen";
import { BATH_HEIGHT, BathingOrvo } from "./BathingOrvo";
import { CARD_HEIGHT, LabCard } from "./LabCard";
import { type LabFeatureGroup, visibleLabFeatures } from "./labFeatures";
import { useIsLeagueOpen } from "./queries";

/**
 * This is the order on the page. A feature whose group is not listed here would not be shown.
 */
const GROUPS: { group: LabFeatureGroup; label: MessageKey }[] = [
  { group: "assess", label: "search_lab_group_assess" },
  { group: "extend", label: "search_lab_group_extend" },
  { group: "more", label: "search_lab_group_more" },
];

/** The ways to everything that is still being tried out. */
export function LabScreen() {
  const { t } = useMobileCoreI18n();
  const { navigate } = useNavigation();
  const flags = toLabFeatureFlagMap(useFeatureFlagsQuery().data);
  const features = visibleLabFeatures({ league: useIsLeagueOpen() }, flags);
  // Empty groups must go first, because the last and the last but one are counted from the end
  // below.
  const groups = GROUPS.map(({ group, label }) => ({
    label,
    features: features.filter((feature) => feature.group === group),
  })).filter((group) => group.features.length > 0);
  // Takes negative indexes too, and a group that does not exist has no hole. Counts of 2, 3 and 1
  // give holes at -1 and -2, so the bath is tall; counts of 2 and 3 give one at -1 alone.
  const hasHole = (index: number) => (groups.at(index)?.features.length ?? 0) % 2 === 1;
  // The mascot bathes in the hole of the last group. Above it there may be another one, for his head and the bubbles.
  const isTall = groups.length > 1 && hasHole(-2);

  return (
    <Screen
      scroll={{ showsVerticalScrollIndicator: false }}
      column
      contentStyle={[styles.page, hasHole(-1) && !isTall && styles.belowHole]}
    >
      {groups.map((group, index) => (
        <View key={group.label}>
          <Text size="sm" weight="semibold" color="gray500" accessibilityRole="header" style={styles.label}>
            {t(group.label)}
          </Text>
          <View style={styles.grid}>
            {group.features.map((feature) => (
              <LabCard key={feature.key} feature={feature} onPress={() => navigate(feature.route)} />
            ))}
            {hasHole(index) ? (
              <View style={styles.hole}>
                {index === groups.length - 1 ? (
                  <View style={[styles.bath, isTall ? { bottom: 0 } : { top: 0 }]}>
                    <BathingOrvo withBubbles={isTall} />
                  </View>
                ) : null}
              </View>
            ) : null}
          </View>
        </View>
      ))}
      {hasHole(-1) ? null : (
        <View style={styles.centred}>
          <BathingOrvo />
        </View>
      )}
    </Screen>
  );
}

/**
 * The bath is placed absolutely and adds no height itself. Hung from the top of its hole it
 * reaches 180 - 122 = 58 below a card of minimum height, hence a bottom padding of 78. A tall bath
 * stands on the bottom of the hole and grows upwards instead.
 */
const styles = StyleSheet.create({
  page: { gap: spacing.lg, paddingVertical: 20 },
  belowHole: { paddingBottom: 20 + BATH_HEIGHT - CARD_HEIGHT },
  label: { marginBottom: spacing.sm, marginLeft: 2, letterSpacing: 1 },
  grid: { flexDirection: "row", flexWrap: "wrap", justifyContent: "space-between", rowGap: 14 },
  hole: { width: "48%" },
  bath: { position: "absolute", left: 0, right: 0, alignItems: "center" },
  centred: { alignItems: "center" },
});
