/*
 * Collects a free-text topic and turns it into an order for a text. What is typed and what an
 * example chip fills in go through one handler into the same state; the trimmed form decides
 * whether the button is enabled and is what gets submitted. Tone and the other options live in the
 * useExpressOptions hook, whose order function builds the value given to onSubmit. While
 * submitting is true the field, the chips and the selectors are locked and the example area is
 * dimmed.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { TextInput } from "@/ui/controls/TextInput";
import { GenerationOptions, RegisterSelector } from "./GenerationOptions";
import { ErrorBanner, GenerateButton, type SourceInputProps } from "./InputParts";
import { useExpressOptions } from "./useExpressOptions";
import { WritingOrvo } from "./WritingOrvo";

/**
 * Counts the raw text, outer spaces included, because the field applies it before the trim. It
 * limits typing only: an example chip sets the state without passing through the field's limit.
 */
const LONGEST_TOPIC = 500;
/**
 * Message keys, not texts: each is translated once for the chip's label and again when pressed, so
 * the topic is filled in in the interface language.
 */
const EXAMPLES = ["express_topic_example_intro", "express_topic_example_happy"] as const;

export function TopicSourceInput({ onSubmit, submitting }: SourceInputProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const choices = useExpressOptions();
  const { register } = choices.options;
  const [text, setText] = useState("");
  const [error, setError] = useState("");
  // Derived on each render instead of stored, so the field keeps the spaces being typed. "  a trip
  // " is submitted as "a trip", and a text of blanks counts as empty.
  const topic = text.trim();

  // Replaces the whole text, so pressing an example discards what was written before. The error
  // goes too, as it spoke of the earlier text.
  function type(next: string) {
    setText(next);
    setError("");
  }

  // The submitting check comes first so that a second press during a running order neither sends
  // again nor shows an error.
  function handleSubmit() {
    if (submitting) return;
    if (!topic) return setError(t("express_topic_required"));
    onSubmit(choices.order("topic", { topic, register }));
  }

  return (
    <View style={styles.input}>
      <Text weight="semibold">{t("express_topic_label")}</Text>
      <View style={styles.box}>
        <TextInput
          multiline
          value={text}
          onChangeText={type}
          maxLength={LONGEST_TOPIC}
          editable={!submitting}
          accessibilityLabel={t("express_topic_label")}
          placeholder={t("express_topic_placeholder")}
          style={styles.field}
        />
        <WritingOrvo size={112} isAway={submitting} />
      </View>
      <View style={[styles.examples, submitting && styles.inert]}>
        <Text size="xs" color="gray500">
          {t("express_topic_examples_title")}
        </Text>
        <View style={styles.chips}>
          {EXAMPLES.map((example) => (
            <AnalyticsPressable
              key={example}
              accessibilityRole="button"
              disabled={submitting}
              onPress={() => type(t(example))}
              style={dimsWhenPressed(styles.chip)}
            >
              <Text size="sm" weight="medium" color="accentDark" numberOfLines={1}>
                {t(example)}
              </Text>
            </AnalyticsPressable>
          ))}
        </View>
      </View>
      <RegisterSelector
        value={register}
        onChange={(tone) => choices.change({ register: tone })}
        disabled={submitting}
      />
      <GenerationOptions choices={choices} disabled={submitting} />
      <ErrorBanner text={error} />
      <GenerateButton submitting={submitting} disabled={!topic} onPress={handleSubmit} />
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    input: { flexGrow: 1, gap: 12 },
    box: {
      flexGrow: 1,
      padding: 14,
      borderRadius: radius.lg,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    field: { minHeight: 110, textAlignVertical: "top" },
    examples: { gap: spacing.sm },
    chips: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm },
    chip: {
      maxWidth: "100%",
      minHeight: 36,
      justifyContent: "center",
      paddingHorizontal: 14,
      borderRadius: radius.full,
      backgroundColor: colors.accentSubtle,
    },
    inert: { opacity: 0.5 },
  });
