/*
 * Reduces a message to its names, its `final` flag and the lengths of its texts, so that it can be
 * logged without its words.
 */
import { isRecord } from "@/services/isRecord";
import { type RtviEnvelope, SERVER } from "@/voice/protocol";

const NAMES = ["turnId", "streamId", "sessionId", "conversationId", "stage", "code", "phase"];
const TEXTS = {
  textLength: "text",
  pendingLength: "pendingText",
  inputChars: "userText",
  outputChars: "aiText",
};
const LONGEST_NAME = 160;

/** What a message is about, without what is said in it. */
export function summarizeVoiceEnvelope({ type, data }: RtviEnvelope): Record<string, unknown> {
  const outer = isRecord(data) ? data : {};
  // A server message wraps its real content in `d`; for other types the outer and inner record are
  // the same.
  const inner = type !== SERVER.ServerMessage ? outer : isRecord(outer.d) ? outer.d : {};
  const summary: Record<string, unknown> = {};
  for (const name of NAMES) {
    // The wrapper's own name wins, and the content fills in what it lacks.
    const value = outer[name] ?? inner[name];
    if (typeof value === "string") summary[name] = value.slice(0, LONGEST_NAME);
  }
  if (typeof inner.final === "boolean") summary.final = inner.final;
  for (const [name, field] of Object.entries(TEXTS)) {
    const text = inner[field];
    if (typeof text === "string") summary[name] = text.length;
  }
  return summary;
}
