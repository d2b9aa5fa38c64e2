import ChevronDown from "lucide-react-native/icons/chevron-down";
import { useId, useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { BottomSheet } from "./BottomSheet";
import { OptionRow } from "./OptionRow";
import { SheetList } from "./SheetScroll";
import { type SelectOption, selectEnabledOption } from "./selectOption";

interface BottomSheetSelectProps {
  /** Stands above the box and titles the sheet. */
  label: string;
  options: SelectOption[];
  value: string;
  onSelect: (value: string) => void;
  placeholder?: string;
  helperText?: string;
  disabled?: boolean;
  hideLabel?: boolean;
  variant?: "box" | "inline";
  /** Left-hand text of the inline form. */
  inlineLabel?: string;
}

/** A field that shows the current choice and opens a sheet with all of them. */
export function BottomSheetSelect({
  label,
  options,
  value,
  onSelect,
  placeholder,
  helperText,
  disabled = false,
  hideLabel = false,
  variant = "box",
  inlineLabel,
}: BottomSheetSelectProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  const current = options.find((option) => option.value === value);
  const currentText = current?.label || placeholder || "—";
  const isInline = variant === "inline";
  const textId = useId();

  return (
    <View>
      {isInline || hideLabel ? null : (
        <Text size="sm" weight="semibold" style={styles.label}>
          {label}
        </Text>
      )}
      <AnalyticsPressable
        disabled={disabled}
        onPress={() => setIsOpen(true)}
        accessibilityRole="button"
        accessibilityLabel={(isInline && inlineLabel) || label}
        accessibilityValue={{ text: currentText }}
        aria-describedby={textId}
        accessibilityState={{ disabled, expanded: isOpen }}
        style={dimsWhenPressed([isInline ? styles.inline : styles.box, disabled && styles.disabled])}
      >
        {isInline ? (
          <>
            <ControlText style={styles.inlineLabel}>{inlineLabel}</ControlText>
            <View style={styles.inlineValue}>
              <ControlText id={textId} numberOfLines={1} style={styles.inlineText}>
                {currentText}
              </ControlText>
              <ChevronDown size={16} color={colors.textTertiary} />
            </View>
          </>
        ) : (
          <>
            <View style={styles.boxTexts}>
              <ControlText id={textId} style={[styles.boxText, !current && { color: colors.textSecondary }]}>
                {currentText}
              </ControlText>
              {current?.description ? <Text style={styles.description}>{current.description}</Text> : null}
            </View>
            <ChevronDown size={16} color={colors.textSecondary} />
          </>
        )}
      </AnalyticsPressable>
      {helperText ? <Text style={[styles.description, styles.helper]}>{helperText}</Text> : null}

      <BottomSheet
        visible={isOpen}
        onClose={close}
        title={label}
        backgroundColor={colors.surface}
        maxWidth={LAYOUT_MAX_WIDTHS.sheetPopup}
        maxHeightRatio={0.7}
      >
        <SheetList
          data={options}
          keyExtractor={(option) => option.value}
          extraData={value}
          role="radiogroup"
          contentContainerStyle={styles.list}
          renderItem={({ item }) => (
            <OptionRow
              option={item}
              isCurrent={item === current}
              onPress={() => selectEnabledOption(item, onSelect, close)}
            />
          )}
        />
      </BottomSheet>
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    label: { marginBottom: spacing.sm },
    box: {
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.sm,
      padding: 10,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.md,
      backgroundColor: colors.background,
    },
    disabled: { opacity: 0.55 },
    boxTexts: { flex: 1 },
    boxText: { fontSize: typography.fontSize.sm, color: colors.textPrimary },
    description: { fontSize: typography.fontSize.xxs, lineHeight: 16, color: colors.textSecondary },
    helper: { marginTop: spacing.sm },
    inline: {
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "space-between",
      gap: spacing.md,
      paddingVertical: spacing.md,
    },
    // Where both are long, the choice gives way first.
    inlineLabel: {
      flexShrink: 0,
      maxWidth: "70%",
      fontSize: typography.fontSize.md,
      fontWeight: typography.fontWeight.medium,
      color: colors.textPrimary,
    },
    inlineValue: { flexShrink: 1, flexDirection: "row", alignItems: "center", gap: 4 },
    inlineText: {
      flexShrink: 1,
      fontSize: typography.fontSize.md,
      color: colors.textSecondary,
      textAlign: "right",
    },
    list: { paddingHorizontal: spacing.md },
  });
