import type { Ref } from "react";
import {
  type TextInput as Handle,
  TextInput as PlatformTextInput,
  type TextInputProps as PlatformTextInputProps,
  StyleSheet,
  type TextStyle,
} from "react-native";
import { useTheme } from "@/theme/ThemeProvider";
import { typography } from "@/theme/tokens";
import { androidInputTextFix } from "@/theme/touch";

export type TextInputHandle = Handle;

export interface TextInputProps extends PlatformTextInputProps {
  ref?: Ref<TextInputHandle>;
}

/** The bare input in the colours of the theme, for places that draw their own box. */
export function TextInput({ style, ...props }: TextInputProps) {
  const { colors, scheme } = useTheme();
  return (
    <PlatformTextInput
      placeholderTextColor={colors.textTertiary}
      selectionColor={colors.accent}
      keyboardAppearance={scheme}
      {...props}
      style={[
        styles.bare,
        { color: colors.textPrimary, fontSize: typography.fontSize.md },
        androidInputTextFix,
        props.multiline && growing,
        style,
      ]}
    />
  );
}

/** By this a field grows with its lines in browsers; on phones it does so by itself. */
const growing = { fieldSizing: "content" } as TextStyle;

const styles = StyleSheet.create({ bare: { padding: 0 } });
