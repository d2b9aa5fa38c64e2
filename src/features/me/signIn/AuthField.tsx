import { StyleSheet } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { TextField, type TextFieldProps } from "@/ui/controls/TextField";

/** A text field as high and as round as the buttons below it. */
export function AuthField({ style, ...field }: TextFieldProps) {
  const styles = useThemedStyles(createStyles);
  const isReadOnly = field.editable === false;
  return (
    <TextField
      {...field}
      aria-disabled={isReadOnly}
      boxStyle={[styles.box, isReadOnly && styles.readOnly]}
      style={[isReadOnly && styles.readOnlyText, style]}
    />
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    box: { minHeight: 52, paddingHorizontal: 16, borderRadius: 14, borderCurve: "continuous" },
    readOnly: { opacity: 1, backgroundColor: colors.controlFill, borderColor: colors.controlFillBorder },
    readOnlyText: { color: colors.textSecondary },
  });
