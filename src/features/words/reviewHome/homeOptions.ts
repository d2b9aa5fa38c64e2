/*
 * Merges the wordbooks under review, the learner's own settings and the catalog into one list of
 * options, and turns that list into what is shown. homeOptions builds the list; later functions
 * take it to pick the wordbook in use, to fill the shelf and to fill the sheet. The sources are
 * joined by wordbook id, and the catalog is needed again after the merge for bands, covers and
 * word counts. Nothing is kept between calls.
 */
import type { ActiveLexicon } from "@/features/words/activeLexicon";
import {
  buildMobileLexiconFlags,
  type LexiconOwnerType,
  MY_WORDBOOK_CODE,
} from "@/features/words/lexiconKind";
import type {
  LexiconCatalogEntry,
  LexiconReviewOption,
  UserLexiconConfig,
} from "@/features/words/lexiconTypes";
import { fallbackCoverColor, type ReviewLexiconEntry } from "@/features/words/wordbook/reviewLexicon";
import type { Translator } from "@/i18n/messages";
import { MY_COVER_BG, type ShelfLexicon } from "./coverMark";
import { wordsToday } from "./startLadder";

/** A wordbook on the home of reviews. */
export interface ReviewHomeOption extends LexiconReviewOption {
  color: string;
  lexiconOwnerType: LexiconOwnerType;
  usesLexiconWordList: boolean;
  isPlatformLexicon: boolean;
  /** One of the learner's wordbooks whose words are not learned yet. */
  isPending: boolean;
}

interface KnownLexicons {
  /** undefined until the server has answered */
  reviewed: LexiconReviewOption[] | undefined;
  own: UserLexiconConfig[];
  catalog: LexiconCatalogEntry[];
}

/** What is reviewed, and after it the learner's other wordbooks. */
export function homeOptions({ reviewed, own, catalog }: KnownLexicons, accent: string): ReviewHomeOption[] {
  // Without an answer there are no options at all, while an empty answer goes on and lists each
  // enabled wordbook as pending.
  if (!reviewed) return [];
  const describe = (id: number, code: string) => {
    // The catalog may lack the id. Owner and system flag are then passed as undefined, and only
    // the code is left to tell the flags.
    const entry = catalog.find((one) => one.id === id);
    const flags = buildMobileLexiconFlags({ code, ownerType: entry?.owner_type, isSystem: entry?.is_system });
    return {
      color: own.find(({ lexicon_id }) => lexicon_id === id)?.color || accent,
      lexiconOwnerType: flags.ownerType,
      usesLexiconWordList: flags.usesLexiconWordList,
      isPlatformLexicon: flags.isPlatformLexicon,
    };
  };
  // Matching by id keeps a wordbook from being listed both as reviewed and as pending. With 1 and
  // 2 reviewed, 3 enabled and 4 not, only 3 is pending.
  const pending = own.filter(
    ({ enabled, lexicon_id }) => enabled && reviewed.every((option) => option.lexicon_id !== lexicon_id),
  );
  // The order counts: resolvePreferredReviewLexicon takes the first option as its last resort, so
  // a reviewed wordbook comes before a pending one there.
  return [
    ...reviewed.map((option) => ({
      ...option,
      ...describe(option.lexicon_id, option.code),
      isPending: false,
    })),
    ...pending.map(({ lexicon_id, code, name, display_name, daily_new_word_limit = 0 }) => ({
      ...NOTHING_TODAY,
      lexicon_id,
      code,
      name: display_name || name,
      daily_new_word_limit,
      ...describe(lexicon_id, code),
      isPending: true,
    })),
  ];
}

/**
 * Fills the day's figures of a pending wordbook. By these zeros wordsToday also calls it empty,
 * but startStep asks for isPending first, so the learner is led to that wordbook and not to the
 * list.
 */
const NOTHING_TODAY = {
  today_due_count: 0,
  today_required_count: 0,
  completed_count: 0,
  unreleased_count: 0,
  new_words_goal: 0,
  new_words_completed: 0,
  remaining_cap: 0,
  task_status: "not_enrolled",
};

/** The one that the learner works in, else their own words, else the first. */
export function resolvePreferredReviewLexicon(
  options: ReviewHomeOption[],
  { lexiconId, lexiconCode }: { lexiconId: number | null; lexiconCode: string },
): ReviewHomeOption | undefined {
  // An id that no option has falls through to the code: 99 with "travel" gives the travel
  // wordbook. The result is undefined only when there are no options.
  return (
    options.find((option) => option.lexicon_id === lexiconId) ??
    options.find(({ code }) => code !== "" && code === lexiconCode) ??
    options.find(({ code }) => code === MY_WORDBOOK_CODE) ??
    options[0]
  );
}

