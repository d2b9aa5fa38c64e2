import type { Ref } from "react";
import {
  type TextInput as Handle,
  TextInput as PlatformTextInput,
  type TextInputProps as PlatformTextInputProps,
  StyleSheet,
} from "react-native";
import { useGrowingField } from "@/platform/growingField";
import { useTheme } from "@/theme/ThemeProvider";
import { typography } from "@/theme/tokens";
import { androidInputTextFix } from "@/theme/touch";

export type TextInputHandle = Handle;

export interface TextInputProps extends PlatformTextInputProps {
  ref?: Ref<TextInputHandle>;
}

/** The bare input in the colours of the theme, for places that draw their own box. */
export function TextInput({ style, ref, ...props }: TextInputProps) {
  const { colors, scheme } = useTheme();
  const growing = useGrowingField(ref, props.multiline);
  return (
    <PlatformTextInput
      placeholderTextColor={colors.textTertiary}
      selectionColor={colors.accent}
      keyboardAppearance={scheme}
      {...props}
      ref={growing.ref}
      style={[
        styles.bare,
        { color: colors.textPrimary, fontSize: typography.fontSize.md },
        androidInputTextFix,
        growing.style,
        style,
      ]}
    />
  );
}

const styles = StyleSheet.create({ bare: { padding: 0 } });
