/*
 * Renders one sentence in the learning language, its translation, or both, and lets the learner
 * cover the sentence or press its words. SentenceBlock chooses the languages and the layout, and
 * TargetLine draws the learning language as a cover, a plain line or single words. Covering and
 * word knowledge belong to the parent: they come in as props, and presses go back through the
 * callbacks.
 */
import { type GestureResponderEvent, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { tokenizeArticleContent } from "@/features/articles/reading/tokens";
import { inLearningLanguage } from "@/features/words/learningLanguage";
import type { WordStatus } from "@/features/words/types";
import { WordToken } from "@/features/words/WordToken";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { leading, radius, spacing, typography } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import type { ExpressSentence } from "./api";

/** Which of the two languages are shown. */
export type BilingualMode = "bilingual" | "target" | "native";

/** What the learner knows of the words, all in lower case. */
export interface KnownWords {
  wordStatusMap: ReadonlyMap<string, WordStatus>;
  /** added during this visit */
  markedWords: ReadonlySet<string>;
}

/**
 * `word` is in lower case, `context` is the whole sentence it stands in, and `touch` is the press
 * itself.
 */
export type OnWordPress = (word: string, context: string, touch: GestureResponderEvent) => void;

interface SentenceBlockProps extends KnownWords {
  sentence: ExpressSentence;
  mode: BilingualMode;
  /**
   * Covers the learning language alone; a translation that is shown stays readable.
   */
  hidden: boolean;
  /**
   * Gets the sentence's own `index`, not its place in a rendered list.
   */
  onToggleHidden: (index: number) => void;
  /** Without it a tap covers the sentence. */
  onWordPress?: OnWordPress;
}

/** One sentence with its translation under it, or beside it where there is room. */
export function SentenceBlock({ sentence, mode, ...target }: SentenceBlockProps) {
  const { isPhone } = useDeviceClass();
  const styles = useThemedStyles(createStyles);
  // Side by side needs both a larger device and both languages; otherwise a lone column would
  // leave its neighbour's room empty.
  const isWide = !isPhone && mode === "bilingual";
  return (
    <View style={isWide ? styles.row : styles.column}>
      {mode === "native" ? null : (
        <View style={isWide && styles.wideTarget}>
          <TargetLine sentence={sentence} mode={mode} {...target} />
        </View>
      )}
      {mode === "target" ? null : (
        <Text size="sm" color="textSecondary" lineFactor={1.55} style={isWide && styles.wideNative}>
          {sentence.native}
        </Text>
      )}
    </View>
  );
}

/**
 * The cases are tried in order: covered, then without word presses, then word by word. A covered
 * sentence thus gives nothing away, even where its words could be pressed.
 */
function TargetLine(props: SentenceBlockProps) {
  const { sentence, mode, hidden, onToggleHidden, onWordPress, wordStatusMap, markedWords } = props;
  const { index, target } = sentence;
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const toggle = () => onToggleHidden(index);

  if (hidden) {
    return (
      <AnalyticsPressable
        accessibilityRole="button"
        onPress={toggle}
        style={dimsWhenPressed(styles.cover, 0.85)}
      >
        <Text size="sm" color="textTertiary" style={styles.coverText}>
          {t("express_tap_to_reveal")}
        </Text>
      </AnalyticsPressable>
    );
  }
  if (!onWordPress) {
    const line = (
      <Text {...inLearningLanguage(target)} style={styles.target}>
        {target}
      </Text>
    );
    // With a single language shown the line is plain text and takes no tap. In bilingual mode the
    // tap covers it, and the translation remains as the cue.
    if (mode !== "bilingual") return line;
    return (
      <AnalyticsPressable
        accessibilityRole="button"
        onPress={toggle}
        style={dimsWhenPressed(undefined, 0.85)}
      >
        {line}
      </AnalyticsPressable>
    );
  }
  // The words are nested in one Text, so they wrap like a paragraph, not like a row of boxes.
  return (
    <Text {...inLearningLanguage(target)} style={styles.target}>
      {tokenizeArticleContent(target).map(({ token, isWord }, place) => {
        // The keys of the map and the set are in lower case, so "Tea" is looked up and reported as
        // "tea" while `token` is still drawn as written. A word missing from the map is neither
        // learning nor mastered.
        const word = token.toLowerCase();
        return (
          <WordToken
            // biome-ignore lint/suspicious/noArrayIndexKey: the words of a sentence stay where they are
            key={place}
            token={token}
            isWord={isWord}
            isLearning={wordStatusMap.get(word) === "learning"}
            isMastered={wordStatusMap.get(word) === "mastered"}
            isMarked={markedWords.has(word)}
            onPress={isWord ? (touch) => onWordPress(word, target, touch) : undefined}
            style={styles.target}
          />
        );
      })}
    </Text>
  );
}

/**
 * In the wide layout the translation keeps a fixed 264 and the sentence takes the rest. The
 * translation's top margin of 2 lowers its smaller type towards the first line beside it.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    column: { gap: 2 },
    row: { flexDirection: "row", gap: spacing.lg },
    wideTarget: { flex: 1 },
    wideNative: { width: 264, marginTop: 2 },
    target: {
      fontSize: typography.fontSize.md,
      lineHeight: leading(typography.fontSize.md, 1.55),
      fontWeight: typography.fontWeight.medium,
      color: colors.textPrimary,
    },
    cover: {
      minHeight: 28,
      justifyContent: "center",
      paddingHorizontal: spacing.sm,
      borderWidth: 1,
      borderStyle: "dashed",
      borderColor: colors.border,
      borderRadius: radius.sm,
    },
    coverText: { fontStyle: "italic" },
  });
