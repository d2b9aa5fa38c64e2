import Plus from "lucide-react-native/icons/plus";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { getUiLocaleOptions, PUBLIC_SUPPORT_LOCALE_OPTIONS } from "@/i18n/locales";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { AppButton } from "@/ui/controls/AppButton";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { SettingsItem } from "@/ui/controls/SettingsItem";
import type { SelectOption } from "@/ui/sheets/selectOption";
import { ChoiceItem } from "./ChoiceItem";

interface LanguageSectionProps {
  uiLocale?: string;
  supportLocale?: string;
  learningLanguage?: string;
  onChange: (key: "uiLocale" | "supportLocale", value: string) => void;
  learningSpaceOptions?: SelectOption[];
  currentSpaceValue?: string;
  onSpaceChange?: (value: string) => void;
  spaceSwitchDisabled?: boolean;
  canAddLanguage?: boolean;
  onAddLanguage?: () => void;
  /** Set while the learning spaces could not be loaded. */
  onRetrySpaces?: () => void;
}

const ADD_BUTTON_SIZE = 34;

/** The languages of the interface, of explanations and of learning. */
export function LanguageSection({
  uiLocale,
  supportLocale,
  learningLanguage,
  onChange,
  learningSpaceOptions = [],
  currentSpaceValue = "",
  onSpaceChange,
  spaceSwitchDisabled = false,
  canAddLanguage = false,
  onAddLanguage,
  onRetrySpaces,
}: LanguageSectionProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { t, learningLanguageLabel } = useMobileCoreI18n(uiLocale || supportLocale || "en");
  const learning = {
    showDivider: true,
    title: t("settings_learning_language"),
    description: t(onRetrySpaces ? "core_failed_to_load_learning_spaces" : "core_learning_spaces_desc"),
  };
  const addButton =
    canAddLanguage && onAddLanguage ? (
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={t("core_add_language")}
        hitSlop={hitSlopForSize(ADD_BUTTON_SIZE)}
        onPress={onAddLanguage}
        style={dimsWhenPressed(styles.add)}
      >
        <Plus size={18} color={colors.accent} />
      </AnalyticsPressable>
    ) : null;

  return (
    <>
      <ChoiceItem
        title={t("settings_interface_language")}
        description={t("settings_interface_language_desc")}
        options={getUiLocaleOptions(true)}
        value={uiLocale ?? ""}
        onSelect={(value) => onChange("uiLocale", value)}
      />
      <ChoiceItem
        showDivider
        title={t("settings_explanation_language")}
        description={t("settings_explanation_language_desc")}
        options={[...PUBLIC_SUPPORT_LOCALE_OPTIONS]}
        value={supportLocale ?? ""}
        onSelect={(value) => onChange("supportLocale", value)}
      />
      {learningSpaceOptions.length > 0 && onSpaceChange ? (
        <ChoiceItem
          {...learning}
          options={learningSpaceOptions}
          value={currentSpaceValue}
          onSelect={onSpaceChange}
          disabled={spaceSwitchDisabled}
        >
          {addButton}
        </ChoiceItem>
      ) : (
        <SettingsItem
          {...learning}
          rightElement={
            <View style={styles.spaces}>
              <ControlText style={styles.language}>
                {learningLanguageLabel(learningLanguage, learningLanguage)}
              </ControlText>
              {onRetrySpaces ? (
                <AppButton variant="ghost" title={t("core_retry")} onPress={onRetrySpaces} />
              ) : (
                addButton
              )}
            </View>
          }
        />
      )}
    </>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    spaces: { flexDirection: "row", alignItems: "center", gap: spacing.sm },
    language: {
      fontSize: typography.fontSize.md,
      fontWeight: typography.fontWeight.semibold,
      color: colors.textPrimary,
    },
    add: {
      width: ADD_BUTTON_SIZE,
      height: ADD_BUTTON_SIZE,
      alignItems: "center",
      justifyContent: "center",
      borderWidth: 1,
      borderColor: colors.accentLight,
      borderRadius: 10,
      borderCurve: "continuous",
      backgroundColor: colors.accentSubtle,
    },
  });
