/*
 * Drives the voice recorder with scripted devices and a clock moved by hand, and checks what it
 * tells its consumer, the views and the log. `setUp` builds the recorder around a fake plain
 * microphone and a fake call microphone, whose starts and stops both land in `told`. A test starts
 * the recorder with a lease, sends sound or a loss in through `hear`, `lose` or `hearCall`, and
 * moves time with `clock.pass`. Replacing `device.start` or `device.stop` holds a step open or
 * makes it fail.
 */
import type { AudioLease, AudioSessionProfile } from "@/audio/audioLease";
import { getVoiceInputVolumeSnapshot, getVoiceInputWaveformSnapshot } from "@/audio/levelStore";
import { scriptedClock, settled } from "@/platform/scriptedClock";
import type { MicDataEvent, PcmStreamPlayer } from "@/platform/sound/pcmAudio";
import { encodeBase64 } from "@/platform/storage/base64";
import { createVoiceRecorder } from "./recorder";
import { NOT_RECORDING, type VoiceRecorderOptions } from "./recorderOptions";

/**
 * 1024 samples, or 2048 bytes, that swing between -3000 and 3000, so the loudness is exactly 3000.
 */
const VOICE = new Uint8Array(Int16Array.from({ length: 1024 }, (_, at) => (at % 2 ? 3000 : -3000)).buffer);

const leaseFor = (profile: AudioSessionProfile, id = 1): AudioLease => ({
  id,
  profile,
  actor: "test",
  transitionEpoch: id * 10,
});

/** A recorder whose devices do what the test says. */
function setUp(options: VoiceRecorderOptions = {}) {
  const clock = scriptedClock();
  const told: string[] = [];
  const log: { event: string; data: Record<string, unknown> }[] = [];
  const reports: string[] = [];
  const failures: string[] = [];
  const heard: [bytes: number, rms: number, rate: number][] = [];
  // Read at the moment of use, so a test can change the owner or swap a step while the recorder
  // runs. A lease is current while its id equals `ownerId`.
  const device = {
    ownerId: 1,
    start: async () => {},
    stop: async () => {},
    engineGeneration: 7,
  };
  // These do nothing until the recorder registers its own callbacks with the fake devices.
  let hear: (base64: string) => void = () => {};
  let lose: (reason: string) => void = () => {};
  let hearCall: (event: MicDataEvent) => void = () => {};
  let callGeneration = 0;
  let state = NOT_RECORDING;

  const tellDevice = async (step: "start" | "stop") => {
    // Noted before the device acts, so a step that fails or hangs is listed too.
    told.push(step);
    await device[step]();
  };
  const player = {
    addListener(_name: string, listener: typeof hearCall) {
      hearCall = listener;
      return { remove: () => (hearCall = () => {}) };
    },
    async startMicCaptureWithMode(sampleRate: number, _mode: string, _epoch: number, generation: number) {
      // Kept before the device opens, so that a sound sent during the start already carries the
      // right generation.
      callGeneration = generation;
      await tellDevice("start");
      return { sampleRate, engineGeneration: device.engineGeneration, nativeStartMs: 5 };
    },
    stopMicCapture: () => tellDevice("stop"),
  } as unknown as PcmStreamPlayer;

  const recorder = createVoiceRecorder(
    {
      isLeaseCurrent: ({ id }) => id === device.ownerId,
      player,
      plainRecorder: {
        init: () => {},
        on: (_event, onData, onLost) => {
          hear = onData;
          lose = onLost;
        },
        start: () => tellDevice("start"),
        stop: () => tellDevice("stop"),
      },
      log: (event, data) => log.push({ event, data }),
      report: ({ errorCode }) => reports.push(errorCode),
      clock,
      monotonicNow: clock.now,
    },
    {
      onPcmChunk: (pcm, rms, rate) => heard.push([pcm.length, rms, rate]),
      // The clock begins at 1,000,000, so this gives the milliseconds since the test began.
      onCaptureFailed: (reason) => failures.push(`${reason} at ${clock.now() - 1_000_000}`),
      ...options,
    },
    (next) => {
      state = next;
    },
  );
  return {
    recorder,
    clock,
    device,
    told,
    log,
    reports,
    failures,
    heard,
    state: () => state,
    hear: (pcm: Uint8Array) => hear(encodeBase64(pcm)),
    hearNoise: (text: string) => hear(text),
    lose: (reason: string) => lose(reason),
    // Unchanged, the event fits lease 1, whose epoch is 10, and the latest start. A test alters
    // one field to make it foreign.
    hearCall: (change: Partial<MicDataEvent> = {}) =>
      hearCall({
        base64: encodeBase64(VOICE),
        bytes: VOICE.length,
        sampleRate: 16_000,
        transitionEpoch: 10,
        recorderGeneration: callGeneration,
        engineGeneration: 7,
        ...change,
      }),
  };
}

