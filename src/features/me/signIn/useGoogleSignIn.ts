import { useEffect, useEffectEvent } from "react";
import { showAlert } from "@/platform/alerts";
import { initialUrl, onUrl, openAuthSession } from "@/platform/outside/links";
import {
  browserSignIn,
  extractDeletion,
  extractToken,
  hasWechatError,
  SIGN_IN_REDIRECT,
} from "./browserSignIn";
import { getGoogleLoginUrl } from "./signInApi";
import { loginErrorText, watchSignIn } from "./signInFailure";
import type { SignIn } from "./useSignIn";

/** Signs in on a page of the system's browser, which comes back to the app with the token. */
export function useGoogleSignIn({ t, consent, setPending, inviteCode, completeLogin }: SignIn) {
  async function findPage() {
    const page = await getGoogleLoginUrl(SIGN_IN_REDIRECT, inviteCode);
    await browserSignIn.begin();
    return page;
  }

  async function signIn() {
    const report = watchSignIn("google_login");
    setPending("google");
    try {
      const result = await openAuthSession(findPage(), SIGN_IN_REDIRECT);
      if (result.type === "success") {
        const token = extractToken(result.url);
        if (token) void completeLogin(token, extractDeletion(result.url));
        else report("GOOGLE_CALLBACK_TOKEN_MISSING", new Error("Google callback token missing"));
      }
    } catch (error) {
      report("GOOGLE_LOGIN_FAILED", error);
      showAlert(t("core_auth_login_failed"), loginErrorText(error, t));
    }
    void browserSignIn.end();
    setPending(null);
  }

  return { handleGoogleLogin: () => consent.pass(signIn) };
}

/** The way back from the browser when the system had closed the app meanwhile, or passes the redirect as a link. */
export function useSignInLinks({ t, completeLogin, isTokenTaken }: SignIn) {
  const receive = useEffectEvent(async (link: string | null) => {
    if (!link) return;
    if (hasWechatError(link)) return showAlert(t("core_auth_login_failed"), t("core_wechat_incomplete"));
    const token = extractToken(link);
    if (!token || isTokenTaken()) return;
    const isExpected = await browserSignIn.isUnderWay();
    void browserSignIn.end();
    const complete = () => void completeLogin(token, extractDeletion(link));
    if (isExpected) return complete();
    if (isTokenTaken()) return;
    // Anybody can make such a link, and would have the user learn in an account that is not theirs.
    showAlert(t("auth_link_title"), t("auth_link_body"), [
      { text: t("core_cancel"), style: "cancel" },
      { text: t("core_email_login"), onPress: complete },
    ]);
  });

  useEffect(() => {
    initialUrl().then(receive);
    return onUrl(receive);
  }, []);
}
