import { create } from "zustand";
import { createJSONStorage, persist } from "zustand/middleware";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import {
  CELEBRATION_DEBUG_DEFAULTS,
  type CelebrationLevel,
  type CelebrationMode,
  type CelebrationStyle,
} from "./celebrations/rules";

export interface DevFlags {
  /** Lets the immersive call follow the app's theme; it is dark otherwise. */
  immersiveLightAppearance: boolean;
  celebrationMode: CelebrationMode;
  celebrationLevel: CelebrationLevel;
  celebrationStyle: CelebrationStyle;
  celebrationForceReduceMotion: boolean;
  celebrationHaptics: boolean;
}

interface DevFlagsStore extends DevFlags {
  setImmersiveLightAppearance: (value: boolean) => void;
  setCelebrationMode: (value: CelebrationMode) => void;
  setCelebrationLevel: (value: CelebrationLevel) => void;
  setCelebrationStyle: (value: CelebrationStyle) => void;
  setCelebrationForceReduceMotion: (value: boolean) => void;
  setCelebrationHaptics: (value: boolean) => void;
}

function oneOf<Value>(allowed: readonly Value[], stored: unknown, fallback: Value): Value {
  return allowed.find((value) => value === stored) ?? fallback;
}

/** Takes over what is valid in the stored flags; everything else gets its default. */
function restoreFlags(stored: unknown): DevFlags {
  const flags: Record<string, unknown> = { ...(stored as object | undefined) };
  const defaults = CELEBRATION_DEBUG_DEFAULTS;
  return {
    immersiveLightAppearance: flags.immersiveLightAppearance === true,
    celebrationMode: oneOf(["off", "fx", "ui"], flags.celebrationMode, defaults.mode),
    celebrationLevel: oneOf(["S", "M", "L"], flags.celebrationLevel, defaults.level),
    celebrationStyle: oneOf(["A", "B"], flags.celebrationStyle, defaults.style),
    celebrationForceReduceMotion: oneOf(
      [true, false],
      flags.celebrationForceReduceMotion,
      defaults.forceReduceMotion,
    ),
    celebrationHaptics: oneOf([true, false], flags.celebrationHaptics, defaults.haptics),
  };
}

// A flag that changes before the stored ones are read must not write the defaults of the others over them.
let isRestored = false;

const storage = createJSONStorage<DevFlags>(() => ({
  getItem: keyValueStore.getItem,
  setItem: async (key, value) => {
    if (isRestored) await keyValueStore.setItem(key, value).catch(() => {});
  },
  removeItem: keyValueStore.removeItem,
}));

/** Switches for trying things out. Every build keeps them, only debug builds look at them. */
export const useDevFlagsStore = create<DevFlagsStore>()(
  persist<DevFlagsStore, [], [], DevFlags>(
    (set) => ({
      ...restoreFlags(undefined),
      setImmersiveLightAppearance: (value) => set({ immersiveLightAppearance: value }),
      setCelebrationMode: (value) => set({ celebrationMode: value }),
      setCelebrationLevel: (value) => set({ celebrationLevel: value }),
      setCelebrationStyle: (value) => set({ celebrationStyle: value }),
      setCelebrationForceReduceMotion: (value) => set({ celebrationForceReduceMotion: value }),
      setCelebrationHaptics: (value) => set({ celebrationHaptics: value }),
    }),
    {
      name: "selvano.devFlags",
      storage,
      partialize: restoreFlags,
      merge: (stored, current) => ({ ...current, ...restoreFlags(stored) }),
      onRehydrateStorage: () => () => {
        isRestored = true;
      },
    },
  ),
);
