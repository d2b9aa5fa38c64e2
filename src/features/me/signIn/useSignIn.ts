import { useEffect, useRef, useState } from "react";
import { useAuthStore } from "@/data/authStore";
import { setApiClientCachedSettings } from "@/data/http";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showAlert } from "@/platform/alerts";
import { getRegion, getRegionOverride, loadRegionOverride, setRegionOverride } from "@/services/region";
import { offerRestore } from "./restoreOffer";
import { normalizeInviteCode } from "./signInApi";
import { loginErrorText, watchSignIn } from "./signInFailure";
import { startSession } from "./startSession";
import { useConsentGate } from "./useConsentGate";
import { useInviteCode } from "./useInviteCode";

/** The request that is under way. */
export type AuthPendingAction = "google" | "wechat" | "emailSend" | "emailLogin" | "phoneSend" | "phoneLogin";

export type SignIn = ReturnType<typeof useSignIn>;

/** What every way to sign in has in common: one action at a time, the consent, the invite code, the session. */
export function useSignIn() {
  const { t } = useMobileCoreI18n();
  const { region, isRegionOverridden, cycleRegionOverride } = useRegion();
  const [pending, setPending] = useState<AuthPendingAction | null>(null);
  const [isCompleting, setIsCompleting] = useState(false);
  // The redirect of a browser sign-in arrives by two ways: its token starts one session.
  const hasToken = useRef(false);
  const consent = useConsentGate();
  const invite = useInviteCode();

  /** Never fails. An account that is on its way to deletion can be kept from there on. */
  async function completeLogin(token: string, scheduledDeletionAt?: string) {
    if (hasToken.current) return;
    hasToken.current = true;
    const report = watchSignIn("login_complete");
    setIsCompleting(true);
    try {
      await startSession(token);
      offerRestore(scheduledDeletionAt);
    } catch (error) {
      hasToken.current = false;
      console.warn("[Auth]", "The session could not be started:", String(error));
      report("AUTH_POST_LOGIN_INIT_FAILED", error);
      void useAuthStore.getState().signOut();
      setApiClientCachedSettings(null);
      showAlert(t("core_auth_login_failed"), loginErrorText(error, t));
    }
    setIsCompleting(false);
  }

  return {
    t,
    region,
    isRegionOverridden,
    cycleRegionOverride,
    pending,
    setPending,
    isCompleting,
    busy: pending !== null || isCompleting,
    consent,
    invite,
    inviteCode: normalizeInviteCode(invite.text),
    completeLogin,
    isTokenTaken: () => hasToken.current,
  };
}

const readRegion = () => ({ region: getRegion(), isRegionOverridden: getRegionOverride() !== null });

function useRegion() {
  const [current, setCurrent] = useState(readRegion);

  useEffect(() => {
    let isShown = true;
    loadRegionOverride().then(() => {
      if (isShown) setCurrent(readRegion());
    });
    return () => {
      isShown = false;
    };
  }, []);

  function cycleRegionOverride() {
    const next = { none: "cn", cn: "global", global: null } as const;
    setRegionOverride(next[getRegionOverride() ?? "none"]);
    setCurrent(readRegion());
  }

  return { ...current, cycleRegionOverride };
}
