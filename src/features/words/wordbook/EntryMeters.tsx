/*
 * Draws two small meters for an entry of the wordbook: dots for its difficulty out of five, and a
 * track with a swimmer for its progress towards a target. The numbers beside them come from the
 * same values, and each meter is read out as one labelled element.
 */
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { Text } from "@/ui/controls/Text";
import { OrvoIcon } from "@/ui/drawings/OrvoIcon";
import { SharkFinIcon } from "@/ui/drawings/SharkFinIcon";
import { progressTarget, type WordbookEntry } from "./wordbookEntry";

const DIFFICULTIES = [1, 2, 3, 4, 5];
/**
 * The width of the swimmer, needed below to centre him on the end of the covered way.
 */
const ORVO = 19;

/** How hard a word is for the learner, and how close to learned: down the list, Orvo races against himself. */
export function EntryMeters({ entry }: { entry: WordbookEntry }) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { t } = useMobileCoreI18n();
  const { isTabletUp } = useDeviceClass();
  const { memoryDifficulty, progress, word } = entry;
  const target = progressTarget(entry);
  // The target counts as at least 1, so a target of 0 does not divide by zero, and progress beyond
  // the target stops at the full track. Progress 3 of 5 gives 0.6, 7 of 5 gives 1.
  const share = Math.min(1, progress / Math.max(1, target));
  // On phones a word of more than 12 characters gets the shorter track, which leaves it more room.
  // The swimmer may stand out 4 beyond either end: on a track of 50 he lies at -4 for a share of
  // 0, at 15.5 for a half and at 35 for 1.
  const length = isTabletUp ? 104 : word.length > 12 ? 30 : 50;
  return (
    <View style={styles.meters}>
      <View
        accessible
        accessibilityLabel={`${t("wordbook_legend_difficulty")}: ${memoryDifficulty}/5`}
        style={styles.meter}
      >
        <SharkFinIcon size={11} color={colors.textSecondary} />
        <View style={styles.dots}>
          {DIFFICULTIES.map((step) => (
            <View key={step} style={step <= memoryDifficulty ? styles.activeDot : styles.dot} />
          ))}
        </View>
        <Text size="xs" weight="semibold" color="textSecondary" style={styles.number}>
          {memoryDifficulty}/5
        </Text>
      </View>
      <View
        accessible
        accessibilityLabel={`${t("wordbook_legend_progress")}: ${progress}/${target}`}
        style={styles.meter}
      >
        <View style={[styles.track, { width: length }]}>
          <View style={[styles.way, { width: share * length }]} />
          <View
            style={[
              styles.orvo,
              { left: Math.min(Math.max(-4, share * length - ORVO / 2), length - ORVO + 4) },
            ]}
          >
            <OrvoIcon size={ORVO} variant="fill" color={colors.accent} edge={colors.surface} />
          </View>
        </View>
        <Text size="xs" weight="bold" color="accent" style={styles.number}>
          {progress}/{target}
        </Text>
      </View>
    </View>
  );
}

/**
 * Reached dots are wider, so the row grows with the difficulty: 3 of 5 takes 21 + 8 for the dots
 * and 8 for the gaps, 37 in all. The swimmer is placed absolutely and takes no room in the track,
 * whose top margin leaves space above it.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    meters: { flexDirection: "row", alignItems: "center", gap: 12 },
    meter: { flexDirection: "row", alignItems: "center", gap: 6 },
    dots: { flexDirection: "row", alignItems: "center", gap: 2 },
    dot: { width: 4, height: 4, borderRadius: 2, backgroundColor: colors.border },
    activeDot: { width: 7, height: 4, borderRadius: 2, backgroundColor: colors.textSecondary },
    number: { fontVariant: ["tabular-nums"] },
    track: { height: 5, marginTop: 9, borderRadius: 2.5, backgroundColor: colors.successSubtle },
    way: { height: 5, borderRadius: 2.5, backgroundColor: colors.accent },
    orvo: { position: "absolute", bottom: 2 },
  });
