export type EpisodeFormat = "dialogue" | "prose";

/** How many lines of a script, or paragraphs of a book, stand on a page. */
export const perPageFor = (format: EpisodeFormat): number => (format === "prose" ? 6 : 30);

export const pageCountOf = (format: EpisodeFormat, lineCount: number): number =>
  Math.max(1, Math.ceil(lineCount / perPageFor(format)));

/** How many pages were turned up to the one that begins with a line, that page included. */
export const pagesTurnedOf = (format: EpisodeFormat, lineCount: number, lastLineIndex = 0): number =>
  Math.min(pageCountOf(format, lineCount), Math.max(1, Math.floor(lastLineIndex / perPageFor(format)) + 1));
