/*
 * Joins the learner's lexicon settings, the catalog and the review options with the active lexicon
 * kept in the store. The store says which lexicon is wanted, and the settings decide whether it is
 * on. When the preferred one differs from the stored id, an effect writes it to the store and the
 * next render works with that.
 */
import { useEffect, useEffectEvent } from "react";
import { useActiveLexiconStore } from "@/features/words/activeLexicon";
import { MY_WORDBOOK_CODE } from "@/features/words/lexiconKind";
import { useLexiconCatalog, useReviewOptions, useUserLexicons } from "@/features/words/lexiconQueries";
import type { UserLexiconConfig } from "@/features/words/lexiconTypes";
import { useTheme } from "@/theme/ThemeProvider";
import { useRefetchOnFocus } from "@/ui/useRefetchOnFocus";
import {
  buildActiveLexiconFromConfig,
  findPreferredLexicon,
  flagsOf,
  getLexiconDisplayName,
} from "./activeLexiconChoice";
import type { WordbookEntryContext } from "./wordbookEntry";

/** Which of the learner's lexicons the wordbook shows, and which others there are. */
export function useLexiconSelection() {
  const { colors } = useTheme();
  const stored = useActiveLexiconStore();
  const { lexiconId, lexiconCode, lexiconHydrated, setActiveLexicon } = stored;
  const { data: configs = [], refetch: refetchConfigs, isLoading, isError } = useUserLexicons();
  const { data: catalog = [], refetch: refetchCatalog } = useLexiconCatalog();
  const { data: reviewOptions = [], refetch: refetchOptions } = useReviewOptions();
  useRefetchOnFocus(refetchConfigs);
  useRefetchOnFocus(refetchCatalog);
  useRefetchOnFocus(refetchOptions);

  const entryOf = (id: number) => catalog.find((entry) => entry.id === id);
  const enabled = configs.filter((config) => config.enabled);
  // The id goes first; the code catches a lexicon whose stored id matches none that is on. Without
  // either match, active is undefined.
  const active =
    enabled.find((config) => config.lexicon_id === lexiconId) ??
    enabled.find((config) => config.code === lexiconCode);

  const activate = (config: UserLexiconConfig) =>
    setActiveLexicon(buildActiveLexiconFromConfig(config, entryOf(config.lexicon_id), colors.accent));

  const keepInLine = useEffectEvent(() => {
    // Before the store has been read back, its id says nothing yet, and a mismatch would overwrite
    // the learner's choice.
    if (!lexiconHydrated) return;
    const preferred = findPreferredLexicon(configs, lexiconId, lexiconCode);
    // Writing only on a mismatch ends the circle: the write changes lexiconId, the effect runs
    // again and finds the two equal.
    if (preferred && preferred.lexicon_id !== lexiconId) activate(preferred);
  });
  useEffect(() => keepInLine(), [configs, catalog, lexiconId, lexiconCode, lexiconHydrated]);

  const activeEntry = active && entryOf(active.lexicon_id);
  const flags = active && flagsOf(active, activeEntry);
  // The id is the store's, so it can differ from that of active while active was matched by its
  // code. With || an empty code, name or colour also gives way to the stored one.
  const context: WordbookEntryContext = {
    lexiconId: lexiconId ?? 0,
    lexiconCode: active?.code || lexiconCode,
    lexiconName: (active && getLexiconDisplayName(active)) || stored.lexiconName,
    lexiconColor: active?.color || stored.color || colors.accent,
    isPlatformLexicon: flags?.isPlatformLexicon ?? false,
    isUserCustomLexicon: flags?.isUserCustomLexicon ?? false,
  };

  // A lexicon that is switched off can be added again, unless its owner type is "user". A failed
  // refetch does not count as failed while older settings are at hand.
  return {
    active,
    activeEntry,
    isMyWordbook: active?.code === MY_WORDBOOK_CODE,
    usesLexiconWordList: stored.usesLexiconWordList,
    lexiconId,
    context,
    enabled,
    /** Those that everybody can add. */
    addable: catalog.filter(
      ({ id, owner_type }) => owner_type !== "user" && !enabled.some((config) => config.lexicon_id === id),
    ),
    /** Also while it is switched off. */
    myWordbook: configs.find(({ code }) => code === MY_WORDBOOK_CODE),
    reviewOptions,
    isLoading,
    hasFailed: isError && configs.length === 0,
    activate,
    refetchConfigs,
    refresh() {
      void refetchConfigs();
      void refetchCatalog();
      void refetchOptions();
    },
  };
}

export type LexiconSelection = ReturnType<typeof useLexiconSelection>;
