import { create } from "zustand";
import { createJSONStorage, persist } from "zustand/middleware";
import { getResolvedLearningSpaceId, resolveLearningSpaceIdFromSettings } from "@/data/learningSpaceId";
import { onSignOutCleanUp } from "@/data/signOut";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { reportAutomaticError } from "@/services/diagnostics/automaticErrorReporting";
import { loadCachedUserSettings } from "@/services/userSettings";
import {
  buildMobileLexiconFlags,
  type LexiconOwnerType,
  MY_WORDBOOK_CODE,
  MY_WORDBOOK_COLOR,
} from "./lexiconKind";

export interface ActiveLexicon {
  lexiconId: number | null;
  lexiconCode: string;
  lexiconName: string;
  color: string;
  lexiconOwnerType: LexiconOwnerType;
  usesLexiconWordList: boolean;
  isPlatformLexicon: boolean;
  /** The learning space that the choice belongs to. */
  learningSpaceId: number | null;
}

interface ActiveLexiconStore extends ActiveLexicon {
  /** The choice of the last run has been read and fits the learning space. */
  lexiconHydrated: boolean;
  /** Without a code: the learner's own wordbook. */
  setActiveLexicon(lexicon: Partial<ActiveLexicon>): void;
  clearActiveLexicon(): void;
  setLexiconHydrated(lexiconHydrated: boolean): void;
}

/** Somebody has chosen in this run: what the last one left no longer counts. */
let isChosen = false;

/** The wordbook that the learner works in. */
export const useActiveLexiconStore = create<ActiveLexiconStore>()(
  persist<ActiveLexiconStore, [], [], ActiveLexicon>(
    (set, get) => ({
      ...describe({}, null),
      lexiconHydrated: false,
      setActiveLexicon(lexicon) {
        isChosen = true;
        const currentSpace = get().learningSpaceId ?? (getResolvedLearningSpaceId() || null);
        set(
          describe(lexicon, lexicon.learningSpaceId === undefined ? currentSpace : lexicon.learningSpaceId),
        );
      },
      clearActiveLexicon() {
        isChosen = true;
        set(describe({}, null));
      },
      setLexiconHydrated: (lexiconHydrated) => set({ lexiconHydrated }),
    }),
    {
      name: "corvane-active-lexicon",
      version: 3,
      storage: createJSONStorage(() => ({
        ...keyValueStore,
        // The choice counts for this run even when it cannot be kept.
        setItem: (key, value) => keyValueStore.setItem(key, value).catch(() => {}),
      })),
      partialize: ({
        lexiconHydrated,
        setActiveLexicon,
        clearActiveLexicon,
        setLexiconHydrated,
        ...lexicon
      }) => lexicon,
      migrate: migrateActiveLexicon,
      merge: (stored, current) => (isChosen ? current : { ...current, ...(stored as ActiveLexicon) }),
      onRehydrateStorage: () => (_state, error) => void finishRestoring(error),
    },
  ),
);

// The next account has wordbooks of its own.
onSignOutCleanUp(() => useActiveLexiconStore.getState().clearActiveLexicon());

async function finishRestoring(error: unknown) {
  const { learningSpaceId, setActiveLexicon, setLexiconHydrated } = useActiveLexiconStore.getState();
  if (error) reportLostChoice(error);
  else if (!isChosen) {
    const settings = await loadCachedUserSettings().catch(() => null);
    const currentSpace = resolveLearningSpaceIdFromSettings(settings);
    if (currentSpace > 0 && currentSpace !== learningSpaceId && !isChosen) {
      setActiveLexicon({ learningSpaceId: currentSpace });
    }
  }
  setLexiconHydrated(true);
}

function reportLostChoice(error: unknown) {
  reportAutomaticError({
    category: "storage",
    errorCode: "LOCAL_STORE_REHYDRATE_FAILED",
    operation: "active_lexicon_rehydrate",
    screen: "App",
    error,
    finalFailure: true,
    context: { component: "active_lexicon" },
  }).catch(() => {});
}

/** Reads what an earlier version of the app has stored. */
function migrateActiveLexicon(stored: unknown): ActiveLexicon {
  const old: Record<string, unknown> = Object(stored);
  const text = (value: unknown) => (typeof value === "string" ? value : undefined);
  const number = (value: unknown) => (typeof value === "number" ? value : null);
  const listFlag = [old.usesLexiconWordList, old.isSystemLexicon].find((flag) => typeof flag === "boolean");
  return describe(
    {
      lexiconId: number(old.lexiconId),
      lexiconCode: text(old.lexiconCode),
      lexiconName: text(old.lexiconName),
      color: text(old.color),
      lexiconOwnerType: text(old.lexiconOwnerType) as LexiconOwnerType | undefined,
      usesLexiconWordList: listFlag as boolean | undefined,
    },
    number(old.learningSpaceId),
  );
}

function describe(lexicon: Partial<ActiveLexicon>, learningSpaceId: number | null): ActiveLexicon {
  const lexiconCode = lexicon.lexiconCode?.trim() || MY_WORDBOOK_CODE;
  const flags = buildMobileLexiconFlags({ code: lexiconCode, ownerType: lexicon.lexiconOwnerType });
  return {
    lexiconId: lexicon.lexiconId ?? null,
    lexiconCode,
    lexiconName: lexicon.lexiconName?.trim() ?? "",
    color: lexicon.color?.trim() || MY_WORDBOOK_COLOR,
    lexiconOwnerType: flags.ownerType,
    usesLexiconWordList: lexicon.usesLexiconWordList ?? flags.usesLexiconWordList,
    isPlatformLexicon: lexicon.isPlatformLexicon ?? flags.isPlatformLexicon,
    learningSpaceId,
  };
}
