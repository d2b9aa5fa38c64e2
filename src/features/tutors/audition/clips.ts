import type { ShowcaseLine, ShowcaseTutorId } from "./showcase";

/** Times are in milliseconds. */
export interface ShowcaseClip {
  text: string;
  ms: number;
  /** in the order in which they are said, from `t` on for `d` */
  words: { text: string; t: number; d: number }[];
}

export interface ShowcaseManifest {
  clips: Record<string, ShowcaseClip | undefined>;
}

export const clipKey = (tutor: ShowcaseTutorId, line: ShowcaseLine) => `${tutor}/${line}`;

/** How long somebody talks, in whole seconds. */
export function speechSeconds(clip: ShowcaseClip | undefined): number | undefined {
  const first = clip?.words[0];
  const last = clip?.words.at(-1);
  return first && last && Math.max(1, Math.round((last.t + last.d - first.t) / 1000));
}

/** Of the word that is being said, or was said last; -1 before the first. */
export function activeWordIndex(clip: ShowcaseClip | undefined, ms: number): number {
  if (!clip) return -1;
  const next = clip.words.findIndex(({ t }) => t > ms);
  return (next < 0 ? clip.words.length : next) - 1;
}

export function isSpeakingAt(clip: ShowcaseClip | undefined, ms: number): boolean {
  const word = clip?.words[activeWordIndex(clip, ms)];
  return word !== undefined && ms < word.t + word.d;
}

/** One load for everybody; after a failure the next caller tries again. */
export function loadOnce<T>(load: () => Promise<T>): () => Promise<T> {
  let shared: Promise<T> | undefined;
  return () => {
    shared ??= load().catch((error) => {
      shared = undefined;
      throw error;
    });
    return shared;
  };
}

/** What is said in each clip, and when. */
export const loadShowcaseManifest = loadOnce<ShowcaseManifest>(
  async () => (await import("@/assets/tutor-stage/showcase.json")).default,
);
