import {
  listOf,
  number,
  optional,
  type Read,
  record,
  required,
  text,
  textOrNumber,
  UnreadableAnswerError,
} from "@/data/answer";
import { directClient, isHttpClientFailure } from "@/data/http";
import { sendOnce } from "@/data/sendOnce";
import { refreshTasksAfterPause } from "@/features/progress/refreshProgress";

/** What a text is made from: words, a topic, or something said in either language. */
export type ExpressSource = "word" | "topic" | "voice_native" | "voice_target";
export const EXPRESS_SOURCES: readonly ExpressSource[] = ["word", "topic", "voice_native", "voice_target"];

export type ExpressSentence = ReturnType<typeof readSentence>;
const readSentence = record({
  /** unique within the material */
  index: number,
  /** Sentences with the same number stand together, the lowest first. */
  paragraph: number,
  target: text,
  native: text,
});

export type ExpressDiagnosis = ReturnType<typeof readDiagnosis>;
const readDiagnosis = record({
  originalText: text,
  rewrite: text,
  /** "grammar", "word_choice" or "naturalness" */
  issues: listOf(record({ type: text, note: required(text) })),
  improvements: listOf(required(text)),
});

export type ExpressMaterial = ReturnType<typeof readMaterial>;
const readMaterial = record({
  id: required(textOrNumber),
  title: text,
  /** an `ExpressSource` */
  source: text,
  sourcePayload: optional(
    record({
      type: text,
      /** what was said in the learner's own language */
      transcript: text,
      /** for what was said in the learning language */
      diagnosis: optional(readDiagnosis),
    }),
  ),
  targetLanguage: text,
  nativeLanguage: text,
  cefrLevel: text,
  createdAt: text,
  lastVisitedAt: text,
  sentences: listOf(readSentence),
});

type MaterialId = ExpressMaterial["id"];

interface MaterialList {
  /** the most recent first */
  list: ExpressMaterial[];
  total: number;
}
const readList: Read<MaterialList> = record({ list: listOf(readMaterial), total: number });

export interface ExpressGenerateRequest {
  source: ExpressSource;
  /** repeats the source as its `type` */
  payload: { type: ExpressSource } & Record<string, unknown>;
  cefrLevel?: string;
  /** in sentences; 0 leaves it to the server */
  targetLength?: number;
  targetLengthAuto?: boolean;
}

export type ExpressTranscribeRequest =
  | { codec: "opus"; sampleRate: number; opusFrames: string[] }
  | { codec: "pcm"; sampleRate: number; pcmBase64: string };

/** Writing and listening take the server a while. */
const LONG = 60_000;

export async function listExpressMaterials(offset = 0, limit = 50): Promise<MaterialList> {
  return readList((await directClient.get("/front/express/v1/list", { params: { offset, limit } })).data);
}

export async function getExpressMaterial(id: MaterialId): Promise<ExpressMaterial> {
  return readMaterial((await directClient.get(`/front/express/v1/get/${encodeURIComponent(id)}`)).data);
}

export async function deleteExpressMaterial(id: MaterialId): Promise<void> {
  await directClient.post("/front/express/v1/del", { id });
}

/** An order that is sent again, because nobody knows what became of it, is one text. */
export async function generateExpressMaterial({
  source,
  payload,
  cefrLevel = "",
  targetLength = 0,
  targetLengthAuto = true,
}: ExpressGenerateRequest): Promise<ExpressMaterial> {
  const body = { source, payload, cefrLevel, targetLength, targetLengthAuto };
  const material = await sendOnce(body, async (headers) =>
    readMaterial(
      (await directClient.post("/front/express/v1/generate", body, { headers, timeout: LONG })).data,
    ),
  );
  refreshTasksAfterPause();
  return material;
}

const readTranscript = record({ transcript: text });

export async function transcribeExpressAudio(request: ExpressTranscribeRequest): Promise<string> {
  const { codec, sampleRate } = request;
  const body =
    codec === "opus"
      ? { audioCodec: "opus", sampleRate, opusFrames: request.opusFrames }
      : { audioCodec: "pcm", sampleRate, pcmBase64: request.pcmBase64 };
  const { data } = await directClient.post("/front/express/v1/transcribe", body, { timeout: LONG });
  return readTranscript(data).transcript;
}

/** After the friendly text stands, for whoever is asked for help, what the server said: "(503: unknown)". */
export function extractErrorMessage(error: unknown, fallback: string): string {
  if (!isHttpClientFailure(error)) {
    const isTechnical = !(error instanceof Error) || error instanceof UnreadableAnswerError;
    return isTechnical || !error.message ? fallback : `${fallback} (${error.message})`;
  }
  if (!error.response) return `${fallback} (network)`;
  const { status, data } = error.response;
  const message = (data as { message?: unknown } | null)?.message;
  return `${fallback} (${status}: ${typeof message === "string" && message ? message : "unknown"})`;
}