test("a microphone that is taken away ends its own recording, once", async () => {
  const { recorder, hear, lose, failures } = setUp();
  await recorder.start(leaseFor("capture"));
  hear(VOICE);
  lose("microphone disconnected");
  // The second loss finds the recording already failed and is not told again.
  lose("microphone disconnected");
  expect(failures).toEqual(["microphone disconnected at 0"]);
  await recorder.stop();
  await recorder.start(leaseFor("capture"));
  await recorder.stop();
  // Both recordings have been stopped by now, so a late loss concerns nobody.
  lose("microphone disconnected");
  expect(failures).toHaveLength(1);
});

test("a voice reaches the consumer and the views until the recorder is stopped", async () => {
  const onMaxDurationReached = jest.fn();
  const { recorder, clock, heard, hear, state, log, told } = setUp({
    maxDurationMs: 1000,
    enableWaveform: true,
    onMaxDurationReached,
  });
  expect(await recorder.start(leaseFor("capture"), { mode: "practice" })).toBe(16_000);
  hear(VOICE);
  expect(heard).toEqual([[2048, 3000, 16_000]]);
  expect(state()).toMatchObject({ isRecording: true, micVolume: getVoiceInputVolumeSnapshot() });
  // 3000 of 32768 is about -20.8 dB, which `pcm16RmsToVisualLevel` turns into about 0.98.
  expect(state().micVolume).toBeGreaterThan(0.9);
  expect(Math.max(...getVoiceInputWaveformSnapshot())).toBeGreaterThan(0.5);

  await clock.pass(5000);
  // Reaching the limit of 1000 ms is told once but does not end the recording; stopping is up to
  // the consumer.
  expect(state().recordingDurationMs).toBe(5000);
  expect(onMaxDurationReached).toHaveBeenCalledTimes(1);
  // A start with the lease that is already recording answers with its rate and leaves the device
  // alone, as `told` shows below.
  expect(await recorder.start(leaseFor("capture"))).toBe(16_000);

  await recorder.stop();
  // A chunk that arrives after the stop must neither reach the consumer nor raise the published
  // levels again.
  hear(VOICE);
  expect(heard).toHaveLength(1);
  expect(told).toEqual(["start", "stop"]);
  expect(state()).toEqual(NOT_RECORDING);
  expect(getVoiceInputVolumeSnapshot()).toBe(0);
  expect(Math.max(...getVoiceInputWaveformSnapshot())).toBe(0);
  expect(log.every(({ data }) => data.mode === "practice")).toBe(true);
});

test("without the volume meter only the published level moves", async () => {
  const { recorder, hear, state } = setUp({ enableVolumeMeter: false });
  await recorder.start(leaseFor("capture"));
  hear(VOICE);
  // The recorder's own state stays at 0, while views that subscribe to the level store still see
  // the voice.
  expect(state().micVolume).toBe(0);
  expect(getVoiceInputVolumeSnapshot()).toBeGreaterThan(0.9);
  await recorder.stop();
});

describe("a microphone that gives nothing", () => {
  test.each<[string, AudioSessionProfile, boolean, string, number]>([
    ["no chunk at all", "capture", false, "recorder health exhausted at 6000", 1],
    ["only empty chunks", "processed-capture", true, "recorder captured empty audio at 2700", 2],
    ["silence in a call", "call-duplex", false, "recorder health exhausted at 20000", 0],
  ])(
    "%s is told once, after what can be tried",
    async (_case, profile, sendsEmpty, failure, restarts) => {
      const { recorder, clock, hear, told, failures } = setUp();
      await recorder.start(leaseFor(profile));
      // Runs past the slowest row, which gives up at 20,000 ms, so a failure told twice would show
      // up.
      for (let ms = 0; ms < 25_000; ms += 100) {
        if (sendsEmpty) hear(new Uint8Array(0));
        await clock.pass(100);
      }
      expect(failures).toEqual([failure]);
      // The first start is counted along with the restarts; a call is not restarted at all.
      expect(told.filter((step) => step === "start")).toHaveLength(1 + restarts);
    },
    20_000,
  );

  test("that speaks after the restart is well again", async () => {
    const { recorder, clock, hear, heard, failures, log } = setUp();
    await recorder.start(leaseFor("capture"));
    // Later than the restart at 3000 ms and earlier than the failure at 6000 ms. One chunk of
    // voice in between is enough to keep the long silence that follows from counting as a fault.
    await clock.pass(3500);
    hear(VOICE);
    await clock.pass(60_000);
    expect(failures).toEqual([]);
    expect(heard).toHaveLength(1);
    expect(log.filter(({ event }) => event === "recorder_health_restart")).toHaveLength(1);
  });

  test("is not started again once the recording has been stopped", async () => {
    const { recorder, clock, device, told } = setUp();
    await recorder.start(leaseFor("capture"));
    let finishStop = () => {};
    // Every stop gets a promise of its own, and `finishStop` ends the latest one. That is why it
    // is called twice below: for the restart's stop, then for the recorder's.
    device.stop = () => new Promise<void>((resolve) => (finishStop = resolve));
    await clock.pass(3000);
    // Comes while the restart is waiting for its stop. The restart must notice this before it
    // opens the microphone again, so `told` holds no second "start".
    const stopped = recorder.stop();
    finishStop();
    await settled();
    finishStop();
    await stopped;
    expect(told).toEqual(["start", "stop", "stop"]);
  });
});

