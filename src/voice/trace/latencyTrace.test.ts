/*
 * Drives the trace with a hand-set clock and checks the single line it logs.
 */
import { createVoiceLatencyTrace } from "./latencyTrace";

test("the steps to a reply are written down once, with their distance from the wish", () => {
  const log = jest.fn();
  let now = 1000;
  const trace = createVoiceLatencyTrace({ mode: "practice", now: () => now, log });
  trace.mark("t_intent");
  now = 1850;
  trace.mark("t_first_audio");
  trace.setMeta({ codec_up: "pcm", path: "?" });
  now = 2000;
  // Comes too late to count: the first mark at 1850 stays, and 1850 - 1000 gives the distance 850.
  trace.mark("t_first_audio");
  // The path given here replaces the "?" set before.
  trace.flush({ path: "stt_text" });
  trace.flush();
  expect(log.mock.calls).toEqual([
    [
      "voice_latency",
      {
        mode: "practice",
        codec_up: "pcm",
        path: "stt_text",
        t_intent: 1000,
        t_first_audio: 1850,
        d_first_audio: 850,
      },
    ],
  ]);
});
