import type { UserSettings } from "@/services/userSettings";

const RETRY_DELAYS_MS = [0, 800, 2000, 5000, 10_000];
export const BOOTSTRAP_RETRY_MAX_DELAY_MS = 15_000;
export const BOOTSTRAP_SILENT_ATTEMPTS = 3;
/** A request may hang for longer than anybody looks at a logo. */
const SILENT_MS = 10_000;

export function bootstrapRetryDelayMs(failures: number): number {
  return RETRY_DELAYS_MS[Math.max(0, failures)] ?? BOOTSTRAP_RETRY_MAX_DELAY_MS;
}

export const shouldShowNetworkWaiting = (failures: number): boolean => failures >= BOOTSTRAP_SILENT_ATTEMPTS;

/** Whether the learner still has to go through the onboarding; null while nobody has said. */
export function resolveNeedsLearningSpaceOnboarding(
  settings: Partial<UserSettings> | null | undefined,
): boolean | null {
  const completed = settings?.learningSpaceOnboardingCompleted;
  return typeof completed === "boolean" ? !completed : null;
}

export interface OnboardingState {
  /** null: undecided */
  needsOnboarding: boolean | null;
  error: string | null;
  waitingForNetwork: boolean;
}

export const undecided: OnboardingState = { needsOnboarding: null, error: null, waitingForNetwork: false };

export interface OnboardingServices {
  /** false once the run was cancelled or another session began */
  isCurrent(): boolean;
  snapshot(): Partial<UserSettings> | null | undefined;
  loadCached(): Promise<Partial<UserSettings> | null | undefined>;
  fetchSettings(): Promise<Partial<UserSettings> | null | undefined>;
  isTransient(error: unknown): boolean;
  wait(ms: number): Promise<void>;
  untilForeground(): Promise<void>;
  update(change: Partial<OnboardingState>): void;
  /** What a person is told about a failure. */
  describe(failure: unknown): string;
}

/**
 * Finds out where a signed-in learner belongs. What the device remembers opens the app at once and outlives any
 * failure of the request; without it, network failures are repeated for as long as the run lives.
 */
export async function resolveLearningSpaceOnboardingState(services: OnboardingServices): Promise<void> {
  const { isCurrent, update } = services;
  let remembered = false;
  const remember = (settings: Partial<UserSettings> | null | undefined) => {
    const needsOnboarding = resolveNeedsLearningSpaceOnboarding(settings);
    if (needsOnboarding === null) return;
    remembered = true;
    update({ needsOnboarding, error: null });
  };

  remember(services.snapshot());
  const cached = await services.loadCached();
  if (!isCurrent()) return;
  remember(cached);

  let isAnswered = false;
  void services.wait(SILENT_MS).then(() => {
    if (isCurrent() && !isAnswered) update({ waitingForNetwork: true });
  });
  try {
    const settings = await fetchUntilAnswered(services).finally(() => {
      isAnswered = true;
    });
    if (!isCurrent()) return;
    if (!settings) throw new Error("empty settings answer");
    update({
      needsOnboarding: resolveNeedsLearningSpaceOnboarding(settings) === true,
      error: null,
      waitingForNetwork: false,
    });
  } catch (failure) {
    if (!isCurrent()) return;
    if (remembered) return update({ error: null, waitingForNetwork: false });
    update({ needsOnboarding: null, error: services.describe(failure), waitingForNetwork: false });
  }
}

async function fetchUntilAnswered(services: OnboardingServices) {
  const { isCurrent } = services;
  for (let failures = 0; ; ) {
    const delay = bootstrapRetryDelayMs(failures);
    if (delay > 0) await services.wait(delay);
    if (!isCurrent()) return null;
    await services.untilForeground();
    if (!isCurrent()) return null;
    try {
      const settings = await services.fetchSettings();
      if (shouldShowNetworkWaiting(failures)) {
        console.log("[Bootstrap]", "network recovered after", failures, "failed attempts");
      }
      return settings;
    } catch (failure) {
      if (!isCurrent()) return null;
      if (!services.isTransient(failure)) throw failure;
      failures += 1;
      if (!shouldShowNetworkWaiting(failures)) continue;
      if (failures === BOOTSTRAP_SILENT_ATTEMPTS) {
        const code = (failure as { code?: string }).code ?? "unknown";
        console.warn("[Bootstrap]", "waiting for network", "attempts=", failures, "code=", code);
      }
      services.update({ waitingForNetwork: true });
    }
  }
}
