import { create } from "zustand";
import { createJSONStorage, persist } from "zustand/middleware";
import { getResolvedLearningSpaceId } from "@/features/account/learningSpaceId";
import { keyValueStore } from "@/platform/keyValueStore";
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
  /** Without a code: the learner's own wordbook. */
  setActiveLexicon(lexicon: Partial<ActiveLexicon>): void;
}

/** The wordbook that the learner works in. */
export const useActiveLexiconStore = create<ActiveLexiconStore>()(
  persist<ActiveLexiconStore, [], [], ActiveLexicon>(
    (set, get) => ({
      ...describe({}, null),
      setActiveLexicon(lexicon) {
        const currentSpace = get().learningSpaceId ?? (getResolvedLearningSpaceId() || null);
        set(
          describe(lexicon, lexicon.learningSpaceId === undefined ? currentSpace : lexicon.learningSpaceId),
        );
      },
    }),
    {
      name: "corvane-active-lexicon",
      version: 3,
      storage: createJSONStorage(() => ({
        ...keyValueStore,
        // The choice counts for this run even when it cannot be kept.
        setItem: (key, value) => keyValueStore.setItem(key, value).catch(() => {}),
      })),
      partialize: ({ setActiveLexicon, ...lexicon }) => lexicon,
    },
  ),
);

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
