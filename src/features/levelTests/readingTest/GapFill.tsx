import ChevronLeft from "lucide-react-native/icons/chevron-left";
import ChevronRight from "lucide-react-native/icons/chevron-right";
import { useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { ctestBudget } from "@/features/levelTests/assessment/readingTime";
import type { Gap, ReadingAssessmentStage } from "@/features/levelTests/assessment/readingTypes";
import { TestError } from "@/features/levelTests/assessment/TestIntro";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { AppCard } from "@/ui/controls/AppCard";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import { keepFocus } from "@/ui/controls/keepFocus";
import { Text } from "@/ui/controls/Text";
import { TextInput, type TextInputHandle } from "@/ui/controls/TextInput";
import { PageContainer } from "@/ui/PageContainer";
import { PartScreen } from "./PartScreen";
import { useCountdown } from "./useCountdown";
import { useGapInSight } from "./useGapInSight";

interface GapFillProps {
  stage: ReadingAssessmentStage;
  isSubmitting: boolean;
  error: string;
  onSubmit: (gapAnswers: string[]) => void;
}

const LINE_HEIGHT = 34;

/** As long as the missing part, within limits that a line can take. */
const blank = (length: number) => "＿".repeat(Math.min(6, Math.max(2, length)));

/** A text in which words have lost their ends. */
export function GapFill({ stage, isSubmitting, error, onSubmit }: GapFillProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const input = useRef<TextInputHandle>(null);
  const [answers, setAnswers] = useState(() => Array.from({ length: stage.gapCount }, () => ""));
  const [activeIndex, setActiveIndex] = useState(0);
  const countdown = useCountdown(ctestBudget(stage.gapCount), submit);

  const gaps = stage.segments.flatMap(({ gap }) => gap ?? []);
  const active = gaps.find(({ index }) => index === activeIndex) ?? gaps[0];
  const sight = useGapInSight(active?.index ?? 0, LINE_HEIGHT);
  const filled = answers.filter((answer) => answer.trim()).length;

  function submit() {
    countdown.stop();
    onSubmit(answers);
  }

  function goTo(gap: Gap | undefined) {
    if (!gap) return;
    setActiveIndex(gap.index);
    input.current?.focus();
  }

  function move(step: 1 | -1) {
    const place = Math.max(0, gaps.indexOf(active as Gap)) + step;
    goTo(gaps[Math.min(gaps.length - 1, Math.max(0, place))]);
  }

  return (
    <View style={styles.screen} {...keepFocus}>
      <PartScreen
        title={t("assessment_reading_stage_ctest", { stage: stage.stage })}
        left={countdown.left}
        progress={t("assessment_reading_gap_progress", { done: filled, total: stage.gapCount })}
        scroll={sight.scroll}
        footer={
          <View ref={sight.footer} style={styles.bar}>
            <PageContainer inset style={styles.barContent}>
              <View style={styles.entry}>
                <IconTouchTarget
                  accessibilityLabel={t("assessment_reading_previous_gap")}
                  onPress={() => move(-1)}
                >
                  <ChevronLeft size={22} color={colors.textSecondary} />
                </IconTouchTarget>
                <View style={styles.field}>
                  <Text size="lg" weight="semibold">
                    {active?.prefix}
                  </Text>
                  <TextInput
                    ref={input}
                    accessibilityLabel={`${active?.prefix ?? ""}${blank(active?.blankLen ?? 3)}`}
                    value={answers[active?.index ?? -1] ?? ""}
                    onChangeText={(text) =>
                      setAnswers(answers.map((answer, index) => (index === active?.index ? text : answer)))
                    }
                    placeholder={blank(active?.blankLen ?? 3)}
                    maxLength={active ? active.blankLen + 4 : 12}
                    autoFocus
                    autoCapitalize="none"
                    autoCorrect={false}
                    spellCheck={false}
                    autoComplete="off"
                    returnKeyType="next"
                    blurOnSubmit={false}
                    onSubmitEditing={() => move(1)}
                    style={styles.input}
                  />
                </View>
                <IconTouchTarget
                  accessibilityLabel={t("assessment_reading_next_gap")}
                  onPress={() => move(1)}
                >
                  <ChevronRight size={22} color={colors.textSecondary} />
                </IconTouchTarget>
              </View>
              <AppButton
                title={t("assessment_reading_submit_stage")}
                disabled={filled === 0}
                loading={isSubmitting}
                onPress={submit}
              />
            </PageContainer>
          </View>
        }
      >
        <Text size="sm" color="textSecondary" lineFactor={1.45}>
          {t("assessment_reading_ctest_hint")}
        </Text>
        <AppCard style={styles.card}>
          <Text style={styles.text}>
            {stage.segments.map(({ text, gap }, place) => {
              if (!gap) return text;
              const answer = answers[gap.index];
              const isActive = gap === active;
              return (
                <Text
                  // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a text never move
                  key={place}
                  accessibilityRole="button"
                  accessibilityState={{ selected: isActive }}
                  suppressHighlighting
                  onPress={() => goTo(gap)}
                  style={[styles.text, isActive && styles.active]}
                >
                  {isActive ? <View ref={sight.mark} /> : null}
                  {gap.prefix}
                  <Text style={[styles.text, styles.missing, isActive && styles.active]}>
                    {answer || blank(gap.blankLen)}
                  </Text>
                </Text>
              );
            })}
          </Text>
        </AppCard>
        <TestError text={error} />
      </PartScreen>
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    screen: { flex: 1 },
    card: { padding: 20 },
    text: { fontSize: 18, lineHeight: LINE_HEIGHT },
    missing: { color: colors.accentDark, textDecorationLine: "underline" },
    active: { color: colors.accentDark, backgroundColor: colors.accentSubtle },
    bar: { borderTopWidth: 1, borderTopColor: colors.border, backgroundColor: colors.surface },
    barContent: { gap: spacing.sm, paddingVertical: 12 },
    entry: { flexDirection: "row", alignItems: "center", gap: spacing.xs },
    field: {
      flex: 1,
      minHeight: 48,
      flexDirection: "row",
      alignItems: "center",
      paddingHorizontal: spacing.md,
      borderWidth: 1,
      borderColor: colors.accent,
      borderRadius: radius.md,
      backgroundColor: colors.accentFaint,
    },
    input: {
      flex: 1,
      minWidth: 0,
      alignSelf: "stretch",
      fontSize: typography.fontSize.lg,
      fontWeight: typography.fontWeight.semibold,
      color: colors.accentDark,
    },
  });
