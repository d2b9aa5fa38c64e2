import { type ReactNode, useState } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Text } from "./Text";
import { TextInput, type TextInputProps } from "./TextInput";

export interface TextFieldProps extends TextInputProps {
  label?: string;
  helperText?: string;
  /** Takes the helper text's place and turns the box red. */
  errorText?: string;
  /** Inside the box, before and after the text. */
  left?: ReactNode;
  right?: ReactNode;
  containerStyle?: StyleProp<ViewStyle>;
  boxStyle?: StyleProp<ViewStyle>;
}

export function TextField({
  label,
  helperText,
  errorText,
  left,
  right,
  containerStyle,
  boxStyle,
  style,
  onFocus,
  onBlur,
  ...input
}: TextFieldProps) {
  const styles = useThemedStyles(createStyles);
  const [isFocused, setIsFocused] = useState(false);
  const note = errorText || helperText;

  return (
    <View style={containerStyle}>
      {label ? (
        <Text size="sm" weight="semibold" style={styles.label}>
          {label}
        </Text>
      ) : null}
      <View
        style={[
          styles.box,
          input.multiline && styles.tallBox,
          isFocused && styles.focused,
          !!errorText && styles.wrong,
          input.editable === false && styles.disabled,
          boxStyle,
        ]}
      >
        {left}
        <TextInput
          accessibilityLabel={label ?? input.placeholder}
          aria-invalid={!!errorText}
          {...input}
          style={[styles.input, input.multiline && styles.lines, style]}
          onFocus={(event) => {
            setIsFocused(true);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setIsFocused(false);
            onBlur?.(event);
          }}
        />
        {right}
      </View>
      {note ? (
        <Text
          size="xs"
          color={errorText ? "dangerText" : "textSecondary"}
          lineFactor={1.35}
          accessibilityLiveRegion="polite"
          style={styles.note}
        >
          {note}
        </Text>
      ) : null}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    label: { marginBottom: spacing.sm },
    box: {
      minHeight: 48,
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.sm,
      paddingHorizontal: 12,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.md,
      backgroundColor: colors.surface,
    },
    tallBox: { alignItems: "flex-start", paddingVertical: 12 },
    focused: { borderColor: colors.accent },
    wrong: { borderColor: colors.danger },
    disabled: { opacity: 0.55 },
    // Browsers give a field a width of its own, which would push what stands after it out of the box.
    input: { flex: 1, minWidth: 0, alignSelf: "stretch" },
    lines: { minHeight: 72, textAlignVertical: "top" },
    note: { marginTop: spacing.xs },
  });
