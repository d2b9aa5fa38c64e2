import { BlurView } from "expo-blur";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { CloseButton } from "@/ui/controls/CloseButton";
import { Text } from "@/ui/controls/Text";
import { DialogCard } from "@/ui/sheets/DialogCard";
import { ChartStop } from "./ChartStop";
import { ClueNotes } from "./ClueNotes";
import type { ChartClue } from "./clues";
import { Fog, SeaDrawing } from "./SeaDrawing";
import { buildChartSketch } from "./sketch";

interface TreasureChartModalProps {
  visible: boolean;
  /** Without one there is no chart. */
  clues: ChartClue[];
  onClose: () => void;
}

/** A night sea with a stop for every hidden badge that has a clue. */
export function TreasureChartModal({ visible, clues, onClose }: TreasureChartModalProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  if (clues.length === 0) return null;
  const marked = clues.filter(({ revealed }) => revealed).length;
  return (
    <DialogCard
      visible={visible}
      title={t("user_chart_title")}
      onClose={onClose}
      closesOutside
      dim={0.35}
      edge={spacing.md}
      behind={<BlurView intensity={35} tint="dark" style={StyleSheet.absoluteFill} />}
      style={styles.card}
    >
      <View style={styles.header}>
        <View style={styles.heading}>
          <Text weight="bold" accessibilityRole="header">
            {`🗺️ ${t("user_chart_title")}`}
          </Text>
          <Text size="xs" color="textTertiary">
            {t("user_chart_marked", { marked, total: clues.length })}
          </Text>
        </View>
        <CloseButton
          label={t("user_close_badge_details")}
          size={30}
          iconSize={16}
          onPress={onClose}
          style={styles.close}
        />
      </View>
      <Chart clues={clues} />
      <ClueNotes clues={clues} />
    </DialogCard>
  );
}

function Chart({ clues }: { clues: ChartClue[] }) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const last = clues.findLastIndex(({ revealed, solved }) => revealed || solved);
  const sketch = buildChartSketch(clues.length, last);
  return (
    <View style={styles.sea}>
      <SeaDrawing {...sketch} />
      {clues.map((clue, index) => {
        const pin = sketch.pins[index];
        return pin && <ChartStop key={clue.line.badgeCode} clue={clue} index={index} pin={pin} />;
      })}
      <Fog edge={sketch.fogLine} />
      <Text numberOfLines={1} adjustsFontSizeToFit minimumFontScale={0.8} style={styles.uncharted}>
        {t("user_chart_unexplored")}
      </Text>
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      maxWidth: 420,
      maxHeight: "86%",
      borderRadius: 18,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
    },
    header: { flexDirection: "row", alignItems: "center", gap: spacing.sm, padding: spacing.md },
    heading: { flex: 1, flexDirection: "row", flexWrap: "wrap", alignItems: "baseline", columnGap: 8 },
    close: {
      borderRadius: radius.sm,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
    },
    sea: {
      height: 200,
      marginHorizontal: spacing.sm,
      overflow: "hidden",
      borderRadius: 14,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: "rgba(207,228,242,0.14)",
      backgroundColor: "#101E30",
    },
    uncharted: {
      position: "absolute",
      top: "50%",
      right: -76,
      width: 180,
      height: 14,
      marginTop: -7,
      fontSize: 10,
      lineHeight: 14,
      letterSpacing: 3,
      textAlign: "center",
      color: "#7D98AD",
      transform: [{ rotate: "90deg" }],
      pointerEvents: "none",
    },
  });
