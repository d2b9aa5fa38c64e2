import { useEffect, useRef, useState } from "react";
import { type ScrollView, StyleSheet, View } from "react-native";
import { ChoiceQuestion } from "@/features/levelTests/assessment/ChoiceQuestion";
import type {
  ListeningAssessmentStage,
  ListeningSubmission,
} from "@/features/levelTests/assessment/listeningTypes";
import { TestError } from "@/features/levelTests/assessment/TestIntro";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { AppCard } from "@/ui/controls/AppCard";
import { Tag } from "@/ui/controls/Tag";
import { Text } from "@/ui/controls/Text";
import { TextField } from "@/ui/controls/TextField";
import { PageContainer } from "@/ui/PageContainer";
import { Screen } from "@/ui/Screen";
import { ClipPanel } from "./ClipPanel";
import { sectionLabel } from "./sections";
import { computeTaskMeta } from "./taskMeta";
import { useClip } from "./useClip";

interface ListeningPartProps {
  stage: ListeningAssessmentStage;
  isSubmitting: boolean;
  error: string;
  onSubmit: (submission: ListeningSubmission) => void;
}

/** One clip after the other, each with its questions or a sentence to write down. There is no way back. */
export function ListeningPart({ stage, isSubmitting, error, onSubmit }: ListeningPartProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { sessionId, tasks } = stage;
  const meta = computeTaskMeta(tasks);
  const [place, setPlace] = useState(0);
  const [choices, setChoices] = useState<number[]>(() => Array(stage.questionCount).fill(-1));
  const [texts, setTexts] = useState(() => meta.filter(({ dictIndex }) => dictIndex >= 0).map(() => ""));
  const scroll = useRef<ScrollView>(null);
  useEffect(() => scroll.current?.scrollTo({ y: 0, animated: false }), [place]);

  const task = tasks[place];
  const { choiceStart = 0, choiceCount = 0, dictIndex = -1 } = meta[place] ?? {};
  const clip = useClip(task);
  const isDictation = dictIndex >= 0;
  const isAnswered = isDictation
    ? texts[dictIndex]?.trim() !== ""
    : choices.slice(choiceStart, choiceStart + choiceCount).every((choice) => choice >= 0);
  const isLast = place === tasks.length - 1;

  function goOn() {
    clip.stop();
    if (!isLast) return setPlace(place + 1);
    onSubmit(
      stage.kind === "dictation"
        ? { sessionId, dictationTexts: texts }
        : { sessionId, choiceAnswers: choices },
    );
  }

  const progress = [
    t("assessment_listening_stage_progress", { stage: stage.stage, total: stage.totalStages }),
    tasks.length > 1 && t("assessment_listening_task_progress", { cur: place + 1, total: tasks.length }),
  ].filter(Boolean);
  const isEnd = stage.stage >= stage.totalStages;
  const way = isEnd ? "assessment_listening_submit" : "assessment_listening_submit_stage";
  const replaceAt = <T,>(list: T[], at: number, value: T) =>
    list.map((one, index) => (index === at ? value : one));

  return (
    <Screen
      scroll={{ ref: scroll }}
      column
      contentStyle={styles.page}
      footer={
        <View style={[styles.footer, { backgroundColor: colors.surface, borderTopColor: colors.border }]}>
          <PageContainer inset>
            <AppButton
              title={t(isLast ? way : "assessment_listening_next")}
              disabled={!isAnswered}
              loading={isSubmitting}
              onPress={goOn}
            />
          </PageContainer>
        </View>
      }
    >
      <View style={styles.head}>
        <Text size="sm" weight="semibold" color="textSecondary" style={styles.progress}>
          {progress.join(" · ")}
        </Text>
        <Tag tone="info" label={sectionLabel(stage.kind, t)} />
      </View>
      <AppCard style={styles.card}>
        <ClipPanel clip={clip} hasSound={Boolean(task?.audioUrl)} />
        {isDictation ? (
          <View style={styles.dictation}>
            <Text weight="semibold" lineFactor={1.4}>
              {t("assessment_listening_dictation_hint")}
            </Text>
            <TextField
              multiline
              autoCapitalize="none"
              autoCorrect={false}
              spellCheck={false}
              editable={!isSubmitting}
              placeholder={t("assessment_listening_dictation_placeholder")}
              value={texts[dictIndex]}
              onChangeText={(text) => setTexts(replaceAt(texts, dictIndex, text))}
              style={styles.lines}
            />
          </View>
        ) : (
          task?.questions.map(({ q, options }, at) => (
            <ChoiceQuestion
              // biome-ignore lint/suspicious/noArrayIndexKey: an answer stands at the place of its question
              key={`${place}-${at}`}
              question={choiceCount > 1 ? `${at + 1}. ${q}` : q}
              options={options}
              chosen={choices[choiceStart + at] ?? -1}
              disabled={isSubmitting}
              onChoose={(option) => setChoices(replaceAt(choices, choiceStart + at, option))}
            />
          ))
        )}
      </AppCard>
      <TestError text={error} />
    </Screen>
  );
}

const styles = StyleSheet.create({
  page: { gap: 12, paddingVertical: spacing.md },
  head: { flexDirection: "row", alignItems: "center", gap: 12 },
  progress: { flex: 1 },
  card: { gap: spacing.lg, padding: 12 },
  dictation: { gap: 12 },
  lines: { minHeight: 52, lineHeight: 24 },
  footer: { paddingVertical: 12, borderTopWidth: StyleSheet.hairlineWidth },
});
