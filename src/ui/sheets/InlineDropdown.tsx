import ChevronDown from "lucide-react-native/icons/chevron-down";
import { type ReactNode, useEffect, useId, useRef, useState } from "react";
import {
  Pressable,
  ScrollView,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from "react-native";
import { AnalyticsModal } from "@/analytics/AnalyticsModal";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { measureInWindow } from "@/platform/measure";
import { useWindowSize } from "@/platform/windowSize";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, shadows, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { Text } from "@/ui/controls/Text";
import { placeDropdown, type Rectangle } from "./dropdownPlacement";
import { OptionRow } from "./OptionRow";
import { type SelectOption, selectEnabledOption } from "./selectOption";

interface InlineDropdownProps {
  /** Stands above the trigger and names it. */
  label: string;
  hideLabel?: boolean;
  options: SelectOption[];
  value: string;
  onSelect: (value: string) => void;
  placeholder?: string;
  disabled?: boolean;
  animationType?: "fade" | "none";
  triggerStyle?: StyleProp<ViewStyle>;
  triggerOpenStyle?: StyleProp<ViewStyle>;
  triggerPressedStyle?: StyleProp<ViewStyle>;
  triggerTextStyle?: StyleProp<TextStyle>;
  /** In place of the current choice and its chevron. */
  triggerContent?: ReactNode;
}

/** A compact select: its options float in a panel beside it. */
export function InlineDropdown({
  label,
  hideLabel = false,
  options,
  value,
  onSelect,
  placeholder,
  disabled = false,
  animationType = "fade",
  triggerStyle,
  triggerOpenStyle,
  triggerPressedStyle,
  triggerTextStyle,
  triggerContent,
}: InlineDropdownProps) {
  const { colors } = useTheme();
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const window = useWindowSize();
  const trigger = useRef<View>(null);
  const [anchor, setAnchor] = useState<Rectangle>({ x: 0, y: 0, width: 0, height: 0 });
  const [expanded, setExpanded] = useState(false);
  const textId = useId();
  const close = () => setExpanded(false);
  const isOpen = expanded && !disabled;
  const selected = options.find((option) => option.value === value);

  // The panel would no longer stand beside its trigger.
  useEffect(close, [disabled, window.width, window.height]);

  const open = () =>
    measureInWindow(trigger.current, (x, y, width, height) => {
      setAnchor({ x, y, width, height });
      setExpanded(true);
    });

  return (
    <View>
      {hideLabel ? null : (
        <Text size="sm" weight="semibold" style={styles.heading}>
          {label}
        </Text>
      )}
      <AnalyticsPressable
        ref={trigger}
        disabled={disabled}
        onPress={open}
        accessibilityRole="button"
        accessibilityLabel={label}
        accessibilityValue={{ text: selected?.label }}
        aria-describedby={textId}
        accessibilityState={{ disabled, expanded: isOpen }}
        style={({ pressed }) => [
          styles.trigger,
          triggerStyle,
          isOpen && triggerOpenStyle,
          pressed && !disabled && triggerPressedStyle,
          disabled && styles.disabledTrigger,
        ]}
      >
        {triggerContent ?? (
          <>
            {selected?.icon ? (
              <View aria-hidden style={styles.triggerIcon}>
                {selected.icon}
              </View>
            ) : null}
            <ControlText
              id={textId}
              style={[styles.triggerText, !selected && { color: colors.textSecondary }, triggerTextStyle]}
            >
              {selected?.label || placeholder || "—"}
            </ControlText>
            <ChevronDown size={16} color={colors.textSecondary} />
          </>
        )}
      </AnalyticsPressable>

      <AnalyticsModal
        visible={isOpen}
        transparent
        animationType={animationType}
        statusBarTranslucent
        aria-label={label}
        onRequestClose={close}
      >
        <View role="radiogroup" style={[styles.panel, placeDropdown(anchor, window)]}>
          <ScrollView style={styles.list}>
            {options.map((option) => (
              <OptionRow
                key={option.value}
                option={option}
                isCurrent={option === selected}
                inPanel
                onPress={() => selectEnabledOption(option, onSelect, close)}
              />
            ))}
          </ScrollView>
        </View>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={t("core_close")}
          onPress={close}
          style={StyleSheet.absoluteFill}
        />
      </AnalyticsModal>
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    heading: { marginBottom: spacing.sm },
    trigger: {
      flexDirection: "row",
      alignItems: "center",
      gap: 8,
      padding: 10,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.md,
      backgroundColor: colors.background,
    },
    disabledTrigger: { opacity: 0.55 },
    triggerIcon: { width: 16, height: 16, alignItems: "center", justifyContent: "center" },
    triggerText: { flex: 1, minWidth: 0, fontSize: typography.fontSize.sm, color: colors.textPrimary },
    panel: {
      position: "absolute",
      zIndex: 1,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.md,
      backgroundColor: colors.surface,
      overflow: "hidden",
      ...shadows.lg,
    },
    list: { flexGrow: 0 },
  });
