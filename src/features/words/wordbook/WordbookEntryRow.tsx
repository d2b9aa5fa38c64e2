/*
 * Draws one wordbook entry either as a pill with just the word or as a card with its state and
 * meaning. Both shapes take the same props and treat edit mode alike: the row stops being
 * pressable as a whole, dims its word and offers the buttons that the entry allows. Presses hand
 * the entry back through callbacks, and no state is kept here. The row is memoized, so the owner
 * should pass callbacks that stay the same between renders, or the saving is lost.
 */
import CircleCheck from "lucide-react-native/icons/circle-check";
import Trash2 from "lucide-react-native/icons/trash-2";
import X from "lucide-react-native/icons/x";
import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { EntryMeters } from "./EntryMeters";
import { canDeleteEntry, type WordbookEntry } from "./wordbookEntry";

interface WordbookEntryRowProps {
  item: WordbookEntry;
  isPillMode: boolean;
  isDetailedMode: boolean;
  editMode: boolean;
  /**
   * The handlers receive the entry as an argument, so one function can serve all rows; a closure
   * made per row would be new on each render and defeat the memo.
   */
  onPressEntry: (entry: WordbookEntry) => void;
  onDeleteEntry: (entry: WordbookEntry) => void;
  onMarkMasteredEntry: (entry: WordbookEntry) => void;
}

/** A word of the wordbook. It is drawn again only when one of its inputs is another. */
export const WordbookEntryRow = memo(function WordbookEntryRow(props: WordbookEntryRowProps) {
  return props.isPillMode ? <Pill {...props} /> : <Card {...props} />;
});

/**
 * The detailed mode has no effect on a pill, which never shows a meaning.
 */
function Pill({ item, editMode, onPressEntry, onDeleteEntry }: WordbookEntryRowProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { t } = useMobileCoreI18n();
  const word = (
    <Text weight="medium" numberOfLines={1} style={[styles.pillWord, editMode && styles.dimmed]}>
      {item.word}
    </Text>
  );
  // Outside edit mode the whole pill is the button, and the word inside it serves as its name.
  if (!editMode) {
    return (
      <AnalyticsPressable
        accessibilityRole="button"
        onPress={() => onPressEntry(item)}
        style={dimsWhenPressed(styles.pill, 0.9)}
      >
        {word}
      </AnalyticsPressable>
    );
  }
  // In edit mode the outer element is a plain view, so that the delete button is not nested in
  // another pressable. An entry that cannot be deleted shows its dimmed word and nothing to press.
  // The cross is 24 wide and high, and its hit slop of 6 makes that 36 to the touch.
  return (
    <View style={styles.pill}>
      {word}
      {canDeleteEntry(item) ? (
        <AnalyticsPressable
          accessibilityRole="button"
          accessibilityLabel={`${t("articles_delete_confirm")}: ${item.word}`}
          hitSlop={6}
          onPress={() => onDeleteEntry(item)}
          style={dimsWhenPressed(styles.cross)}
        >
          <X size={16} color={colors.danger} />
        </AnalyticsPressable>
      ) : null}
    </View>
  );
}

/**
 * `act` gathers the remaining props, the three callbacks among them. It is spread whole onto the
 * edit buttons, which read two of the callbacks; the third opens the entry from the card.
 */
function Card({ item, isDetailedMode, editMode, ...act }: WordbookEntryRowProps) {
  const styles = useThemedStyles(createStyles);
  const { t } = useMobileCoreI18n();
  const { word, status, definition, contextMeaning } = item;
  const isNew = status === "not_started";
  // The meters belong to the compact card. A "learning" entry has them, but loses them in edit
  // mode, where the buttons take their place on the right, and in detailed mode. A new entry shows
  // a badge and a prompt to start instead, and a "familiar" one shows neither.
  const showsMeters = !editMode && !isDetailedMode && !isNew && status !== "familiar";

  // Built once and wrapped below in one of two ways. Words of more than 12 characters get the
  // smaller font: "independence" has 12 and stays at 19, "accommodation" has 13 and drops to 16.
  // What is still too long is cut to one line.
  const content = (
    <>
      <View style={styles.top}>
        <View style={[styles.left, editMode && styles.dimmed]}>
          <View style={styles.wordLine}>
            <Text weight="bold" numberOfLines={1} style={word.length > 12 ? styles.longWord : styles.word}>
              {word}
            </Text>
            {isNew ? (
              <Text size="xs" weight="semibold" color="gray500" style={styles.badge}>
                {t("wordbook_not_started")}
              </Text>
            ) : null}
          </View>
          {isNew ? (
            <Text size="sm" weight="medium" color="accent">
              {t("core_start_learning")}
            </Text>
          ) : null}
        </View>
        {editMode ? <EditButtons item={item} {...act} /> : null}
        {showsMeters ? <EntryMeters entry={item} /> : null}
      </View>
      {definition || contextMeaning ? (
        <View style={styles.meaning}>
          {definition ? (
            <Text color="textSecondary" numberOfLines={isDetailedMode ? 3 : 1} style={styles.definition}>
              {oneLine(definition)}
            </Text>
          ) : null}
          {isDetailedMode && contextMeaning ? (
            <Text size="sm" color="textTertiary" numberOfLines={2} lineFactor={1.45} style={styles.context}>
              {`"${oneLine(contextMeaning)}"`}
            </Text>
          ) : null}
        </View>
      ) : null}
    </>
  );
  // As with the pill, a plain view keeps the edit buttons from sitting inside a second pressable.
  if (editMode) return <View style={styles.card}>{content}</View>;
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      onPress={() => act.onPressEntry(item)}
      style={dimsWhenPressed(styles.card, 0.9)}
    >
      {content}
    </AnalyticsPressable>
  );
}

