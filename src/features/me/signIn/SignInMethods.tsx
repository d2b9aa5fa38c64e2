/*
 * Lists the sign-in buttons for the region and passes each press to the caller. In China the phone
 * button leads and Google is left out; elsewhere Google is shown and the phone is not. Email is
 * offered in both, and WeChat depends on `isWechatOffered` alone. While `busy` is set, the buttons
 * are all disabled.
 */
import Mail from "lucide-react-native/icons/mail";
import Smartphone from "lucide-react-native/icons/smartphone";
import { useTheme } from "@/theme/ThemeProvider";
import { AppButton } from "@/ui/controls/AppButton";
import { GoogleLogo, WechatLogo } from "./SignInLogos";
import type { SignIn } from "./useSignIn";

interface SignInMethodsProps {
  signIn: SignIn;
  isWechatOffered: boolean;
  onPhone: () => void;
  onWechat: () => void;
  onGoogle: () => void;
  onEmail: () => void;
}

/** The ways to sign in that the region offers, the preferred one first. */
export function SignInMethods({
  signIn: { t, region, pending, isCompleting, busy },
  isWechatOffered,
  onPhone,
  onWechat,
  onGoogle,
  onEmail,
}: SignInMethodsProps) {
  const { colors, isDark } = useTheme();
  const isChina = region === "cn";

  // The restrained look: a bordered surface with the normal text colour.
  const quiet = {
    containerStyle: { borderWidth: 1, borderColor: colors.border, backgroundColor: colors.surface },
    textStyle: { color: colors.textPrimary },
  };
  // The strong look, in the inverse of the theme's neutral colour.
  const social = {
    containerStyle: {
      borderWidth: 1,
      borderColor: colors.neutralInverse,
      backgroundColor: colors.neutralInverse,
    },
    textStyle: { fontSize: 16, color: colors.neutralInverseOn },
  };
  // For the buttons below the phone button: the strong look in dark mode and the quiet one in
  // light mode. WeChat takes it in any region. Email takes it in China only; elsewhere it stays
  // quiet beside the strong Google button.
  const besidePhone = isDark ? social : quiet;
  const emailLook = isChina ? besidePhone : quiet;
  // With `pending` at "google", only the Google button reads as redirecting and WeChat keeps its
  // title. During `isCompleting` both change, whichever was pressed.
  const titleOf = (method: "google" | "wechat", title: string) =>
    pending === method || isCompleting ? t("core_redirecting") : title;

  return (
    <>
      {isChina ? (
        <AppButton
          title={t("auth_phone_login_title")}
          leftIcon={<Smartphone size={20} color={busy ? colors.textSecondary : colors.textInverse} />}
          disabled={busy}
          onPress={onPhone}
        />
      ) : null}
      {isWechatOffered ? (
        <AppButton
          title={titleOf("wechat", t("core_continue_with_wechat"))}
          leftIcon={<WechatLogo color={colors.accent} />}
          disabled={busy}
          onPress={onWechat}
          {...besidePhone}
        />
      ) : null}
      {isChina ? null : (
        <AppButton
          title={titleOf("google", t("auth_continue_google"))}
          leftIcon={<GoogleLogo />}
          disabled={busy}
          onPress={onGoogle}
          {...social}
        />
      )}
      <AppButton
        title={t("core_continue_with_email")}
        leftIcon={<Mail size={20} color={emailLook.textStyle.color} />}
        disabled={busy}
        onPress={onEmail}
        {...emailLook}
      />
    </>
  );
}
