/*
 * Offers the settings for a generated text: level and length together, the register, and how far a
 * rewrite may go. None of these components holds a choice. They show the value they are given and
 * report a press through a callback, and the new value comes back through the props. The first
 * three settings fold into sections, while the rewrite modes stay in view.
 */
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Chip } from "@/ui/controls/Chip";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { ExpressControlSection } from "./ExpressControlSection";
import {
  compareDifficulty,
  EXPRESS_DIFFICULTY_DESCRIPTORS,
  EXPRESS_LENGTH_KEYS,
  EXPRESS_REGISTER_DESCRIPTORS,
  type ExpressRegister,
  type ExpressRewriteMode,
  findExpressDifficulty,
  findExpressRegister,
} from "./generationOptions";
import type { useExpressOptions } from "./useExpressOptions";

/**
 * Only the part of the hook's result that is needed here. The hook itself runs in the caller, so
 * the choices shown are the ones the caller holds.
 */
interface GenerationOptionsProps {
  choices: Pick<ReturnType<typeof useExpressOptions>, "options" | "baselineLevel" | "change">;
  disabled: boolean;
}

/** Difficulty and length. */
export function GenerationOptions({ choices, disabled }: GenerationOptionsProps) {
  const { options, baselineLevel, change } = choices;
  const { cefrLevel, lengthKey } = options;
  const { t } = useMobileCoreI18n();
  // A level without a descriptor is described as b1. The lookup can come back empty by its type,
  // hence the checks on `level` below.
  const level = findExpressDifficulty(cefrLevel) ?? findExpressDifficulty("b1");
  // Above zero the choice counts as harder than the learner's own level, below zero as easier.
  const difference = compareDifficulty(cefrLevel, baselineLevel);
  // Zero also ends up at "easier" here, but the section gets no hint at all in that case.
  const hint = difference > 0 ? "express_level_hint_harder" : "express_level_hint_easier";
  // Each chip passes on only the field it changes, the level or the length. `disabled` goes to the
  // sections and to the chips, since a section does not lock its children. The length texts are
  // looked up by key, so a new length key needs a message of the same name.
  return (
    <>
      <ExpressControlSection
        label={t("express_level_label")}
        selectedLabel={level ? t(level.chipKey) : ""}
        description={level && t(level.descKey)}
        baselineHint={difference === 0 ? undefined : t(hint)}
        disabled={disabled}
      >
        {EXPRESS_DIFFICULTY_DESCRIPTORS.map(({ key, chipKey }) => (
          <Chip
            key={key}
            label={t(chipKey)}
            active={key === cefrLevel}
            disabled={disabled}
            onPress={() => change({ cefrLevel: key })}
          />
        ))}
      </ExpressControlSection>
      <ExpressControlSection
        label={t("express_length_label")}
        selectedLabel={t(`express_length_${lengthKey}`)}
        disabled={disabled}
      >
        {EXPRESS_LENGTH_KEYS.map((key) => (
          <Chip
            key={key}
            label={t(`express_length_${key}`)}
            active={key === lengthKey}
            disabled={disabled}
            onPress={() => change({ lengthKey: key })}
          />
        ))}
      </ExpressControlSection>
    </>
  );
}

/**
 * One type for both sides: a selector can only report keys of the kind it is given.
 */
interface SelectorProps<Key> {
  value: Key;
  onChange: (key: Key) => void;
  disabled: boolean;
}

/**
 * Built like the level section, but without a hint, as there is nothing to compare a register
 * with. A value that has no descriptor is described as neutral.
 */
export function RegisterSelector({ value, onChange, disabled }: SelectorProps<ExpressRegister>) {
  const { t } = useMobileCoreI18n();
  const register = findExpressRegister(value) ?? findExpressRegister("neutral");
  return (
    <ExpressControlSection
      label={t("express_register_label")}
      selectedLabel={register ? t(register.chipKey) : ""}
      description={register && t(register.descKey)}
      disabled={disabled}
    >
      {EXPRESS_REGISTER_DESCRIPTORS.map(({ key, chipKey }) => (
        <Chip
          key={key}
          label={t(chipKey)}
          active={key === value}
          disabled={disabled}
          onPress={() => onChange(key)}
        />
      ))}
    </ExpressControlSection>
  );
}

/**
 * `as const` keeps the two literals, so that `onChange` accepts them and the message keys built
 * from them can be checked. Their order is the order on the screen.
 */
const REWRITE_MODES = ["minor", "major"] as const;

/** How freely the learner's words may be put in others. */
export function RewriteModeSelector({ value, onChange, disabled }: SelectorProps<ExpressRewriteMode>) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  // Used twice: as the visible heading and as the name of the radio group for screen readers.
  const label = t("express_voice_rewrite_label");
  return (
    <View style={styles.rewrite}>
      <Text size="sm" color="gray500">
        {label}
      </Text>
      <View accessibilityRole="radiogroup" accessibilityLabel={label} style={styles.modes}>
        {REWRITE_MODES.map((mode) => {
          // Exactly the mode that equals `value` is checked. A press does not mark anything by
          // itself; the mark moves when the parent passes the new value.
          const checked = mode === value;
          return (
            <AnalyticsPressable
              key={mode}
              accessibilityRole="radio"
              accessibilityState={{ checked, disabled }}
              disabled={disabled}
              onPress={() => onChange(mode)}
              style={dimsWhenPressed([styles.mode, checked && styles.checked, disabled && styles.disabled])}
            >
              <Text weight="semibold" color={checked ? "accentDark" : "textPrimary"}>
                {t(`express_voice_native_rewrite_${mode}_label`)}
              </Text>
              <Text size="xs" color="gray500" lineFactor={1.35} numberOfLines={2}>
                {t(`express_voice_native_rewrite_${mode}_desc`)}
              </Text>
            </AnalyticsPressable>
          );
        })}
      </View>
    </View>
  );
}

/**
 * Both modes share the row equally through `flex: 1`. The checked style comes after the plain one
 * in the list, so its border and ground win.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    rewrite: { gap: spacing.sm },
    modes: { flexDirection: "row", gap: 12 },
    mode: {
      flex: 1,
      gap: spacing.xs,
      padding: 12,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.lg,
      borderCurve: "continuous",
      backgroundColor: colors.gray100,
    },
    checked: { borderColor: colors.accent, backgroundColor: colors.accentSubtle },
    disabled: { opacity: 0.5 },
  });