/**
 * The two buttons are decided independently, so an entry may have both, one or none. Only a
 * "learning" entry can be marked as mastered, while deletion follows the same check as in the
 * pill. The icons carry no text, so each label names the action and the word.
 */
function EditButtons({
  item,
  onDeleteEntry,
  onMarkMasteredEntry,
}: Pick<WordbookEntryRowProps, "item" | "onDeleteEntry" | "onMarkMasteredEntry">) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { t } = useMobileCoreI18n();
  return (
    <View style={styles.buttons}>
      {item.status === "learning" ? (
        <AnalyticsPressable
          accessibilityRole="button"
          accessibilityLabel={`${t("wordbook_mastered")}: ${item.word}`}
          hitSlop={6}
          onPress={() => onMarkMasteredEntry(item)}
          style={dimsWhenPressed(styles.button)}
        >
          <CircleCheck size={22} color={colors.successText} />
        </AnalyticsPressable>
      ) : null}
      {canDeleteEntry(item) ? (
        <AnalyticsPressable
          accessibilityRole="button"
          accessibilityLabel={`${t("articles_delete_confirm")}: ${item.word}`}
          hitSlop={6}
          onPress={() => onDeleteEntry(item)}
          style={dimsWhenPressed(styles.button)}
        >
          <Trash2 size={20} color={colors.danger} />
        </AnalyticsPressable>
      ) : null}
    </View>
  );
}

/**
 * A whole run of line breaks becomes one space: "a\r\n\nb" turns into "a b". A break left in the
 * text would use up one of the few lines allowed, and a compact card would show the definition
 * just up to its first break.
 */
const oneLine = (text: string) => text.replace(/[\r\n]+/g, " ");

/**
 * The edit buttons are 36 high, but their vertical margins of -4 reduce that to 28 in the layout.
 * This equals the minimum height of the top row, so the buttons by themselves do not make a card
 * taller when edit mode begins.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      gap: 2,
      paddingVertical: 13,
      paddingHorizontal: spacing.md,
      borderRadius: 18,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    top: { minHeight: 28, flexDirection: "row", alignItems: "center", gap: 12 },
    left: { flex: 1, minWidth: 0 },
    wordLine: { flexDirection: "row", alignItems: "center", gap: spacing.sm },
    word: { flexShrink: 1, fontSize: 19 },
    longWord: { flexShrink: 1, fontSize: 16 },
    badge: {
      paddingHorizontal: 7,
      paddingVertical: 2,
      overflow: "hidden",
      borderRadius: radius.xs,
      backgroundColor: colors.infoSubtle,
    },
    dimmed: { opacity: 0.5 },
    meaning: { gap: 4 },
    definition: { fontSize: 15, lineHeight: 22 },
    context: { fontStyle: "italic" },
    buttons: { flexDirection: "row", gap: spacing.sm },
    button: {
      width: 36,
      height: 36,
      marginVertical: -4,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 18,
      backgroundColor: colors.controlFill,
    },
    pill: {
      minHeight: 44,
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.sm,
      paddingHorizontal: spacing.md,
      borderRadius: radius.full,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    pillWord: { flex: 1, fontSize: typography.fontSize.md },
    cross: { width: 24, height: 24, alignItems: "center", justifyContent: "center", marginRight: -6 },
  });
