import Delete from "lucide-react-native/icons/delete";
import { type RefObject, useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { keepsFocusElsewhere } from "@/platform/touch/keepsFocusElsewhere";
import { keyboardMetrics, onKeyboardChange } from "@/platform/touch/keyboard";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import type { TextInputHandle } from "@/ui/controls/TextInput";
import { AuthField } from "./AuthField";
import {
  appendVerificationCodeDigit,
  normalizeVerificationCode,
  removeVerificationCodeDigit,
} from "./verificationCode";

/** Anything lower is a bar above a hardware keyboard. */
const KEYBOARD_MIN_HEIGHT = 160;
const KEYPAD_DELAY_MS = 500;
const DIGITS = ["1", "2", "3", "4", "5", "6", "7", "8", "9", "0"];

interface VerificationCodeInputProps {
  inputRef: RefObject<TextInputHandle | null>;
  value: string;
  onChangeText: (code: string) => void;
  placeholder: string;
  autoComplete: "one-time-code" | "sms-otp";
  editable: boolean;
  /** Every change to another number than 0 brings the cursor here. */
  focusRequestId: number;
  deleteAccessibilityLabel: string;
  onFocus?: () => void;
  onSubmitEditing?: () => void;
}

/** Takes a one-time code. Where no keyboard comes up it brings a keypad of its own. */
export function VerificationCodeInput({
  inputRef,
  value,
  onChangeText,
  placeholder,
  autoComplete,
  editable,
  focusRequestId,
  deleteAccessibilityLabel,
  onFocus,
  onSubmitEditing,
}: VerificationCodeInputProps) {
  const keypad = useKeypad(editable);

  useEffect(() => {
    if (focusRequestId === 0 || !editable) return;
    const frame = requestAnimationFrame(() => inputRef.current?.focus());
    return () => cancelAnimationFrame(frame);
  }, [focusRequestId, editable, inputRef]);

  return (
    <View>
      <AuthField
        ref={inputRef}
        value={value}
        onChangeText={(text) => onChangeText(normalizeVerificationCode(text))}
        placeholder={placeholder}
        keyboardType="number-pad"
        inputMode="numeric"
        textContentType="oneTimeCode"
        autoComplete={autoComplete}
        autoCapitalize="none"
        autoCorrect={false}
        editable={editable}
        onFocus={() => {
          keypad.focus();
          onFocus?.();
        }}
        onBlur={keypad.blur}
        onSubmitEditing={onSubmitEditing}
      />
      {keypad.isShown ? (
        <Keypad
          label={placeholder}
          deleteLabel={deleteAccessibilityLabel}
          onDigit={(digit) => onChangeText(appendVerificationCodeDigit(value, digit))}
          onDelete={() => onChangeText(removeVerificationCodeDigit(value))}
        />
      ) : null}
    </View>
  );
}

const isKeyboardUp = () => (keyboardMetrics()?.height ?? 0) >= KEYBOARD_MIN_HEIGHT;

/** The keypad comes when half a second after the focus there is still no keyboard. */
function useKeypad(editable: boolean) {
  const [isFocused, setIsFocused] = useState(false);
  const [isMissed, setIsMissed] = useState(false);
  const isWanted = isFocused && editable;

  useEffect(() => {
    if (!isWanted || isKeyboardUp()) return;
    const timer = setTimeout(() => setIsMissed(!isKeyboardUp()), KEYPAD_DELAY_MS);
    const stop = onKeyboardChange((height) => {
      if (height < KEYBOARD_MIN_HEIGHT) return;
      clearTimeout(timer);
      setIsMissed(false);
    });
    return () => {
      clearTimeout(timer);
      stop();
      setIsMissed(false);
    };
  }, [isWanted]);

  return {
    isShown: isWanted && isMissed,
    focus: () => setIsFocused(true),
    blur: () => setIsFocused(false),
  };
}

interface KeypadProps {
  label: string;
  deleteLabel: string;
  onDigit: (digit: string) => void;
  onDelete: () => void;
}

function Keypad({ label, deleteLabel, onDigit, onDelete }: KeypadProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <View {...keepsFocusElsewhere} style={styles.keypad} accessibilityLabel={label}>
      {DIGITS.map((digit) => (
        <AnalyticsPressable
          key={digit}
          accessibilityRole="button"
          accessibilityLabel={digit}
          tabIndex={-1}
          onPress={() => onDigit(digit)}
          style={({ pressed }) => [styles.key, pressed && styles.pressed]}
        >
          <ControlText style={styles.digit}>{digit}</ControlText>
        </AnalyticsPressable>
      ))}
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={deleteLabel}
        tabIndex={-1}
        onPress={onDelete}
        style={[styles.key, styles.pressed]}
      >
        <Delete size={20} color={colors.textPrimary} />
      </AnalyticsPressable>
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    keypad: {
      flexDirection: "row",
      flexWrap: "wrap",
      justifyContent: "center",
      alignSelf: "center",
      maxWidth: 320,
      marginTop: spacing.sm,
      gap: 4,
    },
    key: {
      width: 72,
      height: 44,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: radius.sm,
      backgroundColor: colors.surface,
    },
    pressed: { backgroundColor: colors.gray100 },
    digit: {
      fontSize: typography.fontSize.lg,
      fontWeight: typography.fontWeight.medium,
      color: colors.textPrimary,
    },
  });
