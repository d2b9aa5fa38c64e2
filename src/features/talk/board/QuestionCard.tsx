import { useLayoutEffect, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { inLearningLanguage } from "@/features/words/learningLanguage";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LiveView } from "@/platform/liveRegion";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Markdown } from "@/ui/controls/Markdown";
import { Text } from "@/ui/controls/Text";
import { type BoardLook, type BoardSplit, boardLook, type OptionState } from "./boardLook";
import type { BoardQuestion } from "./boardStore";
import { MarkGlyph } from "./MarkGlyph";
import { type AnswerBoard, useBoardAnswer } from "./useBoardAnswer";

interface QuestionCardProps {
  question: BoardQuestion;
  /** Without it the question can only be read. */
  onAnswer?: AnswerBoard;
  /** The theme's without it. */
  darkSurface?: boolean;
  split?: BoardSplit;
  /** Something has come at its end, which lies so far down. */
  onGrow?: (bottom: number) => void;
}

/** A question on the board: pick, check, and see how it was. */
export function QuestionCard({ question, onAnswer, darkSurface, split, onGrow }: QuestionCardProps) {
  const { t } = useMobileCoreI18n();
  const { isDark } = useTheme();
  const look = boardLook(darkSurface ?? isDark, split);
  const answer = useBoardAnswer(question, onAnswer);
  const height = useRef(0);
  /** The learner's own wish; a mistake wants to be understood. */
  const [wantsWhy, setWantsWhy] = useState<boolean>();

  const { stem, options, questionType, revealed = false, correctOptionIds = [] } = question;
  const { selection, isWaiting, isAnswerable } = answer;
  const isExplained = revealed && (wantsWhy ?? !question.correct);
  const isMultiple = questionType === "multiple_choice";

  function stateOf(id: string): OptionState {
    if (!revealed) return selection.includes(id) ? "picked" : "plain";
    if (correctOptionIds.includes(id)) return "correct";
    return selection.includes(id) ? "wrong" : "plain";
  }

  // Another window makes it higher, too, and moves nothing.
  const hasNews = useRef(false);
  useLayoutEffect(() => {
    hasNews.current = true;
  }, [answer.hasFailed, revealed, isExplained]);

  return (
    <View
      style={styles.card}
      onLayout={({ nativeEvent: { layout } }) => {
        const hasGrown = height.current > 0 && layout.height > height.current + 1;
        if (hasGrown && hasNews.current) onGrow?.(layout.y + layout.height);
        height.current = layout.height;
        hasNews.current = false;
      }}
    >
      <Markdown plain text={stem} spoken={inLearningLanguage} look={look.markdown} />
      <View style={styles.options} role={isMultiple ? "group" : "radiogroup"}>
        {options.map(({ id, text }) => {
          const state = stateOf(id);
          const isLast = !revealed && selection.at(-1) === id;
          const { box, mark } = look.option[state];
          const option = `${id}. ${text}`;
          const label =
            state === "correct"
              ? t("core_voice_board_right_option", { option })
              : state === "wrong"
                ? t("core_voice_board_wrong_option", { option })
                : option;
          const isMuted = isWaiting || (revealed && state === "plain");
          return (
            <View key={id}>
              <AnalyticsPressable
                // A verdict is spoken in the interface's language.
                {...(label === option && inLearningLanguage(option))}
                accessibilityRole={isMultiple ? "checkbox" : "radio"}
                accessibilityLabel={label}
                // It takes no presses then, but a keyboard still gets there, to read what was right.
                accessibilityState={{ checked: selection.includes(id), disabled: !isAnswerable }}
                hitSlop={{ top: 4, bottom: 4 }}
                onPress={() => answer.choose(id)}
                style={[styles.option, split && styles.splitOption, box, isMuted && look.muted]}
              >
                <Text {...inLearningLanguage(text)} style={[look.optionText, styles.optionText]}>
                  <Text style={[look.optionText, styles.optionId]}>{`${id}. `}</Text>
                  {text}
                </Text>
              </AnalyticsPressable>
              {mark ? (
                <View style={[styles.atEnd, styles.mark]}>
                  <MarkGlyph ok={state === "correct"} size={16} color={mark} />
                </View>
              ) : null}
              {isLast && isAnswerable ? (
                <View style={styles.atEnd}>
                  <AnalyticsPressable
                    accessibilityRole="button"
                    hitSlop={hitSlopForSize(28)}
                    onPress={() => void answer.submit()}
                    style={dimsWhenPressed([styles.submit, { backgroundColor: look.colors.accent }])}
                  >
                    <Text size="sm" weight="semibold" style={{ color: look.colors.onAccent }}>
                      {t("core_voice_board_submit")}
                    </Text>
                  </AnalyticsPressable>
                </View>
              ) : null}
              {isLast && isWaiting ? (
                <LiveView style={[styles.atEnd, styles.mark]}>
                  <Text size="xs" weight="medium" style={{ color: look.colors.textSecondary }}>
                    {t("core_voice_board_judging")}
                  </Text>
                </LiveView>
              ) : null}
            </View>
          );
        })}
      </View>
      {answer.hasFailed ? (
        <Text size="xs" accessibilityLiveRegion="polite" style={{ color: look.colors.dangerText }}>
          {t("core_voice_board_answer_failed")}
        </Text>
      ) : null}
      {revealed ? (
        <Verdict
          question={question}
          look={look}
          isOpen={isExplained}
          onToggle={() => setWantsWhy(!isExplained)}
        />
      ) : null}
    </View>
  );
}

