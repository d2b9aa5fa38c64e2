import Plus from "lucide-react-native/icons/plus";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { getUiLocaleOptions, PUBLIC_SUPPORT_LOCALE_OPTIONS } from "@/i18n/locales";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { ControlText } from "@/ui/ControlText";
import { InlineDropdown } from "@/ui/InlineDropdown";
import { SettingsItem } from "@/ui/SettingsItem";
import type { SelectOption } from "@/ui/selectOption";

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
}: LanguageSectionProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { t, learningLanguageLabel } = useMobileCoreI18n(uiLocale || supportLocale || "en");

  return (
    <>
      <SettingsItem
        title={t("settings_interface_language")}
        description={t("settings_interface_language_desc")}
        rightElement={
          <InlineDropdown
            label={t("settings_interface_language")}
            hideLabel
            options={getUiLocaleOptions(true)}
            value={uiLocale ?? ""}
            onSelect={(value) => onChange("uiLocale", value)}
            triggerStyle={styles.dropdown}
          />
        }
      />
      <SettingsItem
        showDivider
        title={t("settings_explanation_language")}
        description={t("settings_explanation_language_desc")}
        rightElement={
          <InlineDropdown
            label={t("settings_explanation_language")}
            hideLabel
            options={[...PUBLIC_SUPPORT_LOCALE_OPTIONS]}
            value={supportLocale ?? ""}
            onSelect={(value) => onChange("supportLocale", value)}
            triggerStyle={styles.dropdown}
          />
        }
      />
      <SettingsItem
        showDivider
        title={t("settings_learning_language")}
        description={t("core_learning_spaces_desc")}
        rightElement={
          <View style={styles.spaces}>
            {learningSpaceOptions.length > 0 && onSpaceChange ? (
              <InlineDropdown
                label={t("settings_learning_language")}
                hideLabel
                options={learningSpaceOptions}
                value={currentSpaceValue}
                onSelect={onSpaceChange}
                disabled={spaceSwitchDisabled}
                triggerStyle={styles.dropdown}
              />
            ) : (
              <ControlText style={styles.language}>
                {learningLanguageLabel(learningLanguage, learningLanguage)}
              </ControlText>
            )}
            {canAddLanguage && onAddLanguage ? (
              <AnalyticsPressable
                accessibilityRole="button"
                accessibilityLabel={t("core_add_language")}
                hitSlop={hitSlopForSize(ADD_BUTTON_SIZE)}
                onPress={onAddLanguage}
                style={({ pressed }) => [styles.add, pressed && styles.pressed]}
              >
                <Plus size={18} color={colors.accent} />
              </AnalyticsPressable>
            ) : null}
          </View>
        }
      />
    </>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    dropdown: { width: 120 },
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
    pressed: { opacity: 0.7 },
  });
