/*
 * Sends the requests of the level tests and the learner's guide, and turns each answer into a
 * typed value. All go through `get` or `post`, which take a reader from the type files; an answer
 * that its reader refuses rejects just like a failed request. A test is started, its parts are
 * submitted until a report comes instead of a next part, and only speaking gets its report later,
 * by asking for the session. Requests that must not count twice accept headers from the caller.
 */
import type { AxiosRequestConfig } from "axios";
import { type Read, record, required, textOrNumber } from "@/data/answer";
import { directClient } from "@/data/http";
import { refreshTasksAfterPause } from "@/features/progress/refreshProgress";
import {
  type GuideConfirmResult,
  type GuidePlanConfirmation,
  type GuidePlanSuggestion,
  type GuideProfile,
  type GuideState,
  readGuideConfirmResult,
  readGuidePlanSuggestion,
  readGuideState,
} from "./guideTypes";
import { type ListeningSubmission, readListeningReport, readListeningStage } from "./listeningTypes";
import { type ReadingSubmission, readReadingReport, readReadingStage } from "./readingTypes";
import { readSpeakingResult, readSpeakingTask, type SpeakingSubmission } from "./speakingTypes";
import {
  type AssessmentHistoryItem,
  type AssessmentId,
  type AssessmentKind,
  type AssessmentOverview,
  readHistory,
  readOverview,
  readSessionOf,
  readStageResponse,
} from "./types";
import {
  readVocabConfirmResult,
  readVocabReport,
  readVocabReveal,
  readVocabStage,
  type VocabAnswer,
  type VocabConfirmation,
} from "./vocabTypes";

const PATH = "/front/assessment/v1";

/**
 * The reader runs inside the async function, so what it throws reaches the caller as a rejected
 * promise and a query sees it as its error.
 */
async function get<T>(path: string, read: Read<T>, options?: AxiosRequestConfig): Promise<T> {
  return read((await directClient.get(`${PATH}/${path}`, options)).data);
}

/**
 * `options` carries the headers and timeout of a single request; without it the settings of
 * `directClient` apply.
 */
async function post<T>(path: string, body: object, read: Read<T>, options?: AxiosRequestConfig): Promise<T> {
  return read((await directClient.post(`${PATH}/${path}`, body, options)).data);
}

/** From `sendOnce`, for what must not count twice. */
type Headers = Record<string, string>;

/**
 * One reader for each kind of test. `ReportOf` is derived from this table, so a new
 * `AssessmentKind` without an entry here does not compile.
 */
const readReport = {
  vocab: readVocabReport,
  reading: readReadingReport,
  listening: readListeningReport,
  speaking: readSpeakingResult,
};

/** What a kind of test ends with. */
export type ReportOf<Kind extends AssessmentKind> = ReturnType<(typeof readReport)[Kind]>;

export const getAssessmentOverview = (): Promise<AssessmentOverview> => get("overview", readOverview);

/**
 * `kind` and `limit` go into the query string, as in `history?kind=vocab&limit=20`.
 */
export const getAssessmentHistory = (
  kind: AssessmentKind,
  limit = 20,
): Promise<{ items: AssessmentHistoryItem[] }> => get("history", readHistory, { params: { kind, limit } });

/** How far a test is, and its report once it has one. */
export const getAssessmentSession = <Kind extends AssessmentKind>(kind: Kind, sessionId: AssessmentId) =>
  get(`sessions/${sessionId}`, readSessionOf(readReport[kind] as Read<ReportOf<Kind>>), { timeout: 15_000 });

export const startVocabAssessment = () => post("vocab/start", {}, readVocabStage);

/**
 * Built once and used for every submission: with `done` and a report it gives `report`, otherwise
 * `next`. If both are missing, the caller has to treat the test as failed.
 */
const readVocabResponse = readStageResponse(readVocabStage, readVocabReport);
export const submitVocabAssessment = (sessionId: AssessmentId, answers: VocabAnswer[], headers?: Headers) =>
  post("vocab/submit", { sessionId, answers }, readVocabResponse, { headers });

/**
 * Asks about a single word of a running session; the ids go back as they came, as number or
 * string.
 */
export const revealVocabItem = (sessionId: AssessmentId, itemId: AssessmentId) =>
  post("vocab/reveal", { sessionId, itemId }, readVocabReveal, { timeout: 10_000 });

export async function confirmVocabAssessment(confirmation: VocabConfirmation, headers?: Headers) {
  const options = { headers, timeout: 30_000 };
  // Awaited first, because the tasks may only be refreshed once the server has taken the
  // confirmation. If the request fails or its answer cannot be read, the refresh is skipped.
  const result = await post("vocab/confirm", confirmation, readVocabConfirmResult, options);
  refreshTasksAfterPause();
  return result;
}

/** Without a level the server takes one that it knows. */
const startingAt = (selfBand?: string) => (selfBand ? { selfBand } : {});

/**
 * With "b1" the body is `{ selfBand: "b1" }`; with nothing or an empty string it is `{}`.
 */
export const startReadingAssessment = (selfBand?: string) =>
  post("reading/start", startingAt(selfBand), readReadingStage);

/**
 * The next part passes through `readReadingStage`, which refuses a part that has nothing to read
 * or to do.
 */
const readReadingResponse = readStageResponse(readReadingStage, readReadingReport);
export const submitReadingAssessment = (submission: ReadingSubmission, headers?: Headers) =>
  post("reading/submit", submission, readReadingResponse, { headers });

/**
 * Starting may take up to a minute here, as may submitting below.
 */
export const startListeningAssessment = (selfBand?: string) =>
  post("listening/start", startingAt(selfBand), readListeningStage, { timeout: 60_000 });

const readListeningResponse = readStageResponse(readListeningStage, readListeningReport);
export const submitListeningAssessment = (submission: ListeningSubmission, headers?: Headers) =>
  post("listening/submit", submission, readListeningResponse, { headers, timeout: 60_000 });

export const startSpeakingAssessment = () => post("speaking/start", {}, readSpeakingTask);

/**
 * The id is all that is needed from this answer, since it is what the report is asked for with.
 */
const readSubmitted = record({ sessionId: required(textOrNumber) });
/** The report comes later, with `getAssessmentSession`. */
export const submitSpeakingAssessment = (submission: SpeakingSubmission, headers?: Headers) =>
  post("speaking/submit", { ...submission, audioCodec: "pcm" }, readSubmitted, { headers, timeout: 120_000 });

/**
 * For answers whose body does not matter. A failed request still rejects, because `post` awaits it
 * before reading.
 */
const ignored: Read<void> = () => {};

export const getGuideState = (): Promise<GuideState> => get("guide/state", readGuideState);

export const saveGuideProfile = (profile: GuideProfile) => post("guide/profile", profile, ignored);

/** What the server makes of the saved profile and the learner's levels. */
export const getGuidePlanSuggestion = (): Promise<GuidePlanSuggestion> =>
  get("guide/plan", readGuidePlanSuggestion);

/**
 * A fulfilled promise does not mean that every step worked: look at `failedOps` in the result.
 */
export const confirmGuidePlan = (
  confirmation: GuidePlanConfirmation,
  headers?: Headers,
): Promise<GuideConfirmResult> =>
  post("guide/confirm", confirmation, readGuideConfirmResult, { headers, timeout: 90_000 });

/** The learner wants no guide; the server remembers. */
export const skipGuide = () => post("guide/skip", {}, ignored);
