import { anyRecord, listOf, type Read, record, text, UnreadableAnswerError } from "@/data/answer";
import { directClient } from "@/data/http";

/** A tutor of the house. */
export type VoicePersona = ReturnType<typeof readPersona>;

function readPersona(value: unknown) {
  const raw = anyRecord(value);
  return {
    key: text(raw.key),
    displayName: text(raw.display_name ?? raw.displayName),
    tagline: text(raw.tagline),
    traitPreset: text(raw.trait_preset ?? raw.traitPreset),
    avatar: text(raw.avatar),
    accent: text(raw.accent),
  };
}

/** A tutor that the learner has described. */
export type CustomPersona = ReturnType<typeof readCustomPersona>;

function readCustomPersona(value: unknown) {
  const raw = anyRecord(value);
  const first = (...names: string[]) =>
    names.map((name) => raw[name]).find((one): one is string => typeof one === "string" && one !== "") ?? "";
  const id = first("key", "id");
  return {
    id,
    key: id,
    displayName: first("displayName", "display_name"),
    styleDescription: first("styleDescription", "style_description"),
    targetLanguage: first("targetLanguage", "target_language"),
    generatedTemplate: first("generatedTemplate", "generated_template"),
    /** stands in place of the description where there is one */
    summary: first("summary"),
    voiceId: first("voiceId", "voice_id"),
    voiceProvider: first("voiceProvider", "voice_provider"),
    voiceName: first("voiceName", "voice_name"),
    previewText: first("previewText", "preview_text"),
    /** the face that stands for the tutor, one of the catalogue */
    avatarKey: first("avatarKey", "avatar_key").trim(),
    avatarUrl: first("avatarUrl", "avatar_url"),
    status: first("status"),
    createdAt: first("createdAt", "created_at"),
    updatedAt: first("updatedAt", "updated_at"),
  };
}

/** Tutors come as a bare list or as the `list` of a record. */
const tutorsOf =
  <T>(read: Read<T>): Read<T[]> =>
  (data) =>
    listOf(read)(Array.isArray(data) ? data : anyRecord(data).list);

export async function fetchVoicePersonas(): Promise<VoicePersona[]> {
  const { data } = await directClient.get("/front/voice/personas");
  return tutorsOf(readPersona)(data).filter(({ key }) => key);
}

const CUSTOM_PERSONAS_PATH = "/front/voice/custom-personas";
const customPersonaPath = (id: string) => `${CUSTOM_PERSONAS_PATH}/${encodeURIComponent(id)}`;

export async function listCustomPersonas(): Promise<CustomPersona[]> {
  const tutors = tutorsOf(readCustomPersona)((await directClient.get(CUSTOM_PERSONAS_PATH)).data);
  return tutors.filter(({ id }, index) => id && tutors.findIndex((other) => other.id === id) === index);
}

export interface NewCustomPersona {
  name: string;
  styleDescription: string;
  targetLanguage: string;
  avatarKey: string;
}

export interface CustomPersonaChange {
  name: string;
  styleDescription: string;
  forceRegenerate: true;
}

const keyed = (idempotencyKey: string) => ({ headers: { "Idempotency-Key": idempotencyKey } });

/** Without an id nobody can hear the tutor, talk with it or delete it. */
function readMadeTutor(answer: unknown): CustomPersona {
  const tutor = readCustomPersona(answer);
  if (!tutor.id) throw new UnreadableAnswerError("a tutor", answer);
  return tutor;
}

/** The caller makes one key for each time that the learner submits. */
export const createCustomPersona = async (body: NewCustomPersona, idempotencyKey: string) =>
  readMadeTutor((await directClient.post(CUSTOM_PERSONAS_PATH, body, keyed(idempotencyKey))).data);

export const updateCustomPersona = async (id: string, body: CustomPersonaChange, idempotencyKey: string) =>
  readMadeTutor((await directClient.put(customPersonaPath(id), body, keyed(idempotencyKey))).data);

export async function deleteCustomPersona(id: string): Promise<void> {
  await directClient.delete(customPersonaPath(id));
}

const readSample = record({ audioUrl: text });

/** The address of a sample of a tutor's voice; "" without one. */
export async function fetchPersonaPreview(personaKey: string, lang: string, commLang?: string) {
  const params = { personaKey, lang, commLang: commLang || undefined };
  return readSample((await directClient.get("/front/voice/persona-preview", { params })).data).audioUrl;
}

export async function fetchCustomPersonaPreview({ id, previewText }: CustomPersona) {
  const { data } = await directClient.post(`${customPersonaPath(id)}/preview`, { text: previewText });
  return readSample(data).audioUrl;
}

export interface CustomPersonaLimits {
  /** how many tutors a learner may have made */
  maxCount: number;
  version: string;
}

const DEFAULT_LIMITS: CustomPersonaLimits = { maxCount: 4, version: "v1" };

export async function getCustomPersonaLimits(): Promise<CustomPersonaLimits> {
  const { maxCount, version } = anyRecord((await directClient.get(`${CUSTOM_PERSONAS_PATH}/limits`)).data);
  if (typeof maxCount !== "number" || !(maxCount >= 0)) return DEFAULT_LIMITS;
  return { maxCount, version: text(version) || DEFAULT_LIMITS.version };
}
