import { createStoredRecord } from "@/data/storedRecord";
import { readTokenAccount } from "@/data/tokenAccount";
import type { Clock } from "@/platform/clock";
import type { KeyValueStore } from "@/platform/storage/keyValueStore";
import type { HapticTone } from "@/theme/haptics";
import type { BoardRect } from "./boardBurst";
import {
  applyLevel,
  type CelebrationBudget,
  type CelebrationPalette,
  type CelebrationStyle,
  type CelebrationTier,
  type CelebrationWeight,
  decideCelebrationWeight,
  EMPTY_CELEBRATION_BUDGET,
} from "./rules";
import type { CelebrationSettings } from "./settings";

export interface CelebrationBurst {
  /** before the level of the settings scales it */
  tier: CelebrationTier;
  /** "top" is a burst around its origin, within its band */
  region?: "top" | "full";
  /** in the window, as everything here */
  origin?: { x: number; y: number };
  band?: { top: number; bottom: number };
  palette?: CelebrationPalette;
  mult?: number;
  style?: CelebrationStyle;
  /** the golden mascot leaps too */
  goldOrvo?: { onTap?: () => void };
}

export interface EmittedBurst extends CelebrationBurst {
  id: number;
  leveledTier: CelebrationTier;
  leveledMult: number;
  style: CelebrationStyle;
}

type BurstListener = (burst: EmittedBurst) => void;
type MeasureBoard = () => Promise<BoardRect | null>;

interface Surroundings {
  settings: () => CelebrationSettings;
  haptic: (tone: HapticTone) => void;
  clock: Clock;
  store: KeyValueStore;
  /** of the session, which tells whose celebrations these are */
  token: () => string | null;
  decodeBase64: (text: string) => string;
  isDebug: boolean;
}

const SECOND_BEAT_MS = 260;

const isBudgetState = (value: unknown): value is CelebrationBudget => {
  const { lastBigAt, heavyDay }: Partial<CelebrationBudget> = Object(value);
  return (
    (lastBigAt === null || typeof lastBigAt === "number") &&
    (heavyDay === null || typeof heavyDay === "string")
  );
};

/** What everybody who celebrates asks: whether, how big, and who draws it. */
export function createCelebrationService(surroundings: Surroundings) {
  const { settings: currentSettings, haptic, clock, store, token, decodeBase64, isDebug } = surroundings;

  /** When a claim ends, by its key; 0 is never. */
  const seen = createStoredRecord(
    store,
    "selvano.celebration.seen.v1",
    (end): end is number => typeof end === "number" && isStanding(end),
  );
  const isStanding = (end: number | undefined) => end === 0 || (end ?? 0) > clock.now();
  const budgets = createStoredRecord(store, "selvano.celebration.budget.v1", isBudgetState);
  void budgets.load();
  const claimedInThisRun = new Set<string>();

  let scope = { token: null as string | null, account: "anon" };
  function accountScope() {
    const current = token();
    if (current !== scope.token) {
      scope = { token: current, account: readTokenAccount(current ?? "", decodeBase64) ?? "anon" };
    }
    return scope.account;
  }
  const scoped = (key: string) => `${accountScope()}:${key}`;

  const listeners = new Set<BurstListener>();
  let lastBurstId = 0;
  let measureBoard: MeasureBoard | undefined;

  return {
    celebrationHaptic(
      tier: CelebrationTier,
      settings = currentSettings(),
      { inCall = false }: { inCall?: boolean } = {},
    ) {
      if (!settings.haptics || settings.mode === "off" || (inCall && !isDebug)) return;
      const { tier: leveled } = applyLevel(tier, settings.level);
      haptic(leveled === "T1" ? "threshold" : "success");
      if (leveled === "T3") clock.after(SECOND_BEAT_MS, () => haptic("success"));
    },

    /** Whether this call is the first within the key's lifetime; without one it is the first ever. */
    async claimOnce(key: string, ttlMs?: number): Promise<boolean> {
      const name = scoped(key);
      await seen.load();
      if (isStanding(seen.get(name))) return false;
      seen.set(name, Number.isFinite(ttlMs) ? clock.now() + Number(ttlMs) : 0);
      return true;
    },

    /** The same for as long as the app runs. */
    claimSessionOnce(key: string): boolean {
      const name = scoped(key);
      if (claimedInThisRun.has(name)) return false;
      claimedInThisRun.add(name);
      return true;
    },

    async hasClaimed(key: string): Promise<boolean> {
      const name = scoped(key);
      await seen.load();
      return isStanding(seen.get(name));
    },

    /** How big it may be. A preview asks nobody and costs nothing. */
    claimCelebrationWeight(
      requested: CelebrationWeight,
      {
        preview = false,
        settings = currentSettings(),
      }: { preview?: boolean; settings?: CelebrationSettings } = {},
    ): CelebrationWeight {
      if (preview) return requested;
      if (settings.reduceMotion) return "micro";
      const account = accountScope();
      const budget = budgets.get(account) ?? EMPTY_CELEBRATION_BUDGET;
      const { weight, state } = decideCelebrationWeight(requested, budget, clock.now());
      if (state !== budget) budgets.set(account, state);
      return weight;
    },

    /** Whether the burst was sent. */
    emitCelebration(burst: CelebrationBurst, settings = currentSettings()): boolean {
      if (settings.mode === "off" || settings.reduceMotion) return false;
      const { tier, mult } = applyLevel(burst.tier, settings.level);
      lastBurstId += 1;
      const emitted: EmittedBurst = {
        ...burst,
        id: lastBurstId,
        leveledTier: tier,
        leveledMult: mult * (burst.mult ?? 1),
        style: burst.style ?? settings.style,
      };
      for (const listener of [...listeners]) listener(emitted);
      return true;
    },

    subscribeCelebrationBursts(listener: BurstListener): () => void {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },

    /** The lesson board of a call says where it is, so that bursts start on it. */
    registerCelebrationBoard(measure: MeasureBoard): () => void {
      measureBoard = measure;
      return () => {
        if (measureBoard === measure) measureBoard = undefined;
      };
    },

    async measureCelebrationBoard(): Promise<BoardRect | null> {
      try {
        return (await measureBoard?.()) ?? null;
      } catch {
        return null;
      }
    },

    /** For developers: everything can be celebrated again. */
    async clearCelebrationRecords(): Promise<void> {
      claimedInThisRun.clear();
      await Promise.all([seen.clear(), budgets.clear()]);
    },

    /** The end of a call's haptics; nothing is held that would have to be let go. */
    releaseInCallHaptics() {},
  };
}
