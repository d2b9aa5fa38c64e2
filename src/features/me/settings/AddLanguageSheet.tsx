import { StyleSheet } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { AvailableLearningLanguage } from "@/features/me/learningSpaces/learningSpaces";
import type { InterfaceTexts } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { BottomSheet } from "@/ui/sheets/BottomSheet";
import { SheetScroll } from "@/ui/sheets/SheetScroll";

interface AddLanguageSheetProps {
  visible: boolean;
  texts: InterfaceTexts;
  languages: AvailableLearningLanguage[];
  onClose: () => void;
  onChoose: (learningLanguage: string) => void;
}

export function AddLanguageSheet({ visible, texts, languages, onClose, onChoose }: AddLanguageSheetProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { t, learningLanguageLabel } = texts;
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      title={t("core_add_language")}
      backgroundColor={colors.surface}
      maxWidth={LAYOUT_MAX_WIDTHS.sheetPopup}
      maxHeightRatio={0.7}
    >
      <SheetScroll contentContainerStyle={styles.list}>
        <Text size="sm" color="textSecondary" lineFactor={1.4} style={styles.introduction}>
          {t("core_add_language_desc")}
        </Text>
        {languages.map(({ learningLanguage, displayName, selectable }) => (
          <AnalyticsPressable
            key={learningLanguage}
            accessibilityRole="button"
            accessibilityState={{ disabled: !selectable }}
            disabled={!selectable}
            onPress={() => onChoose(learningLanguage)}
            style={dimsWhenPressed([styles.language, !selectable && styles.comingSoon])}
          >
            <ControlText style={styles.label}>
              {learningLanguageLabel(learningLanguage, displayName)}
              {selectable ? "" : ` · ${t("core_coming_soon")}`}
            </ControlText>
          </AnalyticsPressable>
        ))}
      </SheetScroll>
    </BottomSheet>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    list: { paddingHorizontal: spacing.lg },
    introduction: { marginBottom: spacing.sm },
    language: {
      paddingVertical: spacing.md,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
    comingSoon: { opacity: 0.5 },
    label: {
      fontSize: typography.fontSize.md,
      fontWeight: typography.fontWeight.medium,
      color: colors.textPrimary,
    },
  });
