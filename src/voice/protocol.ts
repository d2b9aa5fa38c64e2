/*
 * Builds the envelopes that the app sends, and checks and reads what the server sends. The
 * outgoing builders end in envelope, which sets the label; those for client messages pass through
 * clientMessage first, and keys left undefined vanish when the envelope is turned into JSON.
 * Incoming values are not taken at their word: the readers answer null, false or a neutral default
 * for what does not fit. Frames of sound go a separate way as bytes, with a fixed header before
 * the payload.
 */
import type { MessageKey } from "@/i18n/messages";

// The language that the app and the voice server speak: JSON envelopes both ways, and frames of sound from the server.

export const PROTOCOL_VERSION = "1.4.0";
export const LABEL_RTVI = "rtvi-ai";

export const AUDIO_SAMPLE_RATE_HZ = 24_000;
export const AUDIO_CHANNELS = 1;
/**
 * Four bytes of sequence number and one of codec.
 */
export const AUDIO_FRAME_HEADER_LEN = 5;
export const CODEC_PCM = 0;
export const CODEC_OPUS = 1;
export const CODEC_NAME_PCM = "pcm";
export const CODEC_NAME_OPUS = "opus";
export const AUDIO_CAP_PCM = CODEC_NAME_PCM;
export const AUDIO_CAP_OPUS = CODEC_NAME_OPUS;

export const CLIENT = {
  Ready: "client-ready",
  SendText: "send-text",
  Message: "client-message",
  Disconnect: "disconnect-bot",
} as const;

export const SERVER = {
  BotReady: "bot-ready",
  UserTranscription: "user-transcription",
  BotLLMStarted: "bot-llm-started",
  BotLLMText: "bot-llm-text",
  BotLLMStopped: "bot-llm-stopped",
  UserStartedSpeaking: "user-started-speaking",
  UserStoppedSpeaking: "user-stopped-speaking",
  BotStartedSpeaking: "bot-started-speaking",
  BotStoppedSpeaking: "bot-stopped-speaking",
  BotTTSStarted: "bot-tts-started",
  BotTTSText: "bot-tts-text",
  BotTTSStopped: "bot-tts-stopped",
  ServerMessage: "server-message",
  Error: "error",
} as const;

/** What a "server-message" is about. */
export const SRV_MSG = {
  WordBoundary: "word-boundary",
  SentenceBoundary: "sentence-boundary",
  Viseme: "viseme",
  LipSyncConfig: "lip-sync-config",
  TurnComplete: "turn-complete",
  Cooldown: "cooldown",
  PlanCreated: "plan-created",
  PlanUpdated: "plan-updated",
  BoardUpdated: "board-updated",
  RouteDecision: "route-decision",
  CacheState: "cache-state",
  Interrupted: "interrupted",
  InterruptRejected: "interrupt-rejected",
  Status: "status",
  TurnStarted: "turn-started",
  PendingUserTranscript: "pending-user-transcript",
  TextTurnAccepted: "text-turn-accepted",
  ConversationEnded: "conversation-ended",
  ASREnded: "asr-ended",
  ToolStatus: "tool-status",
  Audio: "audio",
  SystemTip: "system-tip",
} as const;

/** What a "client-message" is about. */
export const CLI_MSG = {
  Interrupt: "interrupt",
  Cancel: "cancel",
  BufferStatus: "buffer-status",
  UserActivity: "user-activity",
  SubmitInteraction: "submit-interaction",
} as const;

/** Turn by turn over requests, or one socket for the whole conversation. */
export const MODE = { Message: "message", Realtime: "realtime" } as const;
export type VoiceMode = (typeof MODE)[keyof typeof MODE];

export const RUNTIME = { Chat: "chat", Live: "live" } as const;

/** As it came: readers are in `recordReader`. */
export type MessageData = Record<string, unknown>;

export interface RtviEnvelope {
  label: string;
  type: string;
  data?: MessageData;
}

/**
 * Only t is checked by isServerMessage; the other fields have these types by assertion.
 */
interface ServerMessageData extends MessageData {
  t: string;
  turnId?: string;
  streamId?: string;
  d?: MessageData;
}

