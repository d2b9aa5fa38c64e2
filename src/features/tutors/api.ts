import { anyRecord, listOf, number, optional, type Read, record, required, text } from "@/data/answer";
import { directClient } from "@/data/http";
import { isRecord } from "@/services/isRecord";
import { readPlanHistoryDetail, readPlanHistoryItem } from "./planHistory";
import {
  type LearningProfile,
  type LearningProfileResponse,
  normalizeLearningProfileResponse,
  normalizeSessionArtifact,
  normalizeSessionListItem,
  normalizeSummaryListItem,
  normalizeVoiceRoundFields,
  sanitizeDisplayName,
} from "./voiceRecords";

/** The right to talk with a tutor; every voice socket is opened with its `token`. */
export type VoiceToken = ReturnType<typeof readVoiceToken>;
const readVoiceToken = record({
  token: required(text),
  sessionId: text,
  /** may be another one than was asked for */
  personaKey: text,
  /** epoch seconds or milliseconds; 0: not told */
  expiresAt: number,
});

export interface VoiceSessionRequest {
  mode: "practice" | "realtime";
  backend: "agent";
  personaKey: string;
  platform: "mobile";
}

export const createVoiceSession = async (request: VoiceSessionRequest): Promise<VoiceToken> =>
  readVoiceToken((await directClient.post("/front/voice/session", request)).data);

const readTicket = record({ ticket: required(text) });

/** For one attempt to open the socket that tells of changed plans. */
export async function createVoiceEventTicket(personaKey: string, signal?: AbortSignal) {
  const options = { signal, timeout: 10_000 };
  return readTicket((await directClient.post("/front/voice/events/ticket", { personaKey }, options)).data);
}

/** Resolves to the tutor that the server has switched to. */
export async function switchVoicePersona(personaKey: string): Promise<string> {
  const wanted = personaKey.trim();
  const { data } = await directClient.post("/front/voice/switch-persona", { personaKey: wanted });
  const answer = anyRecord(data || {});
  return text(answer.personaKey ?? answer.persona_key ?? wanted);
}

const PROFILE_PATH = "/front/voice/learning-profile";

/** Null when the server knows nothing of the learner; without `profile` when it has not made one yet. */
function readProfileAnswer(data: unknown): Partial<LearningProfileResponse> | null {
  if (data === undefined || data === null || data === "") return null;
  const answer = anyRecord(data);
  return answer.profile ? normalizeLearningProfileResponse(answer) : answer;
}

/** Without a tutor: the profile of the one that the learner has now. */
export async function fetchLearningProfile(personaKey = "") {
  const params = { personaKey: personaKey.trim() || undefined };
  return readProfileAnswer((await directClient.get(PROFILE_PATH, { params })).data);
}

export async function saveLearningProfile(profile: LearningProfile, personaKey: string) {
  const key = personaKey.trim();
  if (!key) throw new Error("missing persona key for learning profile save");
  const body = {
    level: profile.level,
    goals: profile.goals,
    communicationLanguage: profile.communication_language,
    feedbackLocale: profile.feedback_locale,
    teachingStyle: profile.teaching_style,
    feedbackStyle: profile.feedback_style,
    speechRate: profile.speech_rate,
    learnerDisplayName: sanitizeDisplayName(profile.learner_display_name),
    personaKey: key,
  };
  return readProfileAnswer((await directClient.put(PROFILE_PATH, body)).data);
}

interface ListRequest {
  limit?: number;
  personaKey?: string;
}

const recordsOf = <T>(read: Read<T>) => listOf((item) => read(anyRecord(item)));

const readSessions = record({ sessions: recordsOf(normalizeSessionListItem) });

export async function fetchSessionList({
  limit = 20,
  mode,
  personaKey,
}: ListRequest & { mode?: string } = {}) {
  const params = {
    limit,
    mode: mode === "all" ? undefined : mode || undefined,
    personaKey: personaKey || undefined,
  };
  return readSessions((await directClient.get("/front/voice/sessions", { params })).data);
}

const readSummaries = record({ summaries: recordsOf(normalizeSummaryListItem) });

export async function fetchSummaryList({ limit = 20, personaKey }: ListRequest = {}) {
  const params = { limit, personaKey: personaKey || undefined };
  return readSummaries((await directClient.get("/front/voice/summaries", { params })).data);
}

export async function fetchSummaryDetail(id: string | number) {
  const { data } = await directClient.get("/front/voice/summary", { params: { id } });
  const { artifact } = anyRecord(data);
  return { summary: artifact ? normalizeSessionArtifact(artifact) : null };
}

interface HistoryRequest {
  limit: number;
  /** the id of the oldest round that is known already */
  before?: number;
  sessionId?: string;
  personaKey?: string;
}

export async function fetchVoiceHistory({ limit, before, sessionId, personaKey = "" }: HistoryRequest) {
  const params = {
    limit,
    before: before || undefined,
    session_id: sessionId || undefined,
    personaKey: personaKey.trim() || undefined,
  };
  const answer = anyRecord((await directClient.get("/front/voice/history", { params })).data);
  const rounds = Array.isArray(answer.list) ? answer.list : [];
  const isFull = rounds.length >= limit;
  return {
    list: rounds.flatMap((round, index) =>
      isRecord(round) ? [normalizeVoiceRoundFields(round, index + 1)] : [],
    ),
    hasMore: Boolean(answer.hasMore ?? answer.has_more ?? isFull),
  };
}

/** The longest introduction that the editors take. */
export const ABOUT_ME_MAX_LEN = 500;

const ABOUT_ME_PATH = "/front/user/v1/about-me";

type WeakPoints = Record<string, string[]>;

export interface AboutMeDetail {
  selfIntro: string;
  /** by skill, such as `speaking` */
  weakPoints: WeakPoints;
}

const readAboutMe = record({ selfIntro: optional(text), weakPoints: optional(readWeakPoints) });

function readWeakPoints(value: unknown): WeakPoints {
  const skills = Object.entries(anyRecord(value));
  return Object.fromEntries(skills.map(([skill, points]) => [skill, listOf(required(text))(points)]));
}

export async function fetchAboutMeDetail(): Promise<AboutMeDetail> {
  const { selfIntro = "", weakPoints = {} } = readAboutMe((await directClient.get(ABOUT_ME_PATH)).data);
  return { selfIntro, weakPoints };
}

export const fetchAboutMe = async (): Promise<string> => (await fetchAboutMeDetail()).selfIntro;

export async function saveAboutMe(selfIntro: string, weakPoints?: WeakPoints): Promise<AboutMeDetail> {
  const saved = readAboutMe((await directClient.put(ABOUT_ME_PATH, { selfIntro, weakPoints })).data || {});
  return {
    selfIntro: saved.selfIntro ?? selfIntro,
    weakPoints: saved.weakPoints ?? weakPoints ?? {},
  };
}

const readPlans = record({ plans: listOf(readPlanHistoryItem) });

export async function fetchPlanHistoryList({ personaKey = "" }: { personaKey?: string } = {}) {
  const params = { personaKey: personaKey.trim() || undefined };
  return readPlans((await directClient.get("/front/voice/plans", { params })).data);
}

const readPlan = record({ plan: (plan) => (plan ? readPlanHistoryDetail(plan) : null) });

export const fetchPlanHistoryDetail = async (id: number) =>
  readPlan((await directClient.get(`/front/voice/plans/${id}`)).data);
