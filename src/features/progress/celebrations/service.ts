/*
 * Builds the app's single celebration service from its real surroundings: settings, haptics,
 * clock, storage and session. Its functions are exported one by one, so all callers share the same
 * instance.
 */
import { useAuthStore } from "@/data/authStore";
import { systemClock } from "@/platform/clock";
import { IS_DEBUG_ENABLED } from "@/platform/environment";
import { decodeBase64 } from "@/platform/storage/base64";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { haptic } from "@/theme/haptics";
import { createCelebrationService } from "./createCelebrationService";
import { getCelebrationSettings } from "./settings";

/** The one that the whole app celebrates with. */
export const {
  celebrationHaptic,
  claimOnce,
  claimSessionOnce,
  hasClaimed,
  claimCelebrationWeight,
  emitCelebration,
  subscribeCelebrationBursts,
  registerCelebrationBoard,
  measureCelebrationBoard,
  clearCelebrationRecords,
  releaseInCallHaptics,
} = createCelebrationService({
  settings: getCelebrationSettings,
  haptic,
  clock: systemClock,
  store: keyValueStore,
  // Read at each call, so a change of session is seen without building the service again.
  token: () => useAuthStore.getState().token,
  // Each decoded byte becomes one character code.
  decodeBase64: (text) => String.fromCharCode(...decodeBase64(text)),
  isDebug: IS_DEBUG_ENABLED,
});