const envelope = (type: string, data?: MessageData): RtviEnvelope => ({ label: LABEL_RTVI, type, data });

/**
 * The given fields are spread last, so a protocolVersion among them would replace the constant.
 */
export const clientReady = (fields: MessageData): RtviEnvelope =>
  envelope(CLIENT.Ready, { protocolVersion: PROTOCOL_VERSION, ...fields });

export const sendText = (payload: { text: string; turnId: string; streamId?: string }): RtviEnvelope =>
  envelope(CLIENT.SendText, payload);

/** What has no value is left out of the text that is sent. */
export const clientMessage = (
  t: string,
  turnId?: string,
  streamId?: string,
  d?: unknown,
  reason?: string,
): RtviEnvelope => envelope(CLIENT.Message, { t, turnId, streamId, reason, d });

/**
 * d is passed as undefined to reach the last parameter, reason, and so leaves no key in the JSON.
 */
export const interrupt = (turnId?: string, streamId?: string, reason?: string): RtviEnvelope =>
  clientMessage(CLI_MSG.Interrupt, turnId, streamId, undefined, reason);

/**
 * A null or missing playing becomes undefined and is left out, while false is sent, because ??
 * replaces only null and undefined.
 */
export const bufferStatus = (
  bufferSeconds: number,
  turnId?: string,
  streamId?: string,
  playing?: boolean | null,
): RtviEnvelope =>
  clientMessage(CLI_MSG.BufferStatus, turnId, streamId, { bufferSeconds, playing: playing ?? undefined });

export const submitInteraction = (payload: unknown): RtviEnvelope =>
  clientMessage(CLI_MSG.SubmitInteraction, undefined, undefined, payload);

export const cancel = (): RtviEnvelope => clientMessage(CLI_MSG.Cancel);
export const userActivity = (): RtviEnvelope => clientMessage(CLI_MSG.UserActivity);
export const disconnect = (): RtviEnvelope => envelope(CLIENT.Disconnect);

export const isServerMessage = ({ type, data }: RtviEnvelope): boolean =>
  type === SERVER.ServerMessage && typeof data?.t === "string";

export const serverMessageData = (message: RtviEnvelope): ServerMessageData | null =>
  isServerMessage(message) ? (message.data as ServerMessageData) : null;

export interface AudioFrame {
  seq: number;
  codec: number;
  payload: Uint8Array;
}

/** The payload is a part of the given bytes, not a copy. */
export function parseAudioFrame(frame: Uint8Array | ArrayBuffer): AudioFrame | null {
  const bytes = frame instanceof Uint8Array ? frame : new Uint8Array(frame);
  // Exactly 5 bytes are still a frame, with an empty payload; 4 give null.
  if (bytes.length < AUDIO_FRAME_HEADER_LEN) return null;
  // The offset is needed when the bytes are a view into a larger buffer; without it the header
  // would be read from that buffer's start.
  const header = new DataView(bytes.buffer, bytes.byteOffset, AUDIO_FRAME_HEADER_LEN);
  return {
    seq: header.getUint32(0),
    codec: header.getUint8(4),
    payload: bytes.subarray(AUDIO_FRAME_HEADER_LEN),
  };
}

export function buildAudioFrame(seq: number, codec: number, payload: Uint8Array): Uint8Array<ArrayBuffer> {
  // A new buffer, so the header view can begin at 0 and later changes to payload do not reach the
  // frame.
  const bytes = new Uint8Array(AUDIO_FRAME_HEADER_LEN + payload.length);
  const header = new DataView(bytes.buffer);
  // DataView writes big-endian unless told otherwise, just as parseAudioFrame reads. Numbers past
  // 32 bits wrap: 4294967552 is stored as 256.
  header.setUint32(0, seq);
  header.setUint8(4, codec);
  bytes.set(payload, AUDIO_FRAME_HEADER_LEN);
  return bytes;
}

export const LIP_SYNC_VERSION = 1;
const LIP_SYNC_INPUTS = ["visemes", "wordTimings", "none"] as const;
type LipSyncInput = (typeof LIP_SYNC_INPUTS)[number];

