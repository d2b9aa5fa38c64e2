/*
 * Drives the capture machine with a scripted clock and a fake device, so takes of 90 seconds need
 * no real time. Tests replace functions on the device, speak single bytes as chunks, and look at
 * the last state, the requests sent, the reports and the leases still held. Several of them hold a
 * promise open to let something else happen during a wait.
 */
import type { AudioLease, AudioLeaseLifecycle } from "@/audio/audioLease";
import type { PcmChunkConsumer } from "@/audio/recorder/recorderOptions";
import type { ExpressTranscribeRequest } from "@/features/stories/express/api";
import { scriptedClock, settled } from "@/platform/scriptedClock";
import { createVoiceCapture, NOTHING_CAPTURED } from "./voiceCapture";

/**
 * Gives each test a machine of its own, already open, so that spoken chunks reach it.
 */
function openCapture() {
  const clock = scriptedClock();
  let state = NOTHING_CAPTURED;
  let consumer: PcmChunkConsumer | null = null;
  let lastLease = 0;
  // Leases that have been acquired and not yet released; a size of 0 means the microphone was
  // given back.
  const held = new Map<number, AudioLeaseLifecycle>();
  const sent: ExpressTranscribeRequest[] = [];
  const reports: string[] = [];
  // Mutable on purpose: the services look these up at each call, so a test can swap them after the
  // machine has been made.
  const device = {
    isOn: false,
    isAllowed: async () => true,
    hasEncoder: true,
    encode: async (pcm: Uint8Array) => [pcm],
    // The spaces around the answer show that the transcript is trimmed.
    write: async (_request: ExpressTranscribeRequest): Promise<string> => " I like tea. ",
  };
  const capture = createVoiceCapture(
    {
      clock,
      ensureGranted: () => device.isAllowed(),
      recorder: {
        async start() {
          device.isOn = true;
        },
        async stop() {
          device.isOn = false;
        },
        setOnPcmChunk: (next) => {
          consumer = next;
        },
      },
      async acquireAudio(profile, lifecycle) {
        lastLease += 1;
        held.set(lastLease, lifecycle);
        return { id: lastLease, profile, actor: "express", transitionEpoch: lastLease };
      },
      async releaseAudio({ id }: AudioLease) {
        held.delete(id);
      },
      isAudioOwner: ({ id }) => held.has(id),
      encoder: {
        prepare: async () => device.hasEncoder,
        encode: (pcm) => device.encode(pcm),
        reset: async () => {},
        destroy: async () => {},
      },
      transcribe(request) {
        sent.push(request);
        return device.write(request);
      },
      keepSound: async () => "cache/take.wav",
      createPlayer: () => ({ play: () => true, dispose() {} }),
      captureContext: () => ({}),
      report: (errorCode, operation) => reports.push(`${errorCode} ${operation}`),
      log() {},
    },
    (next) => {
      state = next;
    },
  );
  capture.open();
  return {
    capture,
    clock,
    device,
    sent,
    reports,
    held,
    // A function, since `state` is replaced with each change and a copied value would grow old.
    now: () => state,
    /** Somebody takes the microphone away. */
    preempt() {
      // The lease goes first, so the machine no longer owns the audio when it hears of the loss.
      // With nothing held the defaults make this do nothing.
      const [[id, lifecycle] = []] = held;
      held.delete(id ?? 0);
      lifecycle?.onPreempt("background");
      void lifecycle?.quiesce();
    },
    async speak(ms: number, ...bytes: number[]) {
      // Each byte becomes a chunk of its own, and all of them arrive before the clock moves.
      for (const byte of bytes) consumer?.(Uint8Array.of(byte), 0, 16_000);
      await clock.pass(ms);
    },
  };
}

// Chunk 1 is encoded later than 2 and 3 could be, yet its packet must stay in front. Bytes 1, 2
// and 3 are "AQ==", "Ag==" and "Aw==" in base64.
test("a take is sent packet by packet, in order, and comes back as a text to correct", async () => {
  const { capture, speak, device, sent, now, held } = openCapture();
  // The first chunk takes longest.
  device.encode = async (pcm) => {
    if (pcm[0] === 1) await settled();
    return [pcm];
  };
  await capture.start();
  await speak(2500, 1, 2, 3);
  expect(now()).toMatchObject({ phase: "recording", elapsedMs: 2500 });
  await capture.stop();
  expect(sent).toEqual([{ codec: "opus", sampleRate: 16_000, opusFrames: ["AQ==", "Ag==", "Aw=="] }]);
  expect(now()).toMatchObject({ phase: "review", transcript: "I like tea.", durationMs: 2500, pcmBytes: 3 });
  expect([device.isOn, held.size]).toEqual([false, 0]);
});

