import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { PUBLIC_SUPPORT_LOCALE_OPTIONS } from "@/i18n/locales";
import { ENGLISH_LEVELS } from "@/services/userSettings";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { AppCard } from "@/ui/controls/AppCard";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { LogoMark } from "@/ui/drawings/LogoMark";
import { Screen } from "@/ui/Screen";
import { BottomSheetSelect } from "@/ui/sheets/BottomSheetSelect";
import { useOnboarding } from "./useOnboarding";

type Onboarding = ReturnType<typeof useOnboarding>;

export function LearningSpaceOnboardingScreen({ onCompleted }: { onCompleted: () => void }) {
  const styles = useThemedStyles(createStyles);
  const onboarding = useOnboarding(onCompleted);
  const { t } = onboarding.texts;

  return (
    <Screen scroll column={LAYOUT_MAX_WIDTHS.sheetNarrow} contentStyle={styles.page}>
      <View style={styles.introduction}>
        <View style={styles.mascot}>
          <LogoMark size={72} />
        </View>
        <ControlText style={styles.badge}>{t("core_first_learning_space_badge")}</ControlText>
        <Text size="xxl" weight="bold" lineFactor={1.25} accessibilityRole="header">
          {t("core_first_learning_space_title")}
        </Text>
        <Text color="textSecondary" lineFactor={1.45}>
          {t("core_first_learning_space_desc")}
        </Text>
      </View>
      {onboarding.status === "loading" ? (
        <AppCard style={styles.notice}>
          <Spinner />
          <Text color="textSecondary">{t("core_loading_onboarding")}</Text>
        </AppCard>
      ) : onboarding.status === "failed" ? (
        <AppCard style={styles.notice}>
          <Text>{t("core_failed_to_load_onboarding")}</Text>
          <AppButton title={t("core_retry")} onPress={onboarding.retry} />
        </AppCard>
      ) : (
        <Form onboarding={onboarding} />
      )}
    </Screen>
  );
}

function Form({ onboarding }: { onboarding: Onboarding }) {
  const styles = useThemedStyles(createStyles);
  const { t, learningLanguageLabel } = onboarding.texts;
  const languages = onboarding.options.map(({ value, label, disabled }) => ({
    value,
    label: learningLanguageLabel(value, label) + (disabled ? ` · ${t("core_coming_soon")}` : ""),
    disabled,
  }));

  return (
    <>
      <AppCard style={styles.languages}>
        <BottomSheetSelect
          variant="inline"
          label={t("core_target_language")}
          inlineLabel={t("core_target_language")}
          options={languages}
          value={onboarding.learningLanguage}
          onSelect={onboarding.setLearningLanguage}
        />
        <View style={styles.divider} />
        <BottomSheetSelect
          variant="inline"
          label={t("core_your_language")}
          inlineLabel={t("core_your_language")}
          options={[...PUBLIC_SUPPORT_LOCALE_OPTIONS]}
          value={onboarding.nativeLocale}
          onSelect={onboarding.setNativeLocale}
        />
      </AppCard>
      <LevelChoice onboarding={onboarding} />
      <AppButton
        title={t(onboarding.isSaving ? "onboarding_saving" : "core_enter_my_learning_space")}
        disabled={!onboarding.canStart || onboarding.isSaving}
        onPress={onboarding.handleSubmit}
        containerStyle={styles.start}
      />
    </>
  );
}

function LevelChoice({ onboarding: { texts, level, toggleLevel } }: { onboarding: Onboarding }) {
  const styles = useThemedStyles(createStyles);
  const { t } = texts;
  const chosen = ENGLISH_LEVELS.find((one) => one === level);
  return (
    <View style={styles.levels}>
      <Text weight="semibold">{t("core_proficiency_level")}</Text>
      <View style={styles.chips} role="group" aria-label={t("core_proficiency_level")}>
        {ENGLISH_LEVELS.map((one) => {
          const isChosen = one === chosen;
          return (
            <AnalyticsPressable
              key={one}
              accessibilityRole="checkbox"
              accessibilityLabel={t(`english_level_${one}`)}
              accessibilityState={{ checked: isChosen }}
              onPress={() => toggleLevel(one)}
              style={dimsWhenPressed([styles.chip, isChosen && styles.chosenChip])}
            >
              <ControlText style={[styles.chipText, isChosen && styles.chosenChipText]}>
                {one.toUpperCase()}
              </ControlText>
            </AnalyticsPressable>
          );
        })}
      </View>
      {chosen || !level ? (
        <Text size="sm" color="textSecondary" lineFactor={1.45} accessibilityLiveRegion="polite">
          {t(`english_level_${chosen ?? "not_set"}_desc`)}
        </Text>
      ) : null}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    page: { gap: spacing.lg, paddingVertical: spacing.xl },
    introduction: { gap: spacing.sm },
    mascot: { marginBottom: spacing.sm },
    badge: {
      fontSize: typography.fontSize.xs,
      fontWeight: typography.fontWeight.bold,
      letterSpacing: 1,
      textTransform: "uppercase",
      color: colors.accentDark,
    },
    notice: { gap: spacing.md, paddingVertical: spacing.lg, alignItems: "center" },
    languages: { paddingVertical: 0 },
    divider: { height: StyleSheet.hairlineWidth, backgroundColor: colors.border },
    levels: { gap: 12 },
    chips: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm },
    chip: {
      flexGrow: 1,
      // So narrow that all six stand in one line on the smallest phones.
      minWidth: 40,
      minHeight: 44,
      alignItems: "center",
      justifyContent: "center",
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.full,
      backgroundColor: colors.surface,
    },
    chosenChip: { borderColor: colors.accent, backgroundColor: colors.accentSubtle },
    chipText: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.semibold,
      color: colors.textPrimary,
    },
    chosenChipText: { color: colors.accentDark },
    start: { borderRadius: radius.full },
  });
