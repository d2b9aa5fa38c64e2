import type { ShowTab } from "@/features/stories/shows/ShowTabs";
import { ALL_SHOWS } from "@/features/stories/shows/showBrowser";
import type { ReadingShow } from "./api";

export const READING_SHOWS = "filter_reading";

/** A category that was asked for and has not come, or is none, leaves all shows on view. */
export const activeTab = (tabs: ShowTab[], chosen: string): string =>
  tabs.some(({ key }) => key === chosen) ? chosen : ALL_SHOWS;

export function filterShows(shows: ReadingShow[], tab: string): ReadingShow[] {
  if (tab === ALL_SHOWS) return shows;
  return shows.filter(({ kind, readPages, totalPages }) =>
    tab === READING_SHOWS ? readPages > 0 && readPages < totalPages : kind === tab,
  );
}

/** In per cent. */
export const readShare = ({ readUnits, totalUnits }: ReadingShow): number =>
  totalUnits > 0 ? Math.min(1, readUnits / totalUnits) * 100 : 0;
