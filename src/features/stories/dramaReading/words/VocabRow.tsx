/*
 * Draws one vocabulary entry as a pressable header with, while it is open, a block of details
 * under it. The row keeps no open state of its own: a press calls onToggle, and the row changes
 * once the parent passes a new isOpen. The entry feeds both header and details, while place goes
 * through to the add button alone.
 */
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { AnimatedChevron } from "@/features/stories/dramaReading/AnimatedChevron";
import type { ReadingVocabEntry } from "@/features/stories/dramaReading/api";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { AddWordButton } from "./AddWordButton";
import { PhoneticDisplay } from "./PhoneticDisplay";
import { VocabCardBody } from "./VocabCardBody";
import type { EpisodeOfShow } from "./vocabulary";

interface VocabRowProps {
  entry: ReadingVocabEntry;
  place: EpisodeOfShow;
  isOpen: boolean;
  onToggle: () => void;
}

/** A word in a list; what it means opens below it. */
export function VocabRow({ entry, place, isOpen, onToggle }: VocabRowProps) {
  const styles = useThemedStyles(createStyles);
  // An empty general is passed over like a missing one, so zh gets its turn. Splitting yields at
  // least one piece, so gloss is a string even when both are absent; "to go away\nto quit" gives
  // "to go away".
  const [gloss] = (entry.general || entry.zh || "").split("\n");
  // The gloss stays in the tree with empty text while the row is open, because its flex is what
  // holds the chevron at the right edge. The details are unmounted on closing, so state held
  // inside them does not survive a fold.
  return (
    <View style={styles.row}>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={entry.word}
        accessibilityState={{ expanded: isOpen }}
        onPress={onToggle}
        style={dimsWhenPressed(styles.head)}
      >
        <ControlText style={styles.word}>{entry.word}</ControlText>
        <Text size="sm" color="textSecondary" numberOfLines={1} style={styles.gloss}>
          {isOpen ? "" : gloss}
        </Text>
        <AnimatedChevron open={isOpen} />
      </AnalyticsPressable>
      {isOpen ? (
        <View style={styles.details}>
          <PhoneticDisplay entry={entry} />
          <VocabCardBody entry={entry} />
          <AddWordButton entry={entry} place={place} />
        </View>
      ) : null}
    </View>
  );
}

/**
 * The header has a minimum height, not a fixed one, so it can grow with larger text.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    row: { borderRadius: radius.lg, borderCurve: "continuous", backgroundColor: colors.surface },
    head: {
      minHeight: 48,
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      paddingHorizontal: 14,
      borderRadius: radius.lg,
    },
    word: {
      fontSize: typography.fontSize.md,
      fontWeight: typography.fontWeight.semibold,
      color: colors.textPrimary,
    },
    gloss: { flex: 1, textAlign: "right" },
    details: { gap: 14, paddingHorizontal: 14, paddingBottom: 14 },
  });
