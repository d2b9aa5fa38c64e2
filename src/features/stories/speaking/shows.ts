import { ALL_SHOWS, type ShowCategory } from "@/features/stories/shows/showBrowser";
import type { SpeakingShow } from "./api";

export const PRACTICING_SHOWS = "filter_practicing";

export function filterShows(shows: SpeakingShow[], filter: string): SpeakingShow[] {
  if (filter === ALL_SHOWS) return shows;
  return shows.filter(({ kind, doneUnits, totalUnits }) =>
    filter === PRACTICING_SHOWS ? doneUnits > 0 && doneUnits < totalUnits : kind === filter,
  );
}

/** In whole per cent. */
export const practicedShare = ({ doneUnits, totalUnits }: SpeakingShow): number =>
  totalUnits > 0 ? Math.round((doneUnits / totalUnits) * 100) : 0;

/** "Radio · 3 nights"; `countSeries` says it for a show that has no word of its own for its parts. */
export function buildShowMeta(
  { kind, totalUnits, itemLabel }: SpeakingShow,
  categories: ShowCategory[],
  countSeries: (count: number) => string,
): string {
  const category = categories.find((one) => one.kind === kind)?.label;
  const units = itemLabel ? `${totalUnits} ${itemLabel}` : countSeries(totalUnits);
  return category ? `${category} · ${units}` : units;
}
