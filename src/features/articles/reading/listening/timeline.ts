import type { ArticleSentence } from "@/features/articles/reading/sentences";
import { utf8Length } from "@/services/utf8";

/** When the speech of a text reaches a place in it. */
export interface SpeechMark {
  /** ms from the start of the sound */
  t: number;
  /** bytes of UTF-8 from the start of the spoken text */
  b: number;
}

export interface ReadingTimeline {
  mode: "exact" | "unavailable";
  /** when each sentence begins, in ms */
  anchors: number[];
}

/** A sentence lights up a little before it is heard. */
export const HIGHLIGHT_LEAD_MS = 20;

const UNAVAILABLE: ReadingTimeline = { mode: "unavailable", anchors: [] };

const isWhole = (value: number) => Number.isInteger(value) && value >= 0;

/** Says when each sentence begins. Marks that are wrong in one place are trusted in none. */
export function buildReadingTimeline(
  text: string,
  sentences: Pick<ArticleSentence, "byteStart">[],
  marks: SpeechMark[],
): ReadingTimeline {
  const length = utf8Length(text);
  const areInOrder = marks.every(({ t, b }, index) => {
    const before = marks[index - 1] ?? { t: 0, b: 0 };
    return isWhole(t) && isWhole(b) && b < length && t >= before.t && b >= before.b;
  });
  if (sentences.length === 0 || !areInOrder) return UNAVAILABLE;

  const anchors: number[] = [];
  for (const [index, { byteStart }] of sentences.entries()) {
    const byteEnd = sentences[index + 1]?.byteStart ?? length;
    const mark = marks[lowerBoundSpeechMark(marks, byteStart)];
    if (!isWhole(byteStart) || !mark || mark.b >= byteEnd) return UNAVAILABLE;
    anchors.push(mark.t);
  }
  return { mode: "exact", anchors };
}

/** The first mark at or after a place; their number when there is none. */
export function lowerBoundSpeechMark(marks: SpeechMark[], byteOffset: number): number {
  let low = 0;
  let high = marks.length;
  while (low < high) {
    const middle = (low + high) >> 1;
    if ((marks[middle]?.b ?? 0) < byteOffset) low = middle + 1;
    else high = middle;
  }
  return low;
}

/** Where to start a sentence. The first one can always be found: it is the start of the sound. */
export function resolveSeekPositionMillis(
  timeline: ReadingTimeline,
  sentenceIndex: number,
): number | undefined {
  return sentenceIndex === 0 ? 0 : timeline.anchors[sentenceIndex];
}

/** The sentence that is being spoken; -1 when nobody knows. */
export function resolveSentenceIndex({ anchors }: ReadingTimeline, positionMs: number): number {
  if (anchors.length === 0 || !Number.isFinite(positionMs)) return -1;
  const next = anchors.findIndex((anchor) => anchor > positionMs + HIGHLIGHT_LEAD_MS);
  return next < 0 ? anchors.length - 1 : Math.max(0, next - 1);
}
