/*
 * Works out the settings in force for celebrations from the developer flags, the reduced motion
 * setting and the server's feature flags. resolveSettings holds the decision and reads no store
 * itself; getCelebrationSettings feeds it a reading of the moment for code outside React, and the
 * hook feeds it subscribed values. Both must pass the same inputs, or screens and service would
 * disagree.
 */
import { useShallow } from "zustand/react/shallow";
import { FEATURE_FLAGS_KEY, type FeatureFlag } from "@/data/featureFlags";
import { queryClient } from "@/data/queryClient";
import { useQueryData } from "@/data/useQueryData";
import { type DevFlags, useDevFlagsStore } from "@/features/progress/devFlags";
import { IS_DEBUG_ENABLED } from "@/platform/environment";
import { reducesMotion, useReduceMotion } from "@/theme/reduceMotion";
import {
  CELEBRATION_PRODUCTION_DEFAULTS,
  type CelebrationLevel,
  type CelebrationMode,
  type CelebrationStyle,
  isCelebrationRemotelyDisabled,
} from "./rules";

export interface CelebrationSettings {
  mode: CelebrationMode;
  level: CelebrationLevel;
  style: CelebrationStyle;
  reduceMotion: boolean;
  haptics: boolean;
}

type CelebrationFlags = Omit<DevFlags, "immersiveLightAppearance">;

/** A developer's build follows its flags, every other one the server, which can switch celebrations off. */
export function resolveSettings(
  flags: CelebrationFlags,
  reduceMotion: boolean,
  isRemotelyDisabled: boolean,
  isDebug = IS_DEBUG_ENABLED,
): CelebrationSettings {
  // Returns before the server's switch is looked at, so it has no effect on a debug build.
  if (isDebug) {
    return {
      mode: flags.celebrationMode,
      level: flags.celebrationLevel,
      style: flags.celebrationStyle,
      reduceMotion: reduceMotion || flags.celebrationForceReduceMotion,
      haptics: flags.celebrationHaptics,
    };
  }
  const { mode, level, style, haptics } = CELEBRATION_PRODUCTION_DEFAULTS;
  // Being switched off changes the mode alone; the other values stay as they are, so callers have
  // to check `mode`.
  return { mode: isRemotelyDisabled ? "off" : mode, level, style, reduceMotion, haptics };
}

export const getCelebrationSettings = (): CelebrationSettings =>
  resolveSettings(
    useDevFlagsStore.getState(),
    reducesMotion(),
    isCelebrationRemotelyDisabled(queryClient.getQueryData(FEATURE_FLAGS_KEY)),
  );

/** The same for screens, which change with it. */
export function useCelebrationSettings(): CelebrationSettings {
  // The selector makes a new object on every run. The shallow comparison keeps the old one while
  // its fields are equal, so other changes in the store do not render the screen again.
  const flags = useDevFlagsStore(
    useShallow((state) => ({
      celebrationMode: state.celebrationMode,
      celebrationLevel: state.celebrationLevel,
      celebrationStyle: state.celebrationStyle,
      celebrationForceReduceMotion: state.celebrationForceReduceMotion,
      celebrationHaptics: state.celebrationHaptics,
    })),
  );
  const featureFlags = useQueryData<FeatureFlag[]>(FEATURE_FLAGS_KEY);
  return resolveSettings(flags, useReduceMotion(), isCelebrationRemotelyDisabled(featureFlags));
}
