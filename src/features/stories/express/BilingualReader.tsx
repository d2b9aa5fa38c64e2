/*
 * Lays out a material's sentences in numbered paragraphs and lets the reader switch between both
 * languages and either one alone. The reader component owns the chosen mode and the hidden
 * sentences and hands them down to each SentenceBlock; the toggle only reports a choice back. Word
 * presses and word markings come from the parent and pass through unchanged. A material without
 * translations gets no toggle and is shown in the target language.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import type { ExpressMaterial } from "./api";
import { useHiddenSentences } from "./hiddenSentences";
import { groupByParagraph } from "./paragraphs";
import { type BilingualMode, type KnownWords, type OnWordPress, SentenceBlock } from "./SentenceBlock";
import { WrittenLine } from "./WrittenLine";

/**
 * Apart from material, these props are gathered by the rest parameter and spread onto each
 * SentenceBlock, so a prop added here reaches the blocks too.
 */
interface BilingualReaderProps extends KnownWords {
  material: ExpressMaterial;
  onWordPress: OnWordPress;
}

/** A short text in two languages, of which either can be left out. Not every language has translations. */
export function BilingualReader({ material, ...words }: BilingualReaderProps) {
  const { isPhone } = useDeviceClass();
  const styles = useThemedStyles(createStyles);
  // This is the reader's wish, not yet the mode that is drawn.
  const [chosen, setMode] = useState<BilingualMode>("bilingual");
  // One translated sentence is enough to offer the toggle, so single blocks may still have to draw
  // a sentence without a translation.
  const isTranslated = material.sentences.some(({ native }) => native);
  // Derived at render instead of written back to the state: a choice of "native" cannot leave an
  // untranslated text blank, and it applies again if translations arrive.
  const mode = isTranslated ? chosen : "target";
  // Hidden sentences are known by their index, the same value the blocks are keyed by, so indexes
  // must be unique within a material.
  const { hidden, toggle } = useHiddenSentences(material);
  // A paragraph is keyed by the index of its first sentence, while its mark counts from its place:
  // place 0 shows "¶ 1" and gets no top margin. Outside phones the wider padding overrides the
  // page's own, because it comes later in the style array.
  return (
    <View style={styles.reader}>
      {isTranslated && <BilingualModeToggle mode={mode} onChange={setMode} />}
      <View style={[styles.page, !isPhone && styles.widePage]}>
        {groupByParagraph(material.sentences).map((sentences, place) => (
          <View key={sentences[0]?.index} style={place > 0 && styles.nextParagraph}>
            <Text size="xs" color="textTertiary" style={styles.mark}>{`¶ ${place + 1}`}</Text>
            <View style={styles.sentences}>
              {sentences.map((sentence) => (
                <SentenceBlock
                  key={sentence.index}
                  sentence={sentence}
                  mode={mode}
                  hidden={hidden.includes(sentence.index)}
                  onToggleHidden={toggle}
                  {...words}
                />
              ))}
            </View>
          </View>
        ))}
        <WrittenLine size={isPhone ? 72 : 84} style={styles.end} />
      </View>
    </View>
  );
}

/**
 * The order here is the order of the tabs. Each pair holds the mode that is reported and the
 * message key of its label.
 */
const MODES: [BilingualMode, MessageKey][] = [
  ["bilingual", "express_mode_bilingual"],
  ["target", "express_mode_target_only"],
  ["native", "express_mode_native_only"],
];

interface BilingualModeToggleProps {
  mode: BilingualMode;
  onChange: (mode: BilingualMode) => void;
}

/**
 * Holds no state of its own: the marked tab follows from mode, so a press shows once the parent
 * has passed the new mode back.
 */
function BilingualModeToggle({ mode, onChange }: BilingualModeToggleProps) {
  const { t } = useMobileCoreI18n();
  const { colors, isDark } = useTheme();
  const styles = useThemedStyles(createStyles);
  // In the dark the chosen part would look sunken on a lighter ground.
  const ground = isDark ? colors.background : colors.controlFillPressed;
  // The ground depends on the theme at render, so it is laid over the static style. A long label
  // shrinks to as little as 80% of its size before it is cut off.
  return (
    <View accessibilityRole="tablist" style={[styles.modes, { backgroundColor: ground }]}>
      {MODES.map(([key, label]) => {
        // Drives the state told to screen readers as well as the fill and the label style, so what
        // is seen and what is announced agree.
        const selected = key === mode;
        return (
          <AnalyticsPressable
            key={key}
            accessibilityRole="tab"
            accessibilityState={{ selected }}
            onPress={() => onChange(key)}
            style={dimsWhenPressed([styles.mode, selected && styles.selectedMode])}
          >
            <ControlText
              numberOfLines={1}
              adjustsFontSizeToFit
              minimumFontScale={0.8}
              style={[styles.modeLabel, selected && styles.selectedModeLabel]}
            >
              {t(label)}
            </ControlText>
          </AnalyticsPressable>
        );
      })}
    </View>
  );
}

/**
 * The tabs share the width equally through flex. The chosen one is filled with the surface colour,
 * so it stands out only as long as the ground behind it differs from that. The negative side
 * margin lets the closing line reach 4 points into the page's padding on either side.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    reader: { gap: 12 },
    page: {
      padding: spacing.md,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.lg,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    widePage: { padding: spacing.lg },
    nextParagraph: { marginTop: 18 },
    mark: { marginBottom: 6 },
    sentences: { gap: 14 },
    end: { marginTop: spacing.md, marginHorizontal: -4 },
    modes: {
      flexDirection: "row",
      padding: 3,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.md,
    },
    mode: {
      flex: 1,
      minHeight: 36,
      alignItems: "center",
      justifyContent: "center",
      paddingHorizontal: spacing.xs,
      borderRadius: 9,
    },
    selectedMode: { backgroundColor: colors.surface },
    modeLabel: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.medium,
      color: colors.textSecondary,
    },
    selectedModeLabel: { fontWeight: typography.fontWeight.semibold, color: colors.accentDark },
  });
