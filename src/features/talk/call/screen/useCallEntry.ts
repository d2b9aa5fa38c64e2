/*
 * Starts the call for a screen that has just opened. Without an invitation an immersive start
 * calls at once; with one that is to be accepted, the invitation is opened, accepted and then
 * turned into the call's start options. After each of those waits the code asks whether the screen
 * still wants the result, so a learner who has left is not called. A failure ends up as
 * inviteError, and retryInvite runs the same path again.
 */
import { useEffect, useRef, useState } from "react";
import { failureMessage } from "@/data/failureMessage";
import { acceptVoiceInvite, openVoiceInvite } from "@/features/talk/call/invites";
import type { RealtimeSessionHandle } from "@/features/talk/call/session/callHandle";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { RootRoutes } from "@/routes";
import {
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";

type CallParams = NonNullable<RootRoutes["VoiceRealtime"]>;

/** Calls when the screen opens: at once, or when the tutor's invitation is accepted. */
export function useCallEntry(
  { startCall, dismissError }: Pick<RealtimeSessionHandle, "startCall" | "dismissError">,
  { startImmersive, inviteId, autoAccept, autoStart = true, entrySource }: CallParams,
  isOver: () => boolean,
) {
  const { t } = useMobileCoreI18n();
  const accepts = Boolean(inviteId && autoAccept);
  const [isAccepting, setIsAccepting] = useState(accepts);
  const [inviteError, setInviteError] = useState("");
  const [attempt, setAttempt] = useState(0);
  const hasCalled = useRef(false);

  useEffect(() => {
    // An invitation leaves the calling to the effect below; the ref keeps this one from calling
    // twice if it is run again.
    if (!startImmersive || inviteId || hasCalled.current) return;
    hasCalled.current = true;
    void startCall();
  }, []);

  useEffect(() => {
    if (!inviteId || !autoAccept) return;
    const context = captureAutomaticErrorContext();
    let isCurrent = true;
    // False once a retry or unmount has replaced this run, or once the learner has hung up or
    // left.
    const isAwaited = () => isCurrent && !isOver();

    async function accept(invite: string) {
      // Failing to open the invitation is no obstacle: acceptance is tried all the same.
      await openVoiceInvite(invite).catch(() => {});
      if (!isAwaited()) return;
      const accepted = await acceptVoiceInvite(invite);
      if (!isAwaited()) return;
      setIsAccepting(false);
      const { agentStartsFirstTurn, learningSpaceId, ...bootstrap } = accepted.bootstrap;
      // The route's own source wins, then the one that came with the invitation.
      const source = entrySource || bootstrap.entrySource || "push_invite";
      const wishes = { agentStartsFirstTurn, learningSpaceId, entrySource: source };
      if (autoStart) await startCall({ ...wishes, inviteId: accepted.inviteId });
    }

    accept(inviteId).catch((error) => {
      if (!isAwaited()) return;
      setIsAccepting(false);
      setInviteError(failureMessage(error, t("core_please_try_again_later")));
      reportAutomaticError({
        ...context,
        category: "voice",
        errorCode: "VOICE_INVITE_ACCEPT_FAILED",
        operation: "realtime_invite_accept",
        screen: "Voice",
        error,
        finalFailure: true,
      });
    });
    return () => {
      isCurrent = false;
    };
  }, [attempt]);

  return {
    isAccepting,
    inviteError,
    /** Accepts the invitation anew, and then calls. */
    retryInvite() {
      setInviteError("");
      dismissError();
      setIsAccepting(true);
      // The new count reruns the effect above, after its cleanup has marked the earlier run as no
      // longer current.
      setAttempt((count) => count + 1);
    },
  };
}
