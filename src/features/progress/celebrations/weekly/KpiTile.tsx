/*
 * Draws one figure of the weekly card as a coloured tile: the value with its unit, a label, and a
 * badge if there is a gain. The item's key picks texts and colours from a table, while its place
 * in the row sets the delays, so the tiles come one after another. The caller supplies the badge's
 * delay, because badges are timed across all tiles.
 */
import { StyleSheet, View } from "react-native";
import { PopIn } from "@/features/progress/celebrations/PopIn";
import { useCountUp } from "@/features/progress/celebrations/useCountUp";
import type { WeeklyCard } from "@/features/progress/celebrations/weeklyCard";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { Text } from "@/ui/controls/Text";

type Item = WeeklyCard["items"][number];

interface Look {
  label: MessageKey;
  unit: MessageKey;
  background: keyof ThemeColors;
  ink: keyof ThemeColors;
}

/**
 * Typed as a record over the item keys, so a new kind of item doesn't compile until it has a look.
 * Colours are held as theme keys and looked up on rendering, which lets them follow the theme.
 */
const LOOKS: Record<Item["key"], Look> = {
  readWords: {
    label: "celebration_weekly_kpi_read",
    unit: "weekly_unit_words",
    background: "accentSubtle",
    ink: "accentDark",
  },
  newWords: {
    label: "weekly_kpi_new_words",
    unit: "weekly_unit_count",
    background: "infoSubtle",
    ink: "infoText",
  },
  studyMinutes: {
    label: "weekly_kpi_study_minutes",
    unit: "weekly_unit_minutes",
    background: "purpleSubtle",
    ink: "purple",
  },
  voice: {
    label: "weekly_practice_voice",
    unit: "celebration_unit_times",
    background: "warningSubtle",
    ink: "warningText",
  },
};

interface KpiTileProps {
  item: Item;
  index: number;
  /** when its gain pops in */
  badgeDelay: number;
  animate: boolean;
  format: (value: number) => string;
}

/**
 * Only a `delta` of null leaves the badge out. `badgeDelay` has no effect in that case.
 */
export function KpiTile({ item: { key, value, delta }, index, badgeDelay, animate, format }: KpiTileProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { label, unit, background, ink } = LOOKS[key];
  // Counting starts 50 ms after the tile itself begins to pop in. The tile with index 2 appears at
  // 1220 ms and counts from 1270 to about 1970 ms.
  const shown = useCountUp(value, 700, 1050 + 110 * index, animate);
  return (
    <PopIn
      animate={animate}
      delay={1000 + 110 * index}
      duration={440}
      from={0.6}
      peak={1.06}
      style={[styles.tile, { backgroundColor: colors[background] }]}
    >
      <View style={styles.line}>
        <Text style={[styles.value, { color: colors[ink] }]}>{`${format(shown)} ${t(unit)}`}</Text>
        {delta !== null && (
          <PopIn animate={animate} delay={badgeDelay} duration={380} from={0.2} peak={1.3}>
            <Text size="xs" weight="bold" color="accentDark">{`+${format(delta)}`}</Text>
          </PopIn>
        )}
      </View>
      <Text size="xs" color="gray500">
        {t(label)}
      </Text>
    </PopIn>
  );
}

const styles = StyleSheet.create({
  tile: {
    // Both columns are as wide, whatever stands in them.
    flexBasis: "45%",
    flexGrow: 1,
    gap: 2,
    paddingHorizontal: 12,
    paddingVertical: 10,
    borderRadius: 14,
  },
  line: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: 4 },
  value: { flexShrink: 1, fontSize: 17, fontWeight: "800", fontVariant: ["tabular-nums"] },
});
