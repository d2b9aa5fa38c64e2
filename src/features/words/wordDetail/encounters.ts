import type { WordEncounter } from "@/features/words/types";
import { localDayKey } from "@/services/localDay";

/** The look-ups of a word without a sentence, in one line. */
export interface LookupDigest {
  count: number;
  /** The latest titles. */
  sources: string[];
  /** How many further titles there are. */
  extraSources: number;
  latestAt: string;
}

const MOST_SOURCES = 3;

/** Tells where a word was met in a sentence from where it was only looked up. */
export function splitEncounters(
  encounters: WordEncounter[] | null | undefined,
  untitled: string,
): { contextual: WordEncounter[]; lookup: LookupDigest | null } {
  const all = encounters ?? [];
  const contextual = all.filter(({ context }) => context.trim());
  return {
    contextual,
    lookup: digest(
      all.filter(({ context }) => !context.trim()),
      untitled,
    ),
  };
}

function digest(all: WordEncounter[], untitled: string): LookupDigest | null {
  // A look-up in an article also leaves a record of the dictionary, without a title and on the same day.
  const readingDays = new Set(all.filter((one) => one.title.trim() && !one.source_kind).map(dayOf));
  const lookups = all.filter(
    (one) => one.title.trim() || one.source_kind !== "dictionary" || !readingDays.has(dayOf(one)),
  );
  const [first, ...others] = lookups;
  if (!first) return null;

  const times = new Map<string, number>();
  for (const one of lookups) {
    const title = one.title.trim() || untitled;
    times.set(title, Math.max(times.get(title) ?? 0, timeOf(one)));
  }
  const titles = [...times].sort(([, a], [, b]) => b - a).map(([title]) => title);
  return {
    count: lookups.reduce((sum, { encounter_count }) => sum + Math.max(1, encounter_count), 0),
    sources: titles.slice(0, MOST_SOURCES),
    extraSources: Math.max(0, titles.length - MOST_SOURCES),
    latestAt: others.reduce((latest, one) => (timeOf(one) > timeOf(latest) ? one : latest), first).created_at,
  };
}

const timeOf = ({ created_at }: WordEncounter) => Date.parse(created_at) || 0;

const dayOf = ({ created_at }: WordEncounter) =>
  Number.isNaN(Date.parse(created_at)) ? created_at : localDayKey(Date.parse(created_at));

/** The host of a web address; empty for what is none. */
export function encounterHost(url: string): string {
  return /^[a-z][a-z\d+.-]*:\/\/(?:[^/?#@]*@)?([^/?#:]+)/i.exec(url.trim())?.[1]?.toLowerCase() ?? "";
}
