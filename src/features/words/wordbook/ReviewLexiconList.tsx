/*
 * Splits the entries into two groups and draws each as a card of rows, below a header that stays
 * put while the rows scroll. Rows of the first group open on a press; rows of the second get no
 * press handler and carry an add button instead. The row whose id is marked as loading shows a
 * spinner at its end. Choices go to the owner through callbacks, and an entry changes group when
 * the owner passes new entries.
 */
import Check from "lucide-react-native/icons/check";
import ChevronRight from "lucide-react-native/icons/chevron-right";
import Plus from "lucide-react-native/icons/plus";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { Translator } from "@/i18n/messages";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { SectionTitle } from "@/ui/controls/SectionTitle";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { SheetScroll } from "@/ui/sheets/SheetScroll";
import { BandPill } from "./BandPill";
import { LexiconCard, LexiconRow } from "./LexiconRow";
import { LexiconSpine } from "./LexiconSpine";
import { PickerHeader } from "./PickerHeader";
import type { ReviewLexiconEntry } from "./reviewLexicon";

/**
 * Shared by both groups, so that their colour marks are equally high.
 */
const SPINE = 30;

interface ReviewLexiconListProps {
  entries: ReviewLexiconEntry[];
  /**
   * Null while nothing is loading. It is compared with the id of each row in both groups.
   */
  loadingId: number | null;
  onOpen: (entry: ReviewLexiconEntry) => void;
  onAdd: (entry: ReviewLexiconEntry) => void;
  onClose: () => void;
  t: Translator;
}

/** The learner's lexicons, and below them those that can still be added. */
export function ReviewLexiconList({ entries, loadingId, onOpen, onAdd, onClose, t }: ReviewLexiconListProps) {
  // The two conditions are exact opposites, so an entry lands in one group and never in both: not
  // enrolled but pending goes here, neither of the two goes to the others. A change to one filter
  // needs the same change in the other. Filtering keeps the order in which the entries came.
  const own = entries.filter(({ enrolled, isPending }) => enrolled || isPending);
  const others = entries.filter(({ enrolled, isPending }) => !enrolled && !isPending);
  // A group without entries is left out, the second one together with its heading. With no entries
  // at all, the header remains above an empty scroll area.
  return (
    <>
      <PickerHeader title={t("core_select_wordbook")} closeLabel={t("settings_close")} onClose={onClose} />
      <SheetScroll contentContainerStyle={styles.content}>
        {own.length > 0 ? (
          <LexiconCard>
            {own.map((entry, index) => (
              <LexiconRow
                key={entry.id}
                name={entry.name}
                mark={<LexiconSpine color={entry.color} height={SPINE} />}
                details={<TodayLine entry={entry} t={t} />}
                end={<RowEnd isLoading={entry.id === loadingId} isSelected={entry.selected} />}
                isFirst={index === 0}
                selected={entry.selected}
                busy={entry.id === loadingId}
                pressedOpacity={0.75}
                onPress={() => onOpen(entry)}
              />
            ))}
          </LexiconCard>
        ) : null}
        {others.length > 0 ? (
          <View>
            <SectionTitle style={styles.heading}>{t("core_add_more_wordbooks")}</SectionTitle>
            <LexiconCard>
              {others.map((entry, index) => (
                <LexiconRow
                  key={entry.id}
                  name={entry.name}
                  mark={<LexiconSpine color={entry.color} height={SPINE} />}
                  details={renderRowMeta(entry, t)}
                  end={
                    entry.id === loadingId ? (
                      <Spinner />
                    ) : (
                      <AddButton name={entry.name} onPress={() => onAdd(entry)} t={t} />
                    )
                  }
                  isFirst={index === 0}
                  pressedOpacity={0.75}
                />
              ))}
            </LexiconCard>
          </View>
        ) : null}
      </SheetScroll>
    </>
  );
}

function TodayLine({ entry, t }: { entry: ReviewLexiconEntry; t: Translator }) {
  // The check is for undefined and not for a falsy value, because a due count of 0 must still be
  // shown. A pending entry passes without any count, since its line is a fixed text. With 5 due
  // and no total, the line shows 5 and 0.
  if (!entry.isPending && entry.todayDue === undefined) return null;
  return (
    <Text size="sm" color="textSecondary">
      {entry.isPending
        ? t("core_wordbook_not_in_review")
        : `${t("core_due")}: ${entry.todayDue} · ${t("core_target")}: ${entry.totalRequired ?? 0}`}
    </Text>
  );
}

/** How many words of which level, or else what the lexicon says of itself. */
function renderRowMeta({ wordCount, cefrBand = "", description }: ReviewLexiconEntry, t: Translator) {
  // A band made of blanks is empty after trimming and then counts as missing, just like an
  // undefined one.
  const band = cefrBand.trim();
  // A word count of 0 is treated as unknown. An entry with 0 words and no band therefore falls
  // back to its description, or to nothing if that is empty too, while 0 words with the band "B1"
  // skips this branch and shows the pill alone.
  if (!wordCount && !band) {
    return description ? (
      <Text size="sm" color="textSecondary" numberOfLines={1}>
        {description}
      </Text>
    ) : null;
  }
  // At least one of the two parts is present here. The count is tested with a ternary because
  // `wordCount && …` would yield a bare 0, and React Native does not accept that outside a text
  // element.
  return (
    <View style={styles.meta}>
      {wordCount ? (
        <Text size="sm" color="textSecondary">
          {t("core_wb_words_count", { count: wordCount.toLocaleString() })}
        </Text>
      ) : null}
      {band ? <BandPill band={band} /> : null}
    </View>
  );
}

/**
 * Loading is tested first, so a selected row shows the spinner and not its check mark while it is
 * busy.
 */
function RowEnd({ isLoading, isSelected }: { isLoading: boolean; isSelected: boolean }) {
  const { colors } = useTheme();
  if (isLoading) return <Spinner />;
  return isSelected ? (
    <Check size={16} color={colors.accent} />
  ) : (
    <ChevronRight size={16} color={colors.textTertiary} />
  );
}

/**
 * The visible text is the same in each row, so the accessibility label adds the lexicon's name to
 * tell the buttons apart.
 */
function AddButton({ name, onPress, t }: { name: string; onPress: () => void; t: Translator }) {
  const { colors } = useTheme();
  const button = useThemedStyles(createButtonStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={`${t("wordbook_add")} ${name}`}
      hitSlop={8}
      onPress={onPress}
      style={dimsWhenPressed(button.body, 0.75)}
    >
      <Plus size={14} color={colors.accent} />
      <ControlText style={button.text}>{t("wordbook_add")}</ControlText>
    </AnalyticsPressable>
  );
}

const styles = StyleSheet.create({
  content: { gap: spacing.lg, paddingHorizontal: spacing.md },
  heading: { marginHorizontal: spacing.xs },
  meta: { flexDirection: "row", alignItems: "center", gap: spacing.sm },
});

/**
 * Kept apart from the styles above because these need the theme's colours, while those are built
 * once when the module loads.
 */
const createButtonStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    body: {
      minHeight: 34,
      flexDirection: "row",
      alignItems: "center",
      gap: 4,
      paddingHorizontal: 12,
      borderRadius: radius.full,
      borderWidth: 1,
      borderColor: colors.accent,
    },
    text: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.semibold,
      color: colors.accent,
    },
  });
