import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import Svg, { Path } from "react-native-svg";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ChartClue } from "@/features/achievements/chart/clues";
import { TreasureChartModal } from "@/features/achievements/chart/TreasureChartModal";
import { seenClues } from "@/features/achievements/seen";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

/** The way to the treasure chart. A dot tells of clues that came since it was last open. */
export function ChartStrip({ clues }: { clues: ChartClue[] }) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const [isOpen, setIsOpen] = useState(false);
  // Not known for a moment. A dot that came and went with every opening of the zone would tell nothing.
  const [seen, setSeen] = useState<number>();
  useEffect(() => {
    const start = (stored = 0) => setSeen((since = stored) => since);
    seenClues.read().then(start, () => start());
  }, []);

  const total = clues.length;
  const marked = clues.filter(({ revealed }) => revealed).length;
  const next = clues.find(({ revealed }) => !revealed);
  const progress = [
    t("user_chart_marked", { marked, total }),
    next
      ? t("user_chart_next_unfold", { level: next.revealLevel })
      : clues.every(({ solved }) => solved) && t("user_chart_done", { total }),
  ];
  const open = () => {
    setIsOpen(true);
    setSeen(marked);
    seenClues.write(marked).catch(() => {});
  };

  return (
    <>
      <AnalyticsPressable accessibilityRole="button" onPress={open} style={dimsWhenPressed(styles.strip)}>
        <FoldedMap />
        <View style={{ flex: 1 }}>
          <View style={styles.heading}>
            <Text size="sm" weight="bold">
              {t("user_chart_title")}
            </Text>
            {seen !== undefined && marked > seen ? <View style={styles.news} /> : null}
          </View>
          <Text numberOfLines={1} size="xs" color="textSecondary" style={{ marginTop: 2 }}>
            {progress.filter(Boolean).join(" · ")}
          </Text>
        </View>
        <Text aria-hidden color="textTertiary" style={{ fontSize: 18 }}>
          ›
        </Text>
      </AnalyticsPressable>
      <TreasureChartModal visible={isOpen} clues={clues} onClose={() => setIsOpen(false)} />
    </>
  );
}

const FoldedMap = () => (
  <Svg width={36} height={31} viewBox="0 0 40 34" aria-hidden>
    <Path
      d="M3 6 L13 3 L27 6 L37 3 V28 L27 31 L13 28 L3 31 Z"
      fill="rgba(14,26,46,0.9)"
      stroke="#38BDF8"
      strokeWidth={1.4}
    />
    <Path d="M13 3 V28 M27 6 V31" stroke="#38BDF8" strokeWidth={1} opacity={0.5} />
    <Path
      d="M8 22 Q14 12 21 16 T33 10"
      fill="none"
      stroke="#0EA5E9"
      strokeWidth={1.3}
      strokeDasharray="3 2.5"
    />
    <Path
      d="M31.6 8.6 l2.8 2.8 M34.4 8.6 l-2.8 2.8"
      stroke="#F59E0B"
      strokeWidth={1.6}
      strokeLinecap="round"
    />
  </Svg>
);

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    strip: {
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.sm,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
      borderWidth: StyleSheet.hairlineWidth,
      borderStyle: "dashed",
      borderRadius: radius.md,
      borderColor: "rgba(56,189,248,0.45)",
      backgroundColor: colors.surfaceSunken,
    },
    heading: { flexDirection: "row", alignItems: "center", gap: 6 },
    news: { width: 7, height: 7, borderRadius: 3.5, backgroundColor: "#EF4444" },
  });
