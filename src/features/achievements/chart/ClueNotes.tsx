import { ScrollView, StyleSheet, View } from "react-native";
import { Bracketed } from "@/features/achievements/Bracketed";
import { badgeName, resolveLocalizedText } from "@/features/achievements/badges/catalogue";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import type { ChartClue } from "./clues";

/** The clues that the learner may read, and when the next one comes. */
export function ClueNotes({ clues }: { clues: ChartClue[] }) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const nextLocked = clues.find(({ revealed }) => !revealed);
  return (
    <ScrollView style={styles.notes} contentContainerStyle={styles.list}>
      {clues.map(
        (clue, index) => clue.revealed && <Note key={clue.line.badgeCode} clue={clue} number={index + 1} />,
      )}
      {nextLocked && (
        <View style={[styles.note, styles.locked]}>
          <Text style={styles.marker}>?</Text>
          <Text size="xs" color="textTertiary" lineFactor={1.5} style={styles.promise}>
            {t("user_chart_locked_slot", { level: nextLocked.revealLevel })}
          </Text>
        </View>
      )}
    </ScrollView>
  );
}

function Note({ clue: { line, solved }, number }: { clue: ChartClue; number: number }) {
  const { t, locale } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.note}>
      <Text style={[styles.marker, solved && styles.solvedMarker]}>{solved ? "✓" : number}</Text>
      <View style={{ flex: 1, gap: spacing.xs }}>
        <Bracketed
          size="sm"
          color={solved ? "textTertiary" : "textPrimary"}
          lineFactor={1.45}
          words={resolveLocalizedText(line.clueI18n, locale)}
          wordStyle={solved && { textDecorationLine: "line-through" }}
        />
        {solved ? (
          <Text style={[styles.state, { color: SOLVED }]}>
            {t("user_chart_solved_as", { name: badgeName(line, locale) })}
          </Text>
        ) : (
          <Text color="textTertiary" style={styles.state}>
            {t("user_chart_pending")}
          </Text>
        )}
      </View>
    </View>
  );
}

const SOLVED = "#34D399";

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    notes: { flexGrow: 0, flexShrink: 1 },
    list: { gap: spacing.sm, padding: spacing.sm },
    note: {
      flexDirection: "row",
      gap: 10,
      padding: 12,
      borderRadius: 11,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
      backgroundColor: colors.surfaceSunken,
    },
    locked: { alignItems: "center", borderStyle: "dashed", backgroundColor: "transparent" },
    marker: {
      width: 20,
      height: 20,
      overflow: "hidden",
      borderRadius: 10,
      fontSize: 10,
      lineHeight: 20,
      fontWeight: "700",
      textAlign: "center",
      color: colors.textSecondary,
      backgroundColor: colors.gray100,
    },
    solvedMarker: { color: SOLVED, backgroundColor: "rgba(52,211,153,0.15)" },
    state: { fontSize: 10.5 },
    promise: { flex: 1, fontStyle: "italic" },
  });
