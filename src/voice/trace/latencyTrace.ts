/*
 * Collects named moments and extra facts, then logs them together in one line. `mark` and
 * `setMeta` may come in any order, but must come before `flush`, since what arrives later is never
 * written.
 */
import { logVoiceDebug } from "@/audio/voiceLog";

interface LatencyTraceOptions {
  mode: "practice" | "realtime";
  sessionId?: string;
  now?(): number;
  log?(event: string, data: Record<string, unknown>): void;
}

export type VoiceLatencyTrace = ReturnType<typeof createVoiceLatencyTrace>;

/** Measures how long the steps to a reply take, from the moment the learner wanted one. Written down once. */
export function createVoiceLatencyTrace({
  mode,
  sessionId,
  now = Date.now,
  log = logVoiceDebug,
}: LatencyTraceOptions) {
  const marks = new Map<string, number>();
  const meta: Record<string, unknown> = { mode, ...(sessionId && { sessionId }) };
  let isFlushed = false;

  return {
    /** The first time counts. */
    mark(name: `t_${string}`) {
      if (!marks.has(name)) marks.set(name, now());
    },
    setMeta(fields: Record<string, unknown>) {
      Object.assign(meta, fields);
    },
    flush(extra: Record<string, unknown> = {}) {
      if (isFlushed) return;
      isFlushed = true;
      const intent = marks.get("t_intent");
      const since = [...marks].flatMap(([name, at]) => {
        // With the intent at 1000, `t_first_audio` at 1850 also yields `d_first_audio` 850.
        // Without an intent only the times themselves are logged.
        const distance =
          intent === undefined || name === "t_intent" ? [] : [[`d_${name.slice(2)}`, at - intent]];
        return [[name, at], ...distance];
      });
      // Later spreads win: `extra` over the meta fields, and the marks over both.
      log("voice_latency", { ...meta, ...extra, ...Object.fromEntries(since) });
    },
  };
}
