/*
 * Runs the WeChat way of signing in, from registering the app to handing a token to the shared
 * sign-in. A tap passes the consent gate and opens WeChat, whose answer comes back later through a
 * listener and not as the result of the call. Two refs link these halves: one says whether an
 * answer is expected, the other holds the failure report of the current attempt. A code in the
 * answer is exchanged for a token, and completeLogin takes over from there. The effect must have
 * registered the app before a tap can open WeChat.
 */
import { useEffect, useEffectEvent, useRef } from "react";
import { showFailure } from "@/data/showFailure";
import { showAlert } from "@/platform/alerts";
import { onAppStateChange } from "@/platform/appState";
import { deviceFacts } from "@/platform/device";
import { buildSettings, RUNS_IN_DEVELOPMENT_HOST } from "@/platform/environment";
import type { WeChatAuthResult } from "@/platform/types";
import { exchangeWechatCodeForToken } from "./signInApi";
import { loginErrorText, watchSignIn } from "./signInFailure";
import type { SignIn } from "./useSignIn";
import { getWeChatSdk } from "./wechatSdk";

const SCOPE = "snsapi_userinfo";
/** How long an answer may take after the user has come back from WeChat. */
const RETURN_MS = 1000;

const CANCELLED = -2;
const DENIED = -4;

/**
 * Both must hold: the region is "cn" and the build carries an app id. An empty id counts as none.
 */
export const isWechatOffered = (region: string) => region === "cn" && !!buildSettings.wechatAppId;

export function useWechatSignIn(signIn: SignIn) {
  const { t, region, consent, setPending, inviteCode, completeLogin } = signIn;
  const isOffered = isWechatOffered(region);
  const isRegistered = useRef(false);
  // True from just before the request goes out until its answer is taken or the launch fails.
  const isAwaiting = useRef(false);
  const reportFailure = useRef<ReturnType<typeof watchSignIn>>(() => {});

  // Clears only WeChat's own mark. If pending has become "emailSend" meanwhile, it stays, so a
  // late timer cannot unlock the screen under another request.
  const freeScreen = () => setPending((pending) => (pending === "wechat" ? null : pending));

  async function openWechat() {
    reportFailure.current = watchSignIn("wechat_login");
    setPending("wechat");
    try {
      const sdk = getWeChatSdk();
      if (!(await sdk.isWXAppInstalled())) {
        showAlert(t("core_wechat_not_installed"), t("core_install_wechat_first"));
      } else {
        // Set before the request is sent, since the answer may arrive before the promise settles,
        // and receive drops answers that nobody awaits.
        isAwaiting.current = true;
        if (!(await sdk.sendAuthRequest(SCOPE, `corvane_${Date.now()}`))) {
          isAwaiting.current = false;
          reportFailure.current("WECHAT_LOGIN_LAUNCH_FAILED", new Error("WeChat login launch failed"));
          showAlert(t("core_auth_login_failed"), t("core_wechat_cannot_launch"));
        }
      }
    } catch (error) {
      isAwaiting.current = false;
      reportFailure.current("WECHAT_LOGIN_FAILED", error);
      showAlert(t("core_auth_login_failed"), loginErrorText(error, t));
    }
    // After a successful launch the mark stays, and either receive or the return timer clears it.
    // Without WeChat installed, or after a failed launch, it goes at once.
    if (!isAwaiting.current) freeScreen();
  }

  // As an effect event it sees the invite code and texts of the latest render, though the listener
  // is subscribed only once per change of isOffered.
  const receive = useEffectEvent(async ({ errorCode, code }: WeChatAuthResult) => {
    if (!isAwaiting.current) return;
    isAwaiting.current = false;
    freeScreen();
    if (errorCode === 0 && code) return exchange(code);
    // Cancelling and denying are the user's own decisions, so they are shown but not reported.
    // Code 0 without an authorization code ends up here too, and is reported as incomplete.
    if (errorCode !== CANCELLED && errorCode !== DENIED) {
      reportFailure.current("WECHAT_AUTH_FAILED", new Error("WeChat authorization failed"));
    }
    const reason =
      errorCode === CANCELLED
        ? "core_wechat_cancelled"
        : errorCode === DENIED
          ? "core_wechat_denied"
          : "core_wechat_incomplete";
    showAlert(t("core_auth_login_failed"), t(reason));
  });

  async function exchange(code: string) {
    try {
      const { token, scheduledDeletionAt } = await exchangeWechatCodeForToken(code, inviteCode);
      void completeLogin(token, scheduledDeletionAt);
    } catch (error) {
      reportFailure.current("WECHAT_TOKEN_EXCHANGE_FAILED", error);
      showFailure(t("core_auth_login_failed"), error, t("core_wechat_exchange_failed"));
    }
  }

  useEffect(() => {
    if (!isOffered) return;
    let isShown = true;
    register().then((registered) => {
      if (isShown) isRegistered.current = registered;
    });
    const sdk = getWeChatSdk();
    const subscriptions = [sdk.addListener("onAuthResult", receive), sdk.addListener("onLog", () => {})];

    let timer: ReturnType<typeof setTimeout> | undefined;
    // Somebody may come back from WeChat without any answer. The timer then frees only the
    // buttons: isAwaiting stays true, so an answer after 1500 ms is still accepted.
    const stopFollowing = onAppStateChange((state) => {
      if (state !== "active" || !isAwaiting.current) return;
      clearTimeout(timer);
      timer = setTimeout(freeScreen, RETURN_MS);
    });
    return () => {
      isShown = false;
      clearTimeout(timer);
      stopFollowing();
      for (const subscription of subscriptions) subscription.remove();
    };
  }, [isOffered]);

  return {
    isOffered,
    handleWechatLogin() {
      if (isRegistered.current) consent.pass(openWechat);
    },
  };
}

/** Tells WeChat which app asks. */
async function register(): Promise<boolean> {
  const report = watchSignIn("wechat_login");
  const sdk = getWeChatSdk();
  try {
    const { wechatAppId, wechatUniversalLink } = buildSettings;
    const registered = await sdk.registerApp(wechatAppId ?? "", wechatUniversalLink ?? "");
    if (registered) return true;
    console.warn("[Auth]", "WeChat did not register the app");
    const isInstalled = await sdk.isWXAppInstalled().catch(() => false);
    // A refusal is reported only where WeChat is installed on a physical device outside the
    // development host; elsewhere it is just logged.
    if (isInstalled && deviceFacts().isPhysicalDevice && !RUNS_IN_DEVELOPMENT_HOST) {
      report("WECHAT_REGISTER_FAILED", new Error("WeChat registerApp returned false"));
    }
  } catch (error) {
    console.warn("[Auth]", "WeChat registration failed:", String(error));
    report("WECHAT_REGISTER_FAILED", error);
  }
  return false;
}
