/*
 * Picks the lexicon to work in and turns its config, with the matching catalog entry, into the
 * fields of the active lexicon. Both steps are pure functions, and flagsOf derives the kind of
 * lexicon for them from the code and the catalog data, which may be absent.
 */
import type { ActiveLexicon } from "@/features/words/activeLexicon";
import { buildMobileLexiconFlags, MY_WORDBOOK_CODE } from "@/features/words/lexiconKind";
import type { LexiconCatalogEntry, UserLexiconConfig } from "@/features/words/lexiconTypes";

export const getLexiconDisplayName = ({ display_name, name }: { display_name: string; name: string }) =>
  (display_name || name).trim();

/** The lexicon to work in: the one that was chosen while it is enabled, else the learner's own words. */
export function findPreferredLexicon(
  configs: UserLexiconConfig[],
  id: number | null,
  code: string,
): UserLexiconConfig | undefined {
  // Disabled configs drop out first, so even a matching id cannot bring one back. Then id beats
  // code, code beats the learner's own words, and those beat the first enabled config. With none
  // enabled the result is undefined.
  const enabled = configs.filter((config) => config.enabled);
  return (
    enabled.find((config) => config.lexicon_id === id) ??
    enabled.find((config) => code !== "" && config.code === code) ??
    enabled.find((config) => config.code === MY_WORDBOOK_CODE) ??
    enabled[0]
  );
}

export const flagsOf = (config: Pick<UserLexiconConfig, "code">, entry: LexiconCatalogEntry | undefined) =>
  buildMobileLexiconFlags({ code: config.code, ownerType: entry?.owner_type, isSystem: entry?.is_system });

/** The learning space stays the one that the store knows. */
export function buildActiveLexiconFromConfig(
  config: UserLexiconConfig,
  entry: LexiconCatalogEntry | undefined,
  accent: string,
): Partial<ActiveLexicon> {
  const flags = flagsOf(config, entry);
  return {
    lexiconId: config.lexicon_id,
    lexiconCode: config.code,
    lexiconName: getLexiconDisplayName(config),
    color: config.color || accent,
    lexiconOwnerType: flags.ownerType,
    usesLexiconWordList: flags.usesLexiconWordList,
    isPlatformLexicon: flags.isPlatformLexicon,
  };
}