interface VerdictProps {
  question: BoardQuestion;
  look: BoardLook;
  /** The explanation can be read. */
  isOpen: boolean;
  onToggle: () => void;
}

function Verdict({ question, look, isOpen, onToggle }: VerdictProps) {
  const { t } = useMobileCoreI18n();
  const { correct = false, explanation } = question;
  return (
    <View style={styles.verdict}>
      <View style={styles.verdictLine}>
        <LiveView
          accessible
          role="img"
          accessibilityLabel={t(correct ? "core_voice_board_correct" : "core_voice_board_wrong")}
          style={[styles.badge, { backgroundColor: correct ? look.colors.success : look.colors.danger }]}
        >
          <MarkGlyph ok={correct} size={12} color="#FFFFFF" />
        </LiveView>
        {explanation ? (
          <AnalyticsPressable
            accessibilityRole="button"
            accessibilityState={{ expanded: isOpen }}
            hitSlop={{ top: 12, bottom: 12, left: 8, right: 8 }}
            onPress={onToggle}
            style={dimsWhenPressed()}
          >
            <Text size="xs" weight="semibold" style={{ color: look.colors.accentDark }}>
              {t(isOpen ? "core_voice_board_hide_explanation" : "core_voice_board_show_explanation")}
            </Text>
          </AnalyticsPressable>
        ) : null}
      </View>
      {explanation && isOpen ? (
        <View style={[styles.explanation, { backgroundColor: look.sunken }]}>
          <Markdown plain text={explanation} spoken={inLearningLanguage} look={look.markdown} />
        </View>
      ) : null}
    </View>
  );
}

/** What comes to stand at the end of a row, "Check" above all, has its room there from the start. */
const END_ROOM = 84;

const styles = StyleSheet.create({
  card: { gap: spacing.sm },
  options: { gap: spacing.sm },
  option: {
    minHeight: 36,
    flexDirection: "row",
    alignItems: "center",
    paddingVertical: 7,
    paddingLeft: 12,
    paddingRight: END_ROOM,
    borderWidth: 1,
    borderRadius: radius.md,
    borderCurve: "continuous",
    userSelect: "none",
  },
  splitOption: { paddingLeft: 11 },
  optionText: { flex: 1 },
  optionId: { fontWeight: "700" },
  atEnd: { position: "absolute", top: 0, bottom: 0, right: 5, justifyContent: "center" },
  mark: { right: 12, pointerEvents: "none" },
  submit: { minHeight: 28, justifyContent: "center", paddingHorizontal: 14, borderRadius: radius.full },
  verdict: { gap: spacing.sm },
  verdictLine: { flexDirection: "row", alignItems: "center", justifyContent: "space-between" },
  badge: { width: 20, height: 20, borderRadius: 10, alignItems: "center", justifyContent: "center" },
  explanation: { padding: 10, borderRadius: radius.md },
});