export const buildActiveLexiconFromReviewOption = (option: ReviewHomeOption): Partial<ActiveLexicon> => ({
  lexiconId: option.lexicon_id,
  lexiconCode: option.code,
  lexiconName: option.name,
  color: option.color,
  lexiconOwnerType: option.lexiconOwnerType,
  usesLexiconWordList: option.usesLexiconWordList,
  isPlatformLexicon: option.isPlatformLexicon,
});

export const displayName = ({ code, name }: { code: string; name: string }, t: Translator): string =>
  code === MY_WORDBOOK_CODE ? t("core_my_wordbook") : name;

export const coverColor = ({ code, color }: { code: string; color: string }): string =>
  code === MY_WORDBOOK_CODE ? MY_COVER_BG : color || fallbackCoverColor(code);

/**
 * An empty override gives way to the entry's own band, and without an entry the result is an empty
 * string. sheetEntries turns that into undefined, while shelfLexicons hands it on.
 */
const bandOf = (entry: LexiconCatalogEntry | undefined) =>
  (entry?.cefr_band_override || entry?.cefr_band || "").trim();

export const shelfLexicons = (
  options: ReviewHomeOption[],
  { own, catalog }: Pick<KnownLexicons, "own" | "catalog">,
  t: Translator,
): ShelfLexicon[] =>
  options.map((option) => {
    const id = option.lexicon_id;
    const entry = catalog.find((one) => one.id === id);
    // A cover mark from the learner's settings goes before that of the catalog.
    return {
      lexiconId: id,
      code: option.code,
      name: displayName(option, t),
      color: coverColor(option),
      coverMark: own.find(({ lexicon_id }) => lexicon_id === id)?.cover_mark || entry?.cover_mark,
      cefrBand: bandOf(entry),
    };
  });

/** What can be picked: the wordbooks of the home, and all others that there are. */
export function sheetEntries(
  options: ReviewHomeOption[],
  { own, catalog }: Pick<KnownLexicons, "own" | "catalog">,
  currentId: number | undefined,
  t: Translator,
): ReviewLexiconEntry[] {
  // Empty texts and zero counts become undefined, so an entry carries no figure instead of a 0.
  const factsOf = (entry: LexiconCatalogEntry | undefined) => ({
    description: entry?.description || undefined,
    wordCount: entry?.word_count || undefined,
    cefrBand: bandOf(entry) || undefined,
    entryVocab: entry?.base_vocab || undefined,
  });
  // What is reviewed is not offered again, also while the learner's settings are not known.
  const taken = new Set([...options, ...own.filter(({ enabled }) => enabled)].map((one) => one.lexicon_id));
  // Enabled wordbooks of the learner count as taken too. While options is still empty for want of
  // an answer, they are thus not offered as if they were new.
  const offered = catalog.filter(({ id, owner_type }) => owner_type !== "user" && !taken.has(id));
  return [
    ...options.map((option): ReviewLexiconEntry => {
      const id = option.lexicon_id;
      const look = {
        id,
        name: displayName(option, t),
        color: option.color || fallbackCoverColor(option.code),
        dailyNewWordLimit: option.daily_new_word_limit || undefined,
      };
      // A pending wordbook has no day to show: it gets facts from the catalog in place of figures,
      // and is not selected even if its id is currentId.
      if (option.isPending) {
        const entry = catalog.find((one) => one.id === id);
        return { ...look, enrolled: false, selected: false, isPending: true, ...factsOf(entry) };
      }
      const { required, completed, due, unreleased } = wordsToday(option);
      // The limit from look is overwritten here, so a reviewed wordbook keeps a limit of 0 where a
      // pending one gets undefined.
      return {
        ...look,
        dailyNewWordLimit: option.daily_new_word_limit,
        enrolled: true,
        selected: id === currentId,
        todayDue: due,
        totalRequired: required,
        totalCompleted: completed,
        unreleasedCount: unreleased,
        taskStatus: option.task_status,
      };
    }),
    ...offered.map((entry) => ({
      id: entry.id,
      name: entry.display_name || entry.name,
      color: entry.default_color || fallbackCoverColor(entry.code),
      enrolled: false,
      selected: false,
      ...factsOf(entry),
    })),
  ];
}
