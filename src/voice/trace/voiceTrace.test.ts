/*
 * Covers the log, the trace and the sound counters together. The log must hold no spoken words,
 * while the trace may show short ones. The trace lives in module state that the tests share, and
 * it fills only where `IS_DEBUG_ENABLED` is true.
 */
import { getRecentDiagnosticEntries } from "@/services/diagnostics/log";
import { type AudioSummary, VoiceAudioCounters } from "./audioCounters";
import { structureOf } from "./reducePayload";
import {
  clearVoiceTrace,
  formatVoiceTraceJsonl,
  getVoiceTraceEntries,
  markVoiceTrace,
  recordVoiceEnvelope,
  setVoiceTraceEnabled,
} from "./voiceTrace";

const lastLogged = () => getRecentDiagnosticEntries()[0];

test("a message is logged by its names and lengths, and traced as it came", () => {
  const data = { t: "word-boundary", turnId: "a", d: { text: "hello" } };
  recordVoiceEnvelope({ label: "rtvi-ai", type: "server-message", data });
  expect(lastLogged()).toMatchObject({
    category: "voice.protocol",
    event: "word-boundary",
    data: { protocol: "ws", label: "rtvi-ai", type: "word-boundary", turnId: "a", textLength: 5 },
  });
  expect(JSON.stringify(lastLogged())).not.toContain("hello");
  expect(getVoiceTraceEntries()[0]).toMatchObject({ summary: "server-message:word-boundary", data });

  // With neither type nor data the event falls back to a fixed name, and nothing throws.
  recordVoiceEnvelope({} as never);
  expect(lastLogged()?.event).toBe("ws_envelope");
});

test("what was said never gets into the log, however deep it lies", () => {
  // The code has 65 characters, one more than a name may have, so only its length remains. Items
  // of a list are judged by the list's key, which keeps "a" under `userId`. The value of `e` lies
  // at depth 5, where the descent ends.
  expect(
    structureOf({
      message: "too fast",
      reason: "too_many",
      code: "x".repeat(65),
      userId: ["a"],
      deep: { b: { c: { d: { e: {} } } } },
      onDone() {},
    }),
  ).toEqual({
    message: "<str len=8>",
    reason: "too_many",
    code: "<str len=65>",
    userId: ["a"],
    deep: { b: { c: { d: { e: "<max-depth>" } } } },
    onDone: "<function>",
  });
});

test("the trace keeps the latest 800 steps and can be switched off", () => {
  clearVoiceTrace();
  // Makes 801 steps, so step 0 drops out and step 1 is the oldest left.
  for (let step = 0; step <= 800; step += 1) markVoiceTrace(`step ${step}`, { text: "x".repeat(201) });
  expect(getVoiceTraceEntries()).toHaveLength(800);
  const lines = formatVoiceTraceJsonl().split("\n");
  expect(JSON.parse(lines[0] ?? "")).toMatchObject({ label: "step 1", data: { text: "<str len=201>" } });
  expect(formatVoiceTraceJsonl(({ label }) => label === "step 800")).toBe(lines[799]);
  setVoiceTraceEnabled(false);
  markVoiceTrace("unseen");
  expect(getVoiceTraceEntries()[0]?.label).toBe("step 800");
  // Switched on again because the flag outlives the test.
  setVoiceTraceEnabled(true);
});

test("frames are summed up when something new becomes of them, and every five seconds", () => {
  const summaries: AudioSummary[] = [];
  const counters = new VoiceAudioCounters((summary) => summaries.push(summary));
  counters.reset(1000);
  // The frame is stamped before the start at 1000, so its delay is held at 0. Being the first of
  // its kind it is summed up at once, which sets the last summary to 900.
  counters.record("forwarded", 10, 1, 0, 900);
  // 5899 - 900 is 4999, one short of the interval; the next frame reaches 5000 and triggers it.
  counters.record("forwarded", 10, 2, 0, 5899);
  counters.record("forwarded", 10, 3, 0, 5900);
  counters.record("no_sink", 5, 4, 1, 5901);
  expect(summaries.map(({ reason, frames }) => [reason, frames])).toEqual([
    ["forwarded", 1],
    ["interval", 3],
    ["no_sink", 4],
  ]);
  // 5901 - 1000 gives 4901 ms, and three frames of 10 bytes plus one of 5 give 35.
  expect(summaries[2]).toEqual({
    reason: "no_sink",
    elapsedMs: 4901,
    frames: 4,
    bytes: 35,
    dispositions: { forwarded: 3, no_sink: 1 },
    firstFrameDelayMs: 0,
    lastSeq: 4,
    lastCodec: 1,
  });
});
