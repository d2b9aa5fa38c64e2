/*
 * Shows one lexicon before it is taken up: its name, level, size and description, and a stepper
 * for how many new words are to come a day. The chosen amount is the only state, and it leaves
 * through `onConfirm` when the bar at the bottom is pressed; closing hands over nothing. Facts
 * that the entry does not have are left out with their separators. The buttons keep the amount
 * between NEW_WORDS.least and NEW_WORDS.most, and the owner decides what follows a confirmation
 * and when the page goes away.
 */
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import {
  cefrColor,
  NEW_WORDS,
  type ReviewLexiconEntry,
  roundEntryVocab,
} from "@/features/words/wordbook/reviewLexicon";
import type { Translator } from "@/i18n/messages";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { CloseButton } from "@/ui/controls/CloseButton";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { PrimaryBar } from "@/ui/controls/PrimaryBar";
import { Text } from "@/ui/controls/Text";
import { LogoMark } from "@/ui/drawings/LogoMark";

interface NewLexiconProps {
  entry: ReviewLexiconEntry;
  confirmLabel: string;
  /**
   * Shown on the confirm bar alone; the close button still works meanwhile.
   */
  isLoading: boolean;
  onConfirm: (dailyLimit: number) => void;
  onClose: () => void;
  t: Translator;
}

/** What a lexicon holds whose words are not learned yet, and how many of them are to come a day. */
export function NewLexicon({ entry, confirmLabel, isLoading, onConfirm, onClose, t }: NewLexiconProps) {
  const styles = useThemedStyles(createStyles);
  // Read from the entry on mounting only. A later change of `entry` does not move the amount, so
  // the page has to be mounted anew to start from another lexicon's limit. With `??` a stored
  // limit of 0 is kept, and only a missing one gives way to the usual amount.
  const [newWords, setNewWords] = useState(entry.dailyNewWordLimit ?? NEW_WORDS.usual);
  const { wordCount, entryVocab, description } = entry;
  // The band may come with spaces around it or be blank: " b2 " becomes "b2" and is shown as "B2",
  // while "  " becomes "" and drops both the badge and the fact.
  const band = entry.cefrBand?.trim() ?? "";
  // What is missing, 0 or empty ends up falsy in this list and is filtered out, which is why a
  // count of 0 is not shown. The separators go in afterwards, before each fact but the first, so
  // two facts get one dot and a single fact none. The band is an element inside an array, hence
  // its key.
  const facts = [
    wordCount && t("core_wb_words_count", { count: wordCount.toLocaleString() }),
    band && (
      <Text key="band" size="sm" weight="bold" style={{ color: cefrColor(band) }}>
        {band.toUpperCase()}
      </Text>
    ),
    entryVocab && t("core_wb_entry_vocab", { count: roundEntryVocab(entryVocab).toLocaleString() }),
  ].filter(Boolean);

  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <View style={styles.header}>
        <View style={styles.tile}>
          <LogoMark size={32} />
        </View>
        {band ? <CefrBadge band={band} /> : null}
        <CloseButton size={36} iconSize={18} fill="controlFill" onPress={onClose} style={styles.close} />
      </View>
      <View style={styles.titles}>
        <Text size="xl" weight="bold" numberOfLines={2} accessibilityRole="header">
          {entry.name}
        </Text>
        {facts.length > 0 ? (
          <Text size="sm" color="textSecondary" style={styles.facts}>
            {facts.flatMap((fact, index) => (index > 0 ? [" · ", fact] : [fact]))}
          </Text>
        ) : null}
      </View>
      {description ? (
        <Text size="md" lineFactor={1.5} style={styles.description}>
          {description}
        </Text>
      ) : null}
      <View style={styles.amount}>
        <View style={styles.stepper}>
          <Text weight="semibold" style={styles.label}>
            {t("core_wb_new_per_day")}
          </Text>
          <StepButton
            sign="－"
            label={`${t("core_wb_new_per_day")} −${NEW_WORDS.step}`}
            onPress={() => setNewWords(Math.max(NEW_WORDS.least, newWords - NEW_WORDS.step))}
          />
          <Text size="xl" weight="bold" align="center" accessibilityLiveRegion="polite" style={styles.value}>
            {newWords}
          </Text>
          <StepButton
            sign="＋"
            label={`${t("core_wb_new_per_day")} +${NEW_WORDS.step}`}
            onPress={() => setNewWords(Math.min(NEW_WORDS.most, newWords + NEW_WORDS.step))}
          />
        </View>
        <Text size="sm" color="textSecondary" align="center">
          {t("core_wb_new_per_day_hint")}
        </Text>
      </View>
      <PrimaryBar title={confirmLabel} loading={isLoading} onPress={() => onConfirm(newWords)} />
    </ScrollView>
  );
}

/**
 * Expects a band that is already trimmed and not empty. The coloured half has square corners of
 * its own; `overflow: "hidden"` on the badge cuts it to the rounded outline.
 */
function CefrBadge({ band }: { band: string }) {
  const styles = useThemedStyles(createStyles);
  const color = cefrColor(band);
  return (
    <View style={styles.badge}>
      <Text size="xs" weight="semibold" color="textSecondary" style={styles.badgePart}>
        CEFR
      </Text>
      <Text size="xs" weight="bold" style={[styles.badgePart, { color, backgroundColor: `${color}1F` }]}>
        {band.toUpperCase()}
      </Text>
    </View>
  );
}

/**
 * The label is what a screen reader says instead of the bare sign, with the size of the step in
 * it. `hitSlop` widens the 44 point circle to 60 points for touch. The limits are not known here:
 * at the end of the range a press sets the same amount again.
 */
function StepButton({ sign, label, onPress }: { sign: string; label: string; onPress: () => void }) {
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={label}
      hitSlop={8}
      onPress={onPress}
      style={dimsWhenPressed(styles.step, 0.75)}
    >
      <ControlText style={styles.sign}>{sign}</ControlText>
    </AnalyticsPressable>
  );
}

/**
 * The page takes the height of its content and shrinks, then scrolls, when there is less room.
 * `marginLeft: "auto"` keeps the close button at the far end with or without a badge, and tabular
 * digits with a minimum width keep the stepper still while the amount changes.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    page: { flexGrow: 0, flexShrink: 1 },
    content: { gap: spacing.md, padding: spacing.lg, paddingBottom: spacing.md },
    header: { flexDirection: "row", alignItems: "center", gap: 12 },
    tile: {
      width: 42,
      height: 42,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: radius.md,
      backgroundColor: colors.accentSubtle,
    },
    badge: {
      flexDirection: "row",
      overflow: "hidden",
      borderRadius: radius.xs,
      backgroundColor: colors.background,
    },
    badgePart: { paddingHorizontal: 8, paddingVertical: 3 },
    close: { marginLeft: "auto" },
    titles: { gap: 4 },
    facts: { fontVariant: ["tabular-nums"] },
    description: { padding: spacing.md, borderRadius: radius.lg, backgroundColor: colors.surfaceSunken },
    amount: { gap: spacing.md, paddingVertical: spacing.sm },
    stepper: { flexDirection: "row", alignItems: "center" },
    label: { flex: 1, marginRight: spacing.sm },
    step: {
      width: 44,
      height: 44,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 22,
      backgroundColor: colors.controlFill,
    },
    sign: {
      fontSize: typography.fontSize.lg,
      fontWeight: typography.fontWeight.semibold,
      color: colors.textPrimary,
    },
    value: { minWidth: 60, fontVariant: ["tabular-nums"] },
  });