/** How the avatar's mouth is moved. Version 0 stands for a configuration that the app does not understand. */
export interface LipSyncConfig {
  version: 0 | 1;
  input: LipSyncInput;
}

export function parseLipSyncConfig(value: unknown): LipSyncConfig {
  // Null and undefined become an empty object, and a plain string simply has no such properties.
  // Both then fall to version 0.
  const { version, input } = (value ?? {}) as { version?: unknown; input?: unknown };
  const known = LIP_SYNC_INPUTS.find((name) => name === input);
  // Both must fit: version 2 with "visemes" and version 1 with "lips" each give version 0 and
  // "none".
  return version === LIP_SYNC_VERSION && known
    ? { version: LIP_SYNC_VERSION, input: known }
    : { version: 0, input: "none" };
}

export const lipSyncInput = (value: unknown): LipSyncInput => parseLipSyncConfig(value).input;

/**
 * The bounds count as inside, and the whole-number test turns down 21.5 and NaN.
 */
const isWithin = (id: number, first: number, last: number) =>
  Number.isInteger(id) && id >= first && id <= last;

export const isBaseVisemeId = (id: number): boolean => isWithin(id, 0, 21);
export const isAvatarVisemeId = (id: number): boolean => isWithin(id, 0, 31) && id !== 27;

/**
 * satisfies checks that the key exists among the messages and keeps its literal type.
 */
export const VOICE_SERVICE_BUSY_KEY = "voice_error_service_busy" satisfies MessageKey;

const BUSY_CODES = ["STT_UNAVAILABLE", "AT_CAPACITY"];
const BUSY_REASONS = [
  "stt_unavailable",
  "stt_rate_limited",
  "stt_capacity_exceeded",
  "stt_failed",
  "continuous_stt_failed",
];
/**
 * Both are in BUSY_REASONS too, so a capacity error known by its reason is also a busy service.
 */
const CAPACITY_REASONS = ["stt_rate_limited", "stt_capacity_exceeded"];

/**
 * Codes are compared in upper case and reasons in lower, as the lists above are written: "
 * at_capacity " is read as "AT_CAPACITY", and null as an empty string, which is in none of them.
 */
const readCode = (code?: string | null) => (code ?? "").trim().toUpperCase();
const readReason = (reason?: string | null) => (reason ?? "").trim().toLowerCase();

/**
 * One match is enough: an unknown code with the reason "stt_failed" is busy.
 */
export const isVoiceServiceBusy = (code?: string | null, reason?: string | null): boolean =>
  BUSY_CODES.includes(readCode(code)) || BUSY_REASONS.includes(readReason(reason));

/**
 * Narrower than isVoiceServiceBusy: "stt_failed" and "STT_UNAVAILABLE" do not count here.
 */
export const isSttCapacityError = (code?: string | null, reason?: string | null): boolean =>
  readCode(code) === "AT_CAPACITY" || CAPACITY_REASONS.includes(readReason(reason));

/** What the tutor is said to be doing while a tool runs. */
const TOOL_ACTIONS = new Map<string, MessageKey>([
  ["learning_plan.configure", "voice_tool_action_learning_plan_configure"],
  ["learning_plan.complete_point", "voice_tool_action_learning_plan_complete_point"],
  ["learning_plan.get", "voice_tool_action_learning_plan_get"],
  ["learner_profile.update", "voice_tool_action_learner_profile_update"],
  ["practice_reminder.set", "voice_tool_action_practice_reminder_set"],
  ["voice_session.end", "voice_tool_action_voice_session_end"],
  ["blackboard.set", "voice_tool_action_blackboard_set"],
]);

export function toolActionKeyFor(toolProviderKey: unknown, toolName: unknown): MessageKey | null {
  // Trims but keeps the case, so " blackboard " and "set" find "blackboard.set" while "Blackboard"
  // does not. A missing provider gives ".set", which is not in the map, hence null.
  const [provider, tool] = [toolProviderKey, toolName].map((name) => String(name ?? "").trim());
  return TOOL_ACTIONS.get(`${provider}.${tool}`) ?? null;
}