describe("presses that overtake each other", () => {
  test("one start at a time, and none during a stop", async () => {
    const { recorder, device } = setUp();
    const first = recorder.start(leaseFor("capture"));
    // An equal lease joins the start under way and gets the very same promise; another lease is
    // turned away.
    expect(recorder.start(leaseFor("capture"))).toBe(first);
    await expect(recorder.start(leaseFor("capture", 2))).rejects.toThrow("start already in progress");
    await first;
    // Lease 2 is refused because `ownerId` is still 1.
    await expect(recorder.start(leaseFor("capture", 2))).rejects.toThrow("lease is not current");
    const stopped = recorder.stop();
    expect(recorder.stop()).toBe(stopped);
    await expect(recorder.start(leaseFor("capture"))).rejects.toThrow("stop in progress");
    await stopped;
    // Lease 1 is still current here, so it is the profile that is refused.
    await expect(recorder.start(leaseFor("playback"))).rejects.toThrow("requires a capture audio lease");
    device.ownerId = 2;
    await recorder.start(leaseFor("capture", 2));
  });

  test.each<[string, AudioSessionProfile, Error | null]>([
    ["stop", "capture", null],
    ["loss of the lease", "capture", null],
    ["stop", "call-duplex", null],
    ["stop", "call-duplex", new Error("the microphone was stopped while it started")],
  ])("a %s while the microphone of a %s opens ends the start", async (what, profile, fault) => {
    const { recorder, device, told, state } = setUp();
    // Takes effect only once the recorder has called the device. `start` must do that before it
    // first waits, or `open()` below would do nothing and the start would hang.
    let open = () => {};
    device.start = () =>
      new Promise<void>((resolve, reject) => (open = () => (fault ? reject(fault) : resolve())));
    const started = recorder.start(leaseFor(profile));
    const stopped = what === "stop" ? recorder.stop() : undefined;
    // Nobody calls `stop` in this case, so the "stop" in `told` is the recorder closing the
    // microphone by itself.
    if (!stopped) device.ownerId = 2;
    open();
    await expect(started).rejects.toThrow("superseded during start");
    await stopped;
    expect(told).toEqual(["start", "stop"]);
    expect(state()).toEqual(NOT_RECORDING);
  });

  test("a device that cannot be stopped blocks the next recording until it can", async () => {
    const { recorder, device } = setUp();
    await recorder.start(leaseFor("capture"));
    device.stop = async () => {
      throw new Error("device busy");
    };
    await expect(recorder.stop()).rejects.toThrow("device busy");
    // After a failed stop the device may still be recording, so the run is kept and blocks a new
    // one. A second `stop` tries again and frees it.
    await expect(recorder.start(leaseFor("capture"))).rejects.toThrow("already has an active run");
    device.stop = async () => {};
    await recorder.stop();
    await recorder.start(leaseFor("capture"));
  });
});

test("a call hears only its own microphone, and tells once how long the start took", async () => {
  const { recorder, heard, hearCall, log, device } = setUp();
  // 100 ms before the clock's first reading, which gives the `jsPressToNativeRequestMs` below.
  await recorder.start(leaseFor("call-duplex"), { pttPressedAtMonotonicMs: 999_900 });
  // This and the next two each differ in one field from what the recorder expects, and are
  // dropped.
  hearCall({ transitionEpoch: 9 });
  hearCall({ recorderGeneration: 1 });
  hearCall({ engineGeneration: 8 });
  hearCall({ nativeFrameDurationMs: 20 });
  hearCall({ sampleRate: 48_000 });
  // The rate is taken from each event, not from the answer to the start.
  expect(heard.map(([, , rate]) => rate)).toEqual([16_000, 48_000]);
  const timings = log.filter(({ event }) => event === "recorder_first_audio_frame_timing");
  expect(timings).toHaveLength(1);
  expect(timings[0]?.data).toMatchObject({
    jsPressToNativeRequestMs: 100,
    nativeStartMs: 5,
    nativeFrameDurationMs: 20,
  });
  await recorder.stop();

  // The first sound may come before the answer of the device, which then has to be about the same microphone.
  device.start = async () => hearCall({ engineGeneration: 8 });
  await expect(recorder.start(leaseFor("call-duplex"))).rejects.toThrow(
    "native recorder generation mismatch",
  );
  // The early sound was passed on before the answer, with generation 7 instead of 8, made the
  // start fail: two chunks from before and this one.
  expect(heard).toHaveLength(3);
});

test("chunks that cannot be read are reported once", async () => {
  const { recorder, hearNoise, reports, heard } = setUp();
  for (let run = 0; run < 2; run += 1) {
    await recorder.start(leaseFor("capture"));
    // Goes in as raw text, so the decoding itself fails.
    for (let chunk = 0; chunk < 12; chunk += 1) hearNoise("no base64!");
    await recorder.stop();
  }
  // One report for 24 bad chunks: a new recording does not make the recorder report again.
  expect(reports).toEqual(["VOICE_RECORDER_DECODE_FAILED"]);
  expect(heard).toEqual([]);
});
