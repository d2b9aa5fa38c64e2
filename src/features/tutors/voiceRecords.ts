import { asRecord } from "@/services/isRecord";
import {
  coerceString,
  pick,
  pickArray,
  pickBool,
  pickObject,
  pickOptionalNumber,
  pickString,
  pickStringAny,
  project,
} from "@/voice/recordReader";
import { sanitizeVoiceDisplayText } from "./displayText";

/** One exchange with a tutor, as the history keeps it. */
export type VoiceRound = ReturnType<typeof normalizeVoiceRoundFields>;
/** What one tutor knows of the learner. */
export type LearningProfile = ReturnType<typeof normalizeLearningProfile>;
export type LearningProfileResponse = ReturnType<typeof normalizeLearningProfileResponse>;
export type SessionListItem = ReturnType<typeof normalizeSessionListItem>;
export type SummaryListItem = ReturnType<typeof normalizeSummaryListItem>;
/** What the server has written about a conversation after its end. */
export type SessionArtifact = ReturnType<typeof normalizeSessionArtifact>;
export type SessionFeedback = NonNullable<ReturnType<typeof normalizeSessionFeedback>>;

export const readVoiceString = (record: unknown, key: string): string => pickString(record, key, "snake");

export function normalizeVoiceRoundFields(raw: unknown, defaultTurn = 0) {
  const { userText, aiText, ...texts } = project(
    raw,
    {
      localId: "str?",
      sessionId: "str?",
      turnId: "str?",
      streamId: "str?",
      userText: "str",
      aiText: "str",
      audioBase64: "str?",
      audioUrl: "str?",
      createdAt: "str?",
      systemTip: "str?",
    },
    { prefer: "snake" },
  );
  return {
    ...texts,
    id: pickOptionalNumber(raw, "id", "snake"),
    userText,
    aiText: sanitizeVoiceDisplayText(aiText),
    turn: pickOptionalNumber(raw, "turn", "snake") ?? defaultTurn,
    /** its place in the whole conversation with this tutor */
    roundSeq: pickOptionalNumber(raw, "roundSeq", "snake"),
  };
}

const LEVELS = ["a1", "a2", "b1", "b2", "c1", "c2"];

export function normalizeProfileLevel(value: unknown): string {
  const level = coerceString(value).trim().toLowerCase();
  return LEVELS.includes(level) ? level : "";
}

/** Names have been stored as the texts "null" and "undefined". */
export function sanitizeDisplayName(value: unknown): string {
  const name = coerceString(value).trim();
  return /^(null|undefined)$/i.test(name) ? "" : name;
}

export function normalizeLearningProfile(raw: unknown) {
  return {
    level: normalizeProfileLevel(asRecord(raw).level),
    supportedCommunicationLanguages: pickArray(raw, "supportedCommunicationLanguages").filter(
      (language) => typeof language === "string",
    ),
    ...project(raw, {
      goals: "str",
      communication_language: "str",
      feedback_locale: "str",
      teaching_style: "str?",
      feedback_style: "str?",
      speech_rate: "str?",
      persona_key: "str?",
      learner_portrait: "str?",
      self_intro: "str?",
      goals_source: "str?",
    }),
    learner_display_name: sanitizeDisplayName(pick(raw, "learner_display_name")) || undefined,
    agent_display_name: sanitizeDisplayName(pick(raw, "agent_display_name")) || undefined,
  };
}

/** A list, or a text with an item on each line. */
function memoryItems(value: unknown): string[] {
  const items = typeof value === "string" ? value.split("\n") : Array.isArray(value) ? value : [];
  return items.map((item) => coerceString(item).trim()).filter(Boolean);
}

export function normalizeLearningProfileResponse(raw: unknown) {
  const answer = asRecord(raw);
  const memory = pickObject(answer, "learningMemory");
  return {
    ...answer,
    profile: normalizeLearningProfile(answer.profile),
    learning_memory: {
      session_topics: memoryItems(pick(memory, "sessionTopics")),
      weak_items: memoryItems(pick(memory, "weakItems")),
    },
    wordbook_evidence: {
      hardest_words_top5: pickArray(pickObject(answer, "wordbookEvidence"), "hardestWordsTop5")
        .map(coerceString)
        .filter(Boolean),
    },
    updated_at: pickString(answer, "updatedAt"),
  };
}

export function normalizeSessionListItem(raw: unknown) {
  return {
    ...project(raw, {
      session_id: "str",
      mode: "str",
      persona_key: "str?",
      session_started_at: "str?",
      created_at: "str",
      round_count: "num",
      summaryText: "str?",
    }),
    artifact_status: project(pickObject(raw, "artifactStatus"), {
      summary: "str",
      feedback: "str",
      memory_update: "str",
    }),
  };
}

export function normalizeSummaryListItem(raw: unknown) {
  return {
    ...project(raw, {
      id: "num",
      persona_key: "str?",
      mode: "str",
      learning_language: "str",
      round_count: "num",
      cursor_start: "num?",
      /** the `roundSeq` of the last exchange that it tells of */
      cursor_end: "num?",
      summary_text: "str",
      created_at: "str",
    }),
    has_feedback: pickBool(raw, "hasFeedback"),
  };
}

export function normalizeSessionArtifact(raw: unknown) {
  const memoryUpdate = pickObject(raw, "memoryUpdate");
  return {
    ...project(raw, { session_id: "str", created_at: "str" }),
    summary: project(pickObject(raw, "summary"), { status: "str", text: "str" }),
    feedback: normalizeSessionFeedback(pick(raw, "feedback")),
    ...(memoryUpdate && { memory_update: project(memoryUpdate, { status: "str" }) }),
  };
}

function readVocabularyItem(raw: unknown) {
  const said = pickStringAny(raw, ["raw_context", "user_said"]) || undefined;
  return {
    ...project(raw, { word: "str", correct: "str", context: "str" }),
    raw_context: said,
    user_said: said,
  };
}

const readWeakItem = (raw: unknown) => project(raw, { title: "str", detail: "str", suggestion: "str" });

const readExpressionItem = (raw: unknown) =>
  project(raw, { title: "str", example_user: "str?", example_correct: "str", suggestion: "str" });

/** Nothing when there is no feedback. An item that says nothing is left out, and so is a list that would be empty. */
export function normalizeSessionFeedback(raw: unknown) {
  if (typeof raw !== "object" || raw === null) return undefined;
  const readList = <T extends object>(key: string, read: (item: unknown) => T) =>
    pickArray(raw, key)
      .map((item) => read(asRecord(item)))
      .filter((item) => Object.values(item).some(Boolean));
  const weakItems = readList("weak_items", readWeakItem);
  const vocabulary = readList("vocabulary_items", readVocabularyItem).filter(({ word }) => word);
  const expressions = readList("expression_items", readExpressionItem);
  return {
    ...project(raw, { status: "str", overall_comment: "str" }),
    ...(weakItems.length > 0 && { weak_items: weakItems }),
    ...(vocabulary.length > 0 && { vocabulary_items: vocabulary }),
    ...(expressions.length > 0 && { expression_items: expressions }),
  };
}