// In the second case packet 1 exists before byte 2 fails. It is thrown away, and the raw bytes 1,
// 2, 3 go together as "AQID".
test.each(["without an encoder", "whose encoder fails on the way"])("a take %s goes whole", async (how) => {
  const { capture, speak, device, sent } = openCapture();
  device.hasEncoder = how !== "without an encoder";
  device.encode = async ([byte = 0]) => {
    if (byte === 2) throw new Error("lost");
    return [Uint8Array.of(byte)];
  };
  await capture.start();
  await speak(3000, 1, 2, 3);
  await capture.stop();
  expect(sent).toEqual([{ codec: "pcm", sampleRate: 16_000, pcmBase64: "AQID" }]);
});

// 1900 ms is under the 2000 ms minimum. In the second take the tick at 90,000 ms calls stop, and
// the error of the first take is gone because a new start clears it.
test("a short take is not sent, and a long one ends by itself", async () => {
  const { capture, speak, sent, now } = openCapture();
  await capture.start();
  await speak(1900, 1);
  await capture.stop();
  expect(now()).toMatchObject({ phase: "idle", error: "express_voice_min_duration" });
  expect(sent).toHaveLength(0);

  await capture.start();
  await speak(90_100, 1);
  expect(now()).toMatchObject({ phase: "review", warning: "express_voice_auto_stopped", error: null });
  expect(sent).toHaveLength(1);
});

// Both failures carry the HTTP client's own code outside. Just the first has a service code in its
// body; in the second that is a transport code too, so the general warning is shown.
test.each([
  ["AT_CAPACITY", "voice_error_service_busy"],
  ["ERR_BAD_RESPONSE", "express_voice_transcribe_failed"],
])("after a failure with %s the learner can type", async (code, warning) => {
  const { capture, speak, device, now, reports } = openCapture();
  device.write = () =>
    Promise.reject(
      Object.assign(new Error("503"), { code: "ERR_BAD_RESPONSE", response: { data: { errorCode: code } } }),
    );
  await capture.start();
  await speak(3000, 1);
  await capture.stop();
  expect(now()).toMatchObject({ phase: "review", transcript: "", warning, pcmBytes: 1 });
  expect(reports).toEqual(["EXPRESS_TRANSCRIBE_FAILED express_transcribe"]);
});

// The answer is held back until reset has forgotten the take, so it finds another state than the
// one it was asked for.
test("a transcript that was cancelled changes nothing when it comes", async () => {
  const { capture, speak, device, now } = openCapture();
  let answer = (_text: string) => {};
  device.write = () =>
    new Promise((resolve) => {
      answer = resolve;
    });
  await capture.start();
  await speak(3000, 1);
  const stopped = capture.stop();
  await settled();
  expect(now().phase).toBe("transcribing");
  capture.reset();
  answer("Too late.");
  await stopped;
  expect(now()).toMatchObject({ phase: "idle", transcript: "" });
});

// Closing comes before the permission does. The start must then end without acquiring a lease or
// turning the recorder on.
test("whoever leaves while the device asks for the microphone leaves it closed", async () => {
  const { capture, device, held } = openCapture();
  let allow = (_isAllowed: boolean) => {};
  device.isAllowed = () =>
    new Promise((resolve) => {
      allow = resolve;
    });
  const started = capture.start();
  capture.close();
  allow(true);
  await started;
  expect([device.isOn, held.size]).toEqual([false, 0]);
});

// Covers a loss in both phases: while recording the take is dropped, and while stopping the phase
// turns idle so that a new start is accepted. The old stop then finds a newer take and sends
// nothing, so byte 3 arrives alone.
test("a microphone that is taken away ends the take in silence, and the next one has nothing of it", async () => {
  const { capture, speak, preempt, sent, now, reports } = openCapture();
  await capture.start();
  await speak(3000, 1);
  preempt();
  expect(now()).toMatchObject({ phase: "idle", error: null });
  await capture.start();
  await speak(3000, 2);
  // This time while the take is being ended.
  const stopped = capture.stop();
  preempt();
  await capture.start();
  await speak(3000, 3);
  await stopped;
  await capture.stop();
  expect(sent.map((request) => "opusFrames" in request && request.opusFrames)).toContainEqual(["Aw=="]);
  expect(now()).toMatchObject({ phase: "review", durationMs: 3000 });
  expect(reports).toEqual([]);
});

// A refusal is an answer and not a failure: a notice is shown, with no error and no report.
test("a refused microphone says where it can be allowed", async () => {
  const { capture, device, now, reports } = openCapture();
  device.isAllowed = async () => false;
  await capture.start();
  expect(now()).toMatchObject({ phase: "idle", showsMicNotice: true, error: null });
  expect(reports).toEqual([]);
});
