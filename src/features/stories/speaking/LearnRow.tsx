/*
 * Renders one expression as a card that can be ticked: a checkbox area with the phrase, its marks
 * and its translation, a button that speaks the line of dialogue, and a panel below that unfolds
 * the lines around it. The tick belongs to the parent, which passes it in and hears of presses
 * through a callback; only the panel's open state lives here. Ticking, listening and unfolding are
 * separate siblings, so each has its own touch target and none is nested in another. An unticked
 * card is faded but still works.
 */
import Check from "lucide-react-native/icons/check";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { inLearningLanguage } from "@/features/words/learningLanguage";
import { SpeakButton } from "@/features/words/wordDetail/SpeakButton";
import type { Reader } from "@/features/words/wordDetail/useReader";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import type { SpeakingExpression } from "./api";
import { FreqBadge, highlight, Stars } from "./ExpressionMarks";
import { foldedLine } from "./highlight";
import { OtherPhrasings } from "./OtherPhrasings";

interface LearnRowProps {
  expression: SpeakingExpression;
  /**
   * Held by the parent. When false, the texts, the speak button and the context drop to 0.45
   * opacity, while the box keeps full strength and still reads as something to tick.
   */
  isTicked: boolean;
  /**
   * Leaves the translation out of the row. An empty translation is left out in the same way, so no
   * blank line appears.
   */
  hidesTranslation: boolean;
  reader: Reader;
  /**
   * Carries no value: the parent flips its own state and passes the result back as isTicked.
   */
  onToggle: () => void;
}

/**
 * The lowest rating that draws stars in this list: 3 shows them, 2 does not. The practice cards
 * have no such limit.
 */
const MIN_STARS = 3;

export function LearnRow({ expression, isTicked, hidesTranslation, reader, onToggle }: LearnRowProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { id, en, zh, line, star, count, high } = expression;
  // Used twice below: to draw the stars, and to decide whether the marks row exists at all. With
  // star 2, count 1 and high false there is no row, since an empty one would still take up a gap
  // in the column. With star 2 and count 4 the row is there, without stars.
  const hasStars = star >= MIN_STARS;
  return (
    <View style={styles.row}>
      <View style={styles.head}>
        <AnalyticsPressable
          accessibilityRole="checkbox"
          accessibilityLabel={en}
          accessibilityState={{ checked: isTicked }}
          onPress={onToggle}
          style={dimsWhenPressed(styles.choice)}
        >
          <View style={[styles.box, isTicked && styles.tickedBox]}>
            {isTicked ? <Check size={14} strokeWidth={3} color={colors.textInverse} /> : null}
          </View>
          <View style={[styles.texts, !isTicked && styles.known]}>
            <Text {...inLearningLanguage(en)} weight="semibold" numberOfLines={2} style={styles.expression}>
              {en}
            </Text>
            {hasStars || count > 1 || high ? (
              <View style={styles.marks}>
                {hasStars ? <Stars n={star} colors={colors} /> : null}
                <FreqBadge count={count} high={high} colors={colors} />
              </View>
            ) : null}
            {hidesTranslation || !zh ? null : (
              <Text size="sm" color="textSecondary" lineFactor={1.45}>
                {zh}
              </Text>
            )}
          </View>
        </AnalyticsPressable>
        <View style={[styles.speak, !isTicked && styles.known]}>
          <SpeakButton id={id} text={line} reader={reader} size={28} ground="controlFill" />
        </View>
      </View>
      <View style={!isTicked && styles.known}>
        <Context expression={expression} />
      </View>
    </View>
  );
}

/**
 * Shows the line of dialogue folded to one row, or opened with its neighbours and up to three
 * other phrasings. The whole panel is the button, so a press anywhere on it opens or closes it.
 */
function Context({ expression }: { expression: SpeakingExpression }) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  // Kept for each row on its own, so opening one leaves the others as they are. It is lost when
  // the row unmounts, and the panel then comes back folded.
  const [isOpen, setIsOpen] = useState(false);
  // The neighbouring lines are optional and are skipped when missing. A previous line "Hi" from
  // "Ann" reads "Ann: Hi"; without a speaker it reads "… Hi". A next line without a speaker gets
  // no prefix.
  const { en, line, speaker, prevLine, prevSpeaker, nextLine, nextSpeaker, alts } = expression;
  // Worked out from the current line alone and then spread onto the previous, next and folded
  // lines too, so all of them are treated as being in the same language.
  const spoken = inLearningLanguage(line);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityState={{ expanded: isOpen }}
      onPress={() => setIsOpen(!isOpen)}
      style={dimsWhenPressed(styles.context)}
    >
      {isOpen ? (
        <>
          {prevLine ? (
            <Text {...spoken} size="sm" color="textTertiary" numberOfLines={2} style={styles.spoken}>
              {prevSpeaker ? `${prevSpeaker}: ` : "… "}
              {prevLine}
            </Text>
          ) : null}
          <Text {...spoken} style={[styles.spoken, styles.line]}>
            {speaker ? (
              <Text weight="semibold" color="textSecondary" style={styles.line}>{`${speaker}: `}</Text>
            ) : null}
            “{highlight(line, en, styles.line)}”
          </Text>
          {nextLine ? (
            <Text {...spoken} size="sm" color="textTertiary" numberOfLines={2} style={styles.spoken}>
              {nextSpeaker ? `${nextSpeaker}: ` : ""}
              {nextLine}
            </Text>
          ) : null}
          <OtherPhrasings alts={alts} most={3} />
        </>
      ) : (
        <View style={styles.folded}>
          <Text {...spoken} size="xs" color="textSecondary" numberOfLines={1} style={styles.foldedLine}>
            {`“${foldedLine(line)}”`}
          </Text>
          <Text size="xs" color="textSecondary" numberOfLines={1} style={styles.action}>
            {"\u00a0· "}
            <Text size="xs" weight="semibold" color="accentDark">
              {t("speaking_context_tap")}
            </Text>
          </Text>
        </View>
      )}
    </AnalyticsPressable>
  );
}

/**
 * A function of the colours, because the surfaces, borders and accent come from the theme; both
 * components above use it. In the folded panel the line may shrink and the action may not, so a
 * long line is cut short while the words that invite a tap keep their full width.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    row: {
      padding: 6,
      borderRadius: radius.lg,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    head: { flexDirection: "row" },
    choice: { flex: 1, flexDirection: "row", gap: 12, padding: 8, borderRadius: radius.md },
    box: {
      width: 20,
      height: 20,
      marginTop: 2,
      alignItems: "center",
      justifyContent: "center",
      borderWidth: 1.5,
      borderColor: colors.border,
      borderRadius: 6,
    },
    tickedBox: { borderColor: colors.accent, backgroundColor: colors.accent },
    texts: { flex: 1, gap: 5 },
    known: { opacity: 0.45 },
    expression: { fontSize: 17, lineHeight: 24 },
    marks: { flexDirection: "row", alignItems: "center", gap: 8 },
    speak: { padding: 8 },
    context: { gap: 6, padding: 10, borderRadius: radius.md, backgroundColor: colors.surfaceSunken },
    folded: { flexDirection: "row" },
    foldedLine: { flexShrink: 1 },
    action: { flexShrink: 0 },
    spoken: { lineHeight: 20, fontStyle: "italic" },
    line: { fontSize: 15, lineHeight: 23 },
  });
