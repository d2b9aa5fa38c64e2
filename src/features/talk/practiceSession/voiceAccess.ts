/*
 * Holds the request headers and one voice token, and decides when either may still be used. Both
 * belong to a scope made of the session token, the learning space and the tutor. The headers can
 * be what names the learning space, so refreshing them may move the scope; followScope then drops
 * the old token and tells the owner. Work that ends under another scope than it began with is
 * refused with a stale error.
 */
import { StaleAsyncOperationError } from "@/services/asyncGeneration";
import { ScopedSingleFlight } from "@/services/scopedSingleFlight";
import { tokenExpiryMs } from "@/voice/tokenExpiry";
import { buildVoiceTokenScope } from "@/voice/tokenScope";
import type { PracticeOptions, PracticeServices } from "./practiceServices";

/** A token is no longer used this long before its end. */
const EXPIRY_MARGIN_MS = 5000;
const UNTOLD_LIFE_MS = 600_000;

interface HeldToken {
  token: string;
  personaKey: string;
  scope: string;
  expiresAt: number;
}

export type VoiceAccess = ReturnType<typeof createVoiceAccess>;

/** What lets the learner talk: the headers of each request, and the token for the recogniser. */
export function createVoiceAccess(
  {
    clock,
    buildVoiceHeaders,
    createVoiceToken,
  }: Pick<PracticeServices, "clock" | "buildVoiceHeaders" | "createVoiceToken">,
  options: () => PracticeOptions,
  /** The learner, the learning space or the tutor is another one now. */
  onScopeChanged: () => void,
) {
  const headerFlight = new ScopedSingleFlight<Record<string, string>>();
  const tokenFlight = new ScopedSingleFlight<HeldToken>();
  let headers: Record<string, string> = {};
  let held: HeldToken | undefined;
  let known: string | undefined;

  const learningSpaceId = () =>
    options().learningSpaceId || Number(headers["X-Corvane-Learning-Space-Id"]) || 0;
  const scopeNow = () =>
    buildVoiceTokenScope(options().sessionToken ?? "", learningSpaceId(), options().personaKey);
  // The margin is strict: for a token ending at 100,000 on the clock, 94,999 still counts as held
  // and 95,000 does not.
  const isHeld = (personaKey: string, scope = scopeNow()) =>
    held?.personaKey === personaKey &&
    held.scope === scope &&
    held.expiresAt - clock.now() > EXPIRY_MARGIN_MS;

  function followScope() {
    const scope = scopeNow();
    if (scope === known) return;
    known = scope;
    tokenFlight.setScope(scope ?? "not-ready");
    // getVoiceToken may have fetched a token for this scope before followScope took note of it.
    // That token stays, and nobody is told of a change.
    if (scope === held?.scope) return;
    held = undefined;
    onScopeChanged();
  }

  async function refreshVoiceHeaders() {
    const owner = options().sessionToken ?? "";
    const built = await headerFlight.run(owner, async () => {
      const fresh = await buildVoiceHeaders();
      // Headers made for another sign-in must not be stored under this one. Without a session
      // token there is nothing to compare, so they pass.
      if (owner && fresh.Authorization !== `Bearer ${owner}`)
        throw new Error("voice authorization unavailable");
      return fresh;
    });
    if (owner !== (options().sessionToken ?? "")) throw new StaleAsyncOperationError();
    headers = built;
    followScope();
  }

  return {
    headers: () => headers,
    learningSpaceId,
    followScope,
    refreshVoiceHeaders,
    isTokenHeld: () => isHeld(options().personaKey.trim()),
    /** None while it is not known who learns what with whom. */
    async getVoiceToken(): Promise<string | undefined> {
      const personaKey = options().personaKey.trim();
      if (!options().sessionToken || !personaKey) return undefined;
      // The options name no learning space yet, but fresh headers may. If they do not, the scope
      // decides below.
      if (learningSpaceId() === 0) await refreshVoiceHeaders();
      const scope = scopeNow();
      if (!scope) return undefined;
      if (held && isHeld(personaKey, scope)) return held.token;
      const fresh = await tokenFlight.run(scope, async () => {
        const requestedAt = clock.now();
        const request = { mode: "practice", backend: "agent", personaKey, platform: "mobile" } as const;
        const { token, expiresAt } = await createVoiceToken(request);
        return { token, personaKey, scope, expiresAt: tokenExpiryMs(expiresAt, requestedAt, UNTOLD_LIFE_MS) };
      });
      // The learner or tutor changed during the request, so the token is thrown away and not
      // stored for the wrong scope.
      if (scope !== scopeNow()) throw new StaleAsyncOperationError();
      held = fresh;
      return fresh.token;
    },
  };
}
