/*
 * Draws the two steps of signing in with a one-time code, by email or by phone, while the state
 * stays with the caller. `form` carries the address, the code, the countdown and whether a code
 * was sent; `signIn` tells what is under way. Typing goes back through the change functions of
 * `form`, sending and logging in through `onSend` and `onLogin`. Once `form.isCodeSent` is true,
 * the address locks, the code field appears, and the send button gives way to the login button and
 * the resend link.
 */
import { type ReactNode, useEffect, useRef } from "react";
import { StyleSheet, View, type ViewProps } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import type { TextInputHandle } from "@/ui/controls/TextInput";
import { FadeInView } from "@/ui/moving/FadeInView";
import { AuthField } from "./AuthField";
import { cleanMobileNumber } from "./signInAddress";
import type { CodeForm } from "./useCodeForm";
import type { SignIn } from "./useSignIn";
import { VerificationCodeInput } from "./VerificationCodeInput";

/**
 * What differs between the two methods in texts, autofill and progress. `sending` and `loggingIn`
 * are compared with `pending` from `signIn`, so they must match its values exactly, or a button
 * would keep its resting title while its request runs. `as const` keeps the literal types, from
 * which the `method` prop also takes its two names.
 */
const METHODS = {
  email: {
    placeholder: "core_email_placeholder",
    codePlaceholder: "core_email_code_placeholder",
    codeAutoComplete: "one-time-code",
    sending: "emailSend",
    loggingIn: "emailLogin",
  },
  phone: {
    placeholder: "auth_phone_placeholder",
    codePlaceholder: "auth_phone_code_placeholder",
    codeAutoComplete: "sms-otp",
    sending: "phoneSend",
    loggingIn: "phoneLogin",
  },
} as const;

interface CodeSignInFormProps {
  method: keyof typeof METHODS;
  signIn: SignIn;
  form: CodeForm;
  /**
   * Serves the first sending and the resending alike: the return key of the address field, the
   * send button and the resend link all call it.
   */
  onSend: () => void;
  onLogin: () => void;
  onFieldFocus: () => void;
  /** Stands between the fields and the button. */
  children: ReactNode;
}

/** Asks for an address or a number, then for the code that was sent there. */
export function CodeSignInForm({
  method,
  signIn: { t, busy, pending, isCompleting },
  form,
  onSend,
  onLogin,
  onFieldFocus,
  children,
}: CodeSignInFormProps) {
  const styles = useThemedStyles(createStyles);
  const addressInput = useRef<TextInputHandle>(null);
  const codeInput = useRef<TextInputHandle>(null);
  const { placeholder, codePlaceholder, codeAutoComplete, sending, loggingIn } = METHODS[method];

  // Asks for the focus one frame after mounting, when the field has been laid out. The cleanup
  // cancels the frame if the form goes away first. The empty list means that a later change of
  // `method` on a mounted form does not ask again.
  useEffect(() => {
    const frame = requestAnimationFrame(() => addressInput.current?.focus());
    return () => cancelAnimationFrame(frame);
  }, []);

  // Props that both kinds of address field share. The field locks as soon as a code is out, so the
  // address on the screen stays the one the code was sent to while the user types it.
  const address = {
    ref: addressInput,
    value: form.address,
    placeholder: t(placeholder),
    editable: !busy && !form.isCodeSent,
    onFocus: onFieldFocus,
    onSubmitEditing: onSend,
  };

  // The code field and the lower part depend on the same flag, so they change together. The resend
  // link follows the countdown: with 12 seconds left it shows the waiting text with 12 and is
  // disabled; at 0 it shows the plain text and can be pressed, unless something is busy.
  return (
    <AuthFormEntrance style={styles.form}>
      {method === "email" ? (
        <AuthField
          {...address}
          onChangeText={form.changeAddress}
          keyboardType="email-address"
          autoComplete="email"
          textContentType="emailAddress"
          autoCapitalize="none"
          autoCorrect={false}
        />
      ) : (
        <AuthField
          {...address}
          left={<CountryCode />}
          onChangeText={(text) => form.changeAddress(cleanMobileNumber(text))}
          keyboardType="phone-pad"
          autoComplete="tel"
          textContentType="telephoneNumber"
        />
      )}
      {form.isCodeSent ? (
        <VerificationCodeInput
          inputRef={codeInput}
          value={form.code}
          onChangeText={form.changeCode}
          placeholder={t(codePlaceholder)}
          autoComplete={codeAutoComplete}
          editable={!busy}
          focusRequestId={form.focusRequestId}
          deleteAccessibilityLabel={t("core_delete")}
          onFocus={onFieldFocus}
          onSubmitEditing={onLogin}
        />
      ) : null}
      {children}
      {form.isCodeSent ? (
        <View style={styles.end}>
          <AppButton
            title={t(pending === loggingIn || isCompleting ? "core_logging_in" : "core_email_login")}
            disabled={busy}
            onPress={onLogin}
          />
          <ResendLink
            title={
              form.secondsLeft > 0
                ? t("core_email_code_resend_in", { seconds: form.secondsLeft })
                : t("core_email_code_resend")
            }
            disabled={busy || form.secondsLeft > 0}
            onPress={onSend}
          />
          {method === "email" ? (
            <Text
              size="xs"
              color="textSecondary"
              align="center"
              lineFactor={1.4}
              accessibilityLiveRegion="polite"
            >
              {t("core_email_code_sent")}
            </Text>
          ) : null}
        </View>
      ) : (
        <AppButton
          title={t(pending === sending ? "core_sending_code" : "core_send_email_code")}
          disabled={busy}
          onPress={onSend}
        />
      )}
    </AuthFormEntrance>
  );
}

/** Rises softly into its place. */
const AuthFormEntrance = (view: ViewProps) => <FadeInView duration={170} offsetY={6} {...view} />;

/**
 * Only drawn beside the number. The prefix does not enter `form.address`, which gets what
 * `cleanMobileNumber` makes of the typed text.
 */
function CountryCode() {
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.countryCode}>
      <Text weight="medium">+86</Text>
    </View>
  );
}

interface ResendLinkProps {
  title: string;
  disabled: boolean;
  onPress: () => void;
}

/**
 * Takes its title ready-made, so the countdown stays with the form. While disabled, the muted
 * colour comes later in the style list and so wins over the accent colour.
 */
function ResendLink({ title, disabled, onPress }: ResendLinkProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      disabled={disabled}
      onPress={onPress}
      style={dimsWhenPressed(styles.resend, 0.6)}
    >
      <ControlText style={[styles.resendText, disabled && styles.muted]}>{title}</ControlText>
    </AnalyticsPressable>
  );
}

/**
 * `tabular-nums` gives the digits one width, so the centred resend text does not jitter as the
 * seconds run down. Its 44 point minimum height keeps a small text easy to hit.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    form: { gap: 12 },
    end: { gap: spacing.xs },
    countryCode: {
      paddingRight: 12,
      marginRight: 4,
      borderRightWidth: StyleSheet.hairlineWidth,
      borderRightColor: colors.gray300,
    },
    resend: { minHeight: 44, alignSelf: "center", justifyContent: "center", paddingHorizontal: spacing.md },
    resendText: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.medium,
      fontVariant: ["tabular-nums"],
      color: colors.accentDark,
    },
    muted: { color: colors.textTertiary },
  });
