import type { SentenceRange } from "@/features/articles/reading/sentences";
import { HIGHLIGHT_LEAD_MS, type SpeechMark } from "./timeline";

interface ByteRange {
  byteStart: number;
  byteEnd: number;
}

/** How the server reads an article aloud: which sentences it sees, and in which pieces it speaks. */
export interface ReadPlan {
  /** goes back with each request for a chunk */
  version: string | number;
  sentences: SentenceRange[];
  /** in reading order */
  chunks: ({ index: number } & ByteRange)[];
}

export interface ReadAloudChunk {
  url: string;
  /** Without it the address stays good. */
  urlExpiresAt?: string;
  chunk: ByteRange;
  /** Their bytes count from the start of the chunk. */
  marks: SpeechMark[];
}

const holds = ({ byteStart, byteEnd }: ByteRange, byte: number) => byteStart <= byte && byte < byteEnd;

/** The chunk in which a sentence begins. */
export function chunkForSentence({ sentences, chunks }: ReadPlan, sentenceIndex: number) {
  const sentence = sentences[sentenceIndex];
  return sentence && chunks.find((chunk) => holds(chunk, sentence.byteStart));
}

export const chunkAfter = ({ chunks }: ReadPlan, { chunk }: ReadAloudChunk) =>
  chunks.find(({ byteStart }) => byteStart >= chunk.byteEnd);

/** Where a sentence begins in the sound of its chunk, in seconds; undefined when no mark tells. */
export function seekPosition({ chunk, marks }: ReadAloudChunk, sentence: ByteRange): number | undefined {
  const from = sentence.byteStart - chunk.byteStart;
  if (from <= 0) return 0;
  const mark = marks.find(({ b }) => b >= from && b < sentence.byteEnd - chunk.byteStart);
  return mark && mark.t / 1000;
}

/** The sentence that is heard at a position in a chunk, in seconds. */
export function sentenceAt(
  { sentences }: ReadPlan,
  { chunk, marks }: ReadAloudChunk,
  position: number,
): SentenceRange | undefined {
  const next = marks.findIndex(({ t }) => t > position * 1000 + HIGHLIGHT_LEAD_MS);
  const passed = next < 0 ? marks.at(-1) : marks[next - 1];
  const byte = chunk.byteStart + (passed?.b ?? 0);
  return sentences.find((sentence) => holds(sentence, byte));
}
