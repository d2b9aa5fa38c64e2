import type { ReadingEpisodeContent } from "./api";

/** A line of a script, or a paragraph of a book. */
export interface EpisodeLine {
  /** "": nobody speaks */
  speaker: string;
  text: string;
  translation?: string;
}

export const linesOf = (content: ReadingEpisodeContent): EpisodeLine[] =>
  content.format === "dialogue"
    ? content.dialogue
    : content.prose.map((text, place) => ({ speaker: "", text, translation: content.proseTrans?.[place] }));
