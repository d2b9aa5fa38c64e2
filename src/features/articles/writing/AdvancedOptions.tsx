import ChevronDown from "lucide-react-native/icons/chevron-down";
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { ENGLISH_LEVELS } from "@/services/userSettings";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Chip } from "@/ui/controls/Chip";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { TextField } from "@/ui/controls/TextField";
import {
  CUSTOM,
  type GenerateChoices,
  LENGTHS,
  type LengthKey,
  STYLES,
  summaryOf,
  TOPICS,
} from "./generateOptions";

interface AdvancedOptionsProps {
  choices: GenerateChoices;
  onChange: (change: Partial<GenerateChoices>) => void;
}

/** Level, length, topic and style of the article; folded, they are told in one line. */
export function AdvancedOptions({ choices, onChange }: AdvancedOptionsProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const [isOpen, setIsOpen] = useState(false);

  const auto = { value: "", label: t("core_genopt_auto") };
  const named = (names: Record<string, MessageKey>) => [
    auto,
    ...Object.entries(names).map(([value, key]) => ({ value, label: t(key) })),
    { value: CUSTOM, label: t("core_genopt_custom") },
  ];
  return (
    <View style={styles.box}>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={t("ai_article_advanced_options")}
        accessibilityState={{ expanded: isOpen }}
        onPress={() => setIsOpen(!isOpen)}
        style={dimsWhenPressed(styles.header)}
      >
        <View style={styles.headerTexts}>
          <Text size="sm" weight="semibold">
            {t("ai_article_advanced_options")}
          </Text>
          {isOpen ? null : (
            <Text size="xs" color="textSecondary" numberOfLines={1}>
              {summaryOf(choices, t)}
            </Text>
          )}
        </View>
        <View style={isOpen && styles.turned}>
          <ChevronDown size={18} color={colors.textSecondary} />
        </View>
      </AnalyticsPressable>
      {isOpen ? (
        <View style={styles.options}>
          <ChoiceRow
            label={t("core_genopt_level")}
            value={choices.level}
            options={[auto, ...ENGLISH_LEVELS.map((level) => ({ value: level, label: level.toUpperCase() }))]}
            onChoose={(level) => onChange({ level })}
          />
          <ChoiceRow
            label={t("core_genopt_length")}
            value={choices.length}
            options={Object.entries(LENGTHS).map(([value, { label }]) => ({ value, label: t(label) }))}
            onChoose={(length) => onChange({ length: length as LengthKey })}
          />
          <ChoiceRow
            label={t("core_genopt_topic")}
            value={choices.topic}
            options={named(TOPICS)}
            onChoose={(topic) => onChange({ topic })}
          />
          {choices.topic === CUSTOM ? (
            <TextField
              value={choices.customTopic}
              onChangeText={(customTopic) => onChange({ customTopic })}
              placeholder={t("core_genopt_custom_topic_ph")}
            />
          ) : null}
          <ChoiceRow
            label={t("core_genopt_style")}
            value={choices.style}
            options={named(STYLES)}
            onChoose={(style) => onChange({ style })}
          />
          {choices.style === CUSTOM ? (
            <TextField
              value={choices.customStyle}
              onChangeText={(customStyle) => onChange({ customStyle })}
              placeholder={t("core_genopt_custom_style_ph")}
            />
          ) : null}
        </View>
      ) : null}
    </View>
  );
}

interface ChoiceRowProps {
  label: string;
  value: string;
  options: { value: string; label: string }[];
  onChoose: (value: string) => void;
}

function ChoiceRow({ label, value, options, onChoose }: ChoiceRowProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.choice}>
      <Text size="xs" weight="medium" color="textSecondary">
        {label}
      </Text>
      <ScrollView
        horizontal
        accessibilityRole="radiogroup"
        accessibilityLabel={label}
        keyboardShouldPersistTaps="handled"
        showsHorizontalScrollIndicator={false}
        style={styles.line}
        contentContainerStyle={styles.chips}
      >
        {options.map((option) => (
          <Chip
            key={option.value}
            label={option.label}
            active={option.value === value}
            onPress={() => onChoose(option.value)}
          />
        ))}
      </ScrollView>
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    box: {
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
      borderRadius: radius.lg,
      paddingHorizontal: spacing.md,
    },
    header: { minHeight: 56, flexDirection: "row", alignItems: "center", gap: spacing.sm },
    headerTexts: { flex: 1, gap: 2 },
    turned: { transform: [{ rotate: "180deg" }] },
    options: { gap: spacing.md, paddingBottom: spacing.md },
    choice: { gap: spacing.sm },
    // The chips run up to the edge of the box.
    line: { marginHorizontal: -spacing.md },
    chips: { gap: spacing.sm, paddingHorizontal: spacing.md },
  });
