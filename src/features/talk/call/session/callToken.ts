import type { VoiceToken } from "@/features/tutors/api";
import { errorText } from "@/services/errorText";
import { tokenExpiryMs } from "@/voice/tokenExpiry";
import type { RealtimeSessionState } from "./callHandle";
import type { CallServices } from "./callServices";

/** What a token must still live to be kept for a later call, and to begin one at once. */
const KEEP_MS = 60_000;
const START_MS = 5000;
const ASSUMED_LIFETIME_MS = 1_500_000;

export interface PrewarmedSession {
  token: string;
  sessionId: string;
  /** may be another one than was asked for */
  personaKey: string;
  expiresAtMs: number;
}

/** The right to a call with one tutor, fetched ahead so that the call can begin at once. One serves one call. */
export function createCallToken(
  { clock, log, createVoiceToken }: Pick<CallServices, "clock" | "log" | "createVoiceToken">,
  personaKey: string,
  showWarmup: (warmupState: RealtimeSessionState["warmupState"]) => void,
) {
  let held: PrewarmedSession | undefined;
  let request: Promise<PrewarmedSession | null> | undefined;
  let lastError: unknown;

  const lives = (ms: number) => held !== undefined && held.expiresAtMs > clock.now() + ms;

  function hold({ token, sessionId, personaKey: given, expiresAt }: VoiceToken): PrewarmedSession {
    const expiresAtMs = tokenExpiryMs(expiresAt, clock.now(), ASSUMED_LIFETIME_MS);
    held = { token, sessionId, personaKey: given.trim() || personaKey, expiresAtMs };
    log("rt_prewarm_ok", { sessionId, expiresInMs: expiresAtMs - clock.now(), hasWs: false });
    return held;
  }

  async function fetch(): Promise<PrewarmedSession | null> {
    showWarmup("warming");
    lastError = undefined;
    try {
      const wish = { mode: "realtime", backend: "agent", personaKey, platform: "mobile" } as const;
      const session = hold(await createVoiceToken(wish));
      showWarmup("warm");
      return session;
    } catch (error) {
      held = undefined;
      lastError = error;
      log("rt_prewarm_fail", { message: errorText(error) });
      showWarmup("idle");
      return null;
    } finally {
      request = undefined;
    }
  }

  /** Never rejects; null when there is no token to be had. */
  async function prewarmSession(): Promise<PrewarmedSession | null> {
    if (held && lives(KEEP_MS)) {
      showWarmup("warm");
      return held;
    }
    request ??= fetch();
    return request;
  }

  return {
    prewarmSession,
    /** A request that was under way and failed is made once more. */
    find: async () => (held && lives(START_MS) ? held : ((await request) ?? prewarmSession())),
    spend() {
      held = undefined;
      showWarmup("idle");
    },
    /** why there was no token */
    lastError: () => lastError,
  };
}
