import {
  number,
  optional,
  type Read,
  record,
  required,
  text,
  textOrNumber,
  UnreadableAnswerError,
} from "@/data/answer";
import { directClient } from "@/data/http";
import type { ReadAloudChunk, ReadPlan } from "@/features/articles/reading/listening/readPlan";
import type { SpeechMark } from "@/features/articles/reading/listening/timeline";

export const READING_AUDIO_PATH = "/front/voice/tts/playback/reading";
/** Speaking a chunk for the first time can take minutes. */
const CHUNK_TIMEOUT_MS = 190_000;

/** The speech of a text. */
export interface ReadingAudioAsset {
  url: string;
  /** Empty when the server sent none, or one that cannot be read. */
  marks: SpeechMark[];
}

/** An article that the server keeps, and so can read aloud in chunks: "12", "curated-7". */
export const persistedArticle = (articleRef: string | undefined): articleRef is string =>
  /^(curated-)?[1-9]\d*$/.test(articleRef ?? "");

const readerPath = (articleRef: string) => `/front/article/v1/reader/${encodeURIComponent(articleRef)}`;

export async function resolveReadingAudio(
  articleRef: string | undefined,
  text: string,
  language: string,
): Promise<ReadingAudioAsset> {
  if (!text.trim()) throw new Error("reading text is empty");
  const ref = articleRef?.trim();
  const { data } = persistedArticle(ref)
    ? await directClient.post(`${readerPath(ref)}/read-aloud`)
    : await directClient.post(READING_AUDIO_PATH, { text, lang: language.trim() || "en" });
  return normalizeReadingAudioResponse(data);
}

export function normalizeReadingAudioResponse(body: unknown): ReadingAudioAsset {
  const { url, marks } = (body ?? {}) as Record<string, unknown>;
  const address = text(url).trim();
  if (!address) throw new Error("reading audio returned empty url");
  return { url: address, marks: readMarks(marks) };
}

/** With one of them missing the others would light up the wrong sentences. */
function readMarks(value: unknown): SpeechMark[] {
  const marks = Array.isArray(value) ? value.map(readMark) : [];
  return marks.every((mark) => mark !== null) ? marks : [];
}

function readMark(mark: unknown): SpeechMark | null {
  const { t, b, timeMs, byte } = (mark ?? {}) as Record<string, unknown>;
  const [time, place] = [t ?? timeMs, b ?? byte];
  return Number.isFinite(time) && Number.isFinite(place) ? { t: time as number, b: place as number } : null;
}

/** The sentences and chunks of a plan refer to each other: without one of them it is none. */
function whole<T>(read: Read<T>): Read<T[]> {
  return (value) => {
    if (!Array.isArray(value)) throw new UnreadableAnswerError("a list", value);
    return value.map(read);
  };
}

const place = required(number);
const bytes = { byteStart: place, byteEnd: place };
const readAnsweredPlan = record({
  content: text,
  plan: record({
    version: required(textOrNumber),
    sentences: whole(record({ index: place, start: place, end: place, ...bytes })),
    chunks: whole(record({ index: place, ...bytes })),
  }),
});
const readChunk: Read<ReadAloudChunk> = record({
  url: required(text),
  urlExpiresAt: optional(text),
  chunk: record(bytes),
  marks: readMarks,
});

/** How an article is read aloud, and the text that this was made for. */
export async function getReadPlan(
  articleRef: string,
  signal: AbortSignal,
): Promise<{ content: string; plan: ReadPlan }> {
  return readAnsweredPlan((await directClient.get(`${readerPath(articleRef)}/read-plan`, { signal })).data);
}

export async function getReadAloudChunk(
  articleRef: string,
  { version }: ReadPlan,
  chunkIndex: number,
): Promise<ReadAloudChunk> {
  const path = `${readerPath(articleRef)}/read-aloud/chunks`;
  return readChunk(
    (await directClient.post(path, { version, chunkIndex }, { timeout: CHUNK_TIMEOUT_MS })).data,
  );
}
