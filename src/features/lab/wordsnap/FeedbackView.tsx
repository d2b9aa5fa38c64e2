/*
 * Shows the outcome of one turn: the verdict, what was heard and the possible answers. The verdict
 * picks words, colours and mascot from one table, which VerdictMark shares for its sign.
 * Correction and pronunciation appear only if the result carries them. The answer that belongs to
 * the result stands out from the others, as chosen by answerForResult.
 */
import Check from "lucide-react-native/icons/check";
import Volume2 from "lucide-react-native/icons/volume-2";
import X from "lucide-react-native/icons/x";
import { StyleSheet, View } from "react-native";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Tag } from "@/ui/controls/Tag";
import { Text } from "@/ui/controls/Text";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";
import type { WordSnapItem } from "./packs";
import { answerForResult, type WordSnapTurnResult, type WordSnapVerdict } from "./round";

interface VerdictLook {
  text: MessageKey;
  /**
   * For the sign, while ink colours the words beside it.
   */
  color: keyof ThemeColors;
  ink: keyof ThemeColors;
  orvo: "leap" | "plaster" | "search";
}

/**
 * Typed as a Record, so a new verdict does not compile until it has a look here.
 */
const LOOKS: Record<WordSnapVerdict, VerdictLook> = {
  correct: { text: "wordsnap_correct", color: "success", ink: "successText", orvo: "leap" },
  no_answer: { text: "wordsnap_no_answer", color: "warning", ink: "warningText", orvo: "search" },
  wrong: { text: "wordsnap_wrong", color: "danger", ink: "dangerText", orvo: "plaster" },
};
/**
 * The picture sticks out 4 to the right of the card, so it covers 92 - 4 = 88 of its width before
 * it is turned. The verdict line keeps 78 free besides the card's padding, which makes 90 when
 * that is 12.
 */
const STICKER = 92;

export function VerdictMark({ verdict, size }: { verdict?: WordSnapVerdict; size: number }) {
  const { colors } = useTheme();
  // No answer gets the cross too, but in the warning colour of its own look.
  const Mark = verdict === "correct" ? Check : X;
  // The first fallback serves a missing verdict, the second a value that is not in the table at
  // run time. Both end as wrong.
  const { color } = LOOKS[verdict ?? "wrong"] ?? LOOKS.wrong;
  return <Mark size={size} strokeWidth={3} color={colors[color]} />;
}

/** What was heard, before and after it was put right. */
export const correctionOf = ({ rawText, resolvedText }: WordSnapTurnResult) => `${rawText} → ${resolvedText}`;

interface FeedbackViewProps {
  item: WordSnapItem;
  result: WordSnapTurnResult;
  /**
   * Narrows the padding of the card to 12; the rest of the layout stays the same.
   */
  isLow: boolean;
}

export function FeedbackView({ item, result, isLow }: FeedbackViewProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // rawText may be empty. The card then says that no speech was detected, which is why it tests
  // with || and not with ??, as ?? would let an empty text through.
  const { verdict, rawText, correctionApplied, pronunciationBand } = result;
  const look = LOOKS[verdict] ?? LOOKS.wrong;
  // Must be one of the objects in item.answers, since the list below compares by identity. An
  // equal copy would leave all the answers in the quiet style.
  const shown = answerForResult(item, result);
  // Read only where there is a band. Any band other than "clear" gets the warning tag that asks
  // for practice, and without a band there is no tag at all.
  const isClear = pronunciationBand === "clear";
  return (
    <View style={[styles.card, { padding: isLow ? 12 : spacing.md }]}>
      <View style={styles.sticker}>
        <OrvoPicture name={look.orvo} size={STICKER} />
      </View>
      <View style={styles.verdict}>
        <VerdictMark verdict={verdict} size={22} />
        <Text size="lg" weight="bold" color={look.ink} style={styles.filling}>
          {t(look.text)}
        </Text>
      </View>
      <View style={[styles.line, styles.heard]}>
        <View style={styles.word}>
          <Text size="sm" color="textSecondary">
            {t("wordsnap_heard")}
          </Text>
          <Text weight="semibold">{rawText || t("wordsnap_no_speech")}</Text>
        </View>
        {correctionApplied ? (
          <>
            <Text size="sm" weight="semibold" color="successText">
              {correctionOf(result)}
            </Text>
            <Tag tone="success" label={t("wordsnap_context_corrected")} />
          </>
        ) : null}
        {pronunciationBand ? (
          <Tag
            tone={isClear ? "success" : "warning"}
            label={t(isClear ? "wordsnap_pronunciation_clear" : "wordsnap_pronunciation_practice")}
          />
        ) : null}
      </View>
      <View style={styles.rule} />
      <View style={styles.line}>
        <View style={styles.filling}>
          <Text size="sm" color="textSecondary">
            {t("wordsnap_answer")}
          </Text>
          {item.answers.map((answer) => {
            const isShown = answer === shown;
            // answerKey has to be unique within an item, as React tells the answers apart by it.
            return (
              <Text
                key={answer.answerKey}
                weight={isShown ? "extrabold" : "semibold"}
                color={isShown ? "accentDark" : "textSecondary"}
                style={isShown ? styles.answer : styles.otherAnswer}
              >
                {answer.text}{" "}
                <Text size="sm" color="textSecondary">
                  {answer.ipa}
                </Text>
              </Text>
            );
          })}
        </View>
        <Volume2 size={22} color={colors.textSecondary} />
      </View>
    </View>
  );
}

/**
 * The card must not cut off its overflow, because the sticker begins 30 above its top edge. The
 * line of what was heard wraps, and maxWidth holds a long text within the card.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: { gap: 6, borderRadius: radius.xl, borderCurve: "continuous", backgroundColor: colors.surface },
    sticker: { position: "absolute", top: -30, right: -4, transform: [{ rotate: "6deg" }] },
    verdict: { flexDirection: "row", alignItems: "center", gap: spacing.sm, paddingRight: 78 },
    filling: { flex: 1 },
    line: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: spacing.sm },
    // Whatever is told of the word stands beside it, as long as there is room.
    heard: { alignItems: "flex-end" },
    word: { maxWidth: "100%" },
    rule: { height: StyleSheet.hairlineWidth, marginVertical: spacing.xs, backgroundColor: colors.border },
    answer: { fontSize: 26, lineHeight: 36 },
    otherAnswer: { fontSize: 18, lineHeight: 26 },
  });
