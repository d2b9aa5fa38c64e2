import type { AnalyticsEnvironment } from "./events";
import type { SanitizedEvent } from "./sanitize";

const MAX_QUEUED_EVENTS = 20;

export type AnalyticsGateInput = {
  consented: boolean;
  authHydrated: boolean;
  isLoggedIn: boolean;
  allowAnonymous?: boolean;
  userId: string | null;
  registeredAt?: string | number;
  /** Drop the current identity first, whoever comes next. */
  resetIdentity?: boolean;
};

export type AnalyticsSessionClient = {
  /** Resolves false when the client cannot send. */
  initialize: () => Promise<boolean>;
  /** Makes an account the current identity; null stands for nobody in particular. */
  activate: (distinctId: string | null, registeredAt?: string | number) => void;
  /** What was accepted before still leaves, unless its consent was withdrawn. */
  reset: (isWithdrawn: boolean) => void;
  capture: (event: SanitizedEvent) => void;
};

/** Whether anything may be collected. While it is false nothing is started, kept or sent. */
export const shouldInitialize = (input: AnalyticsGateInput): boolean =>
  input.consented && input.authHydrated && (input.isLoggedIn || input.allowAnonymous === true);

export function analyticsDistinctId(accountId: unknown, environment: AnalyticsEnvironment): string | null {
  return typeof accountId === "string" && /^[A-Za-z0-9][A-Za-z0-9_-]{0,127}$/.test(accountId)
    ? `selvano:${environment}:${accountId}`
    : null;
}

export const isAnalyticsAccountId = (value: unknown): boolean =>
  typeof value === "string" && /^selvano:(test|production):[A-Za-z0-9_-]+$/.test(value);

/**
 * Stands before the analytics client: lets events through only under an active identity, and holds the few
 * that come while the client starts or the account is still being looked up.
 */
export function createAnalyticsSession(environment: AnalyticsEnvironment, client: AnalyticsSessionClient) {
  let gate: AnalyticsGateInput = {
    consented: false,
    authHydrated: false,
    isLoggedIn: false,
    userId: null,
  };
  let ready = false;
  let initializing = false;
  let queue: SanitizedEvent[] = [];
  /** Undefined: nobody. Null: an anonymous user. */
  let activeIdentity: string | null | undefined;

  function activate() {
    if (!ready || !shouldInitialize(gate)) return;
    const target = gate.isLoggedIn ? analyticsDistinctId(gate.userId, environment) : null;
    if (gate.isLoggedIn && !target) return;
    try {
      if (target !== activeIdentity) {
        client.activate(target, gate.registeredAt);
        activeIdentity = target;
      }
      const waiting = queue;
      queue = [];
      for (const event of waiting) client.capture(event);
    } catch {
      queue = [];
    }
  }

  function reset(isWithdrawn: boolean) {
    queue = [];
    activeIdentity = undefined;
    try {
      client.reset(isWithdrawn);
    } catch {
      // The identity is gone on our side, which is what closes the road.
    }
  }

  async function initialize() {
    initializing = true;
    try {
      await Promise.resolve();
      ready = shouldInitialize(gate) && (await client.initialize());
    } catch {
      ready = false;
    }
    initializing = false;
    if (ready) activate();
    else queue = [];
  }

  return {
    sync(input: AnalyticsGateInput): void {
      const previous = gate;
      gate = input;
      const nextIdentity = input.isLoggedIn ? analyticsDistinctId(input.userId, environment) : null;
      const isOtherAccount = typeof activeIdentity === "string" && activeIdentity !== nextIdentity;
      const signedOut = previous.isLoggedIn && !input.isLoggedIn;
      // Being signed in counts as consent, and its end withdraws nothing.
      const isWithdrawn = previous.consented && !input.consented && !signedOut;
      if (input.resetIdentity || isOtherAccount || signedOut || isWithdrawn) reset(isWithdrawn);

      if (!shouldInitialize(input)) return;
      if (ready) activate();
      else if (!initializing) void initialize();
    },

    capture(event: SanitizedEvent): void {
      if (!shouldInitialize(gate)) return;
      if (ready && activeIdentity !== undefined) {
        try {
          client.capture(event);
        } catch {
          // Counting use must never disturb it.
        }
        return;
      }
      const waitsForAccount = gate.isLoggedIn && !gate.userId;
      if ((initializing || waitsForAccount) && queue.length < MAX_QUEUED_EVENTS) queue.push(event);
    },
  };
}
