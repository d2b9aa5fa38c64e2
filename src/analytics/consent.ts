import { create } from "zustand";
import { createJSONStorage, persist } from "zustand/middleware";
import { keyValueStore } from "@/platform/storage/keyValueStore";

type AnalyticsConsent = {
  /** The user agreed to the terms and the privacy policy when signing in. */
  consented: boolean;
  /** The stored answer has been read; until then `consented` says nothing. */
  hydrated: boolean;
  setConsented: (consented: boolean) => void;
  setHydrated: () => void;
};

export const useAnalyticsConsentStore = create<AnalyticsConsent>()(
  persist(
    (set) => ({
      consented: false,
      hydrated: false,
      setConsented: (consented) => set({ consented }),
      setHydrated: () => set({ hydrated: true }),
    }),
    {
      name: "selvano-analytics-consent",
      storage: createJSONStorage(() => keyValueStore),
      partialize: ({ consented }) => ({ consented }),
      onRehydrateStorage: () => (restored) => restored?.setHydrated(),
    },
  ),
);
