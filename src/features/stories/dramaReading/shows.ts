import type { ShowTab } from "@/features/stories/shows/ShowTabs";
import { ALL_SHOWS } from "@/features/stories/shows/showBrowser";
import type { ReadingShow } from "./api";
import { pageCountOf, pagesTurnedOf } from "./pages";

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

/** What a show tells of its episodes, counted anew. */
export function recount(show: ReadingShow): ReadingShow {
  const pagesRead = show.episodes.map(({ status, format, lineCount = 0, lastLineIndex }) => {
    if (status === "unread") return 0;
    return status === "read"
      ? pageCountOf(format, lineCount)
      : pagesTurnedOf(format, lineCount, lastLineIndex);
  });
  return {
    ...show,
    readUnits: show.episodes.filter(({ status }) => status === "read").length,
    readPages: pagesRead.reduce((sum, pages) => sum + pages, 0),
  };
}

/** In per cent. */
export const readShare = ({ readUnits, totalUnits }: ReadingShow): number =>
  totalUnits > 0 ? Math.min(1, readUnits / totalUnits) * 100 : 0;
