/*
 * Runs one audio job at a time, a streamed tone, a silent rendering or a recording, and tells its
 * listener when the job begins and ends. Jobs that use the device first take an audio lease, and
 * the sink or recorder works under it. The end may come from the sink, from losing the lease or
 * from the user, and all these ways meet in one function that cleans up. The lease, the current
 * job, the recorded chunks and the timer are shared by all methods through the closure.
 */
import { type AudioLease, acquireAudio, releaseAudio } from "@/audio/session";
import { type MicDataEvent, nativePcmStreamPlayer } from "@/platform/sound/pcmAudio";
import { createChunker, createResampler, toFloats } from "@/platform/sound/pcmAudioSamples";
import { decodeBase64 } from "@/platform/storage/base64";
import { NativeStreamSink } from "@/voice/nativeStreamSink";
import { AUDIO_SAMPLE_RATE_HZ, CODEC_PCM } from "@/voice/protocol";
import { countGaps, FRAME_SAMPLES, toneSender, unevenPause } from "./streamedTone";

/**
 * Both asked of the recorder and used to turn samples into seconds, so the two cannot drift apart.
 */
const MIC_RATE = 16_000;

export interface LabState {
  busy: "playing" | "rendering" | "listening" | null;
  news: string;
}

/** Streams a tone as a server streams speech, and lets the microphone be heard again. */
export function createStreamLab(tell: (state: LabState) => void) {
  let lease: AudioLease | null = null;
  let busy: LabState["busy"] = null;
  let recording: Uint8Array[] = [];
  // Goes up with each recording. A late chunk from an earlier one carries a lower number and is
  // dropped.
  let generation = 0;
  let sender: ReturnType<typeof setTimeout> | undefined;

  const begin = (what: LabState["busy"], news: string) => {
    busy = what;
    tell({ busy, news });
  };
  const end = (news: string) => {
    // Giving the lease back silences the stream once more.
    if (!busy) return;
    // Cleared before the lease is released, so an `end` set off by the release stops at the check
    // above and the news is told once.
    busy = null;
    clearTimeout(sender);
    tell({ busy, news });
    void releaseAudio(lease);
    lease = null;
  };
  // The callback names the sink it is passed to, which works because it runs after the constructor
  // has returned. It reads the played time before the lease goes back.
  const sink = new NativeStreamSink(
    () => end(`Played ${inSeconds(sink.getPlayedMs())} to the end`),
    undefined,
    { onFailed: (reason) => end(`Failed: ${reason}`), onCancelled: () => end("Interrupted") },
  );
  const subscription = nativePcmStreamPlayer?.addListener("onMicData", (event: MicDataEvent) => {
    if (event.recorderGeneration === generation) recording.push(decodeBase64(event.base64));
  });

  async function take(profile: "playback" | "call-duplex"): Promise<AudioLease> {
    lease = await acquireAudio(profile, {
      actor: "gallery",
      onPreempt: (reason) => end(`Lost the sound: ${reason}`),
      quiesce: () => sink.quiesce(),
    });
    if (!lease) throw new Error("Somebody else has the sound.");
    return lease;
  }

  // Goes by the clock and not by the number of timers, so uneven pauses do not add up to a delay.
  // A call at 0 ms sends 25 frames of 40 ms, a full second ahead, and one at 90 ms brings the
  // total to 28.
  function sendTone(seconds: number) {
    const start = performance.now();
    const sendDue = toneSender(seconds, (frame, index) => sink.pushFrame(index, CODEC_PCM, frame));
    const send = () => {
      // No further timer is set after the last frame; the job itself ends later, when the sink
      // reports it.
      if (sendDue(performance.now() - start)) return sink.endStream();
      sender = setTimeout(send, unevenPause());
    };
    performance.mark("first frame");
    send();
  }

  return {
    async play(seconds: number) {
      begin("playing", "Playing");
      // Frames are numbered from 0 in every turn, so the sink has to forget the previous turn
      // first.
      sink.resetForTurn();
      await sink.activate(await take("playback"));
      sendTone(seconds);
    },
    async render(seconds: number) {
      // Needs no lease, as the tone is rendered offline and never reaches the loudspeaker.
      begin("rendering", "Rendering");
      end(`${inSeconds(seconds * 1000)} have ${await countGaps(seconds)} gaps`);
    },
    interrupt: () => sink.interruptStop(),
    async listen() {
      begin("listening", "Listening");
      recording = [];
      // Raised before the recorder starts, so its first chunk already matches.
      generation += 1;
      const { transitionEpoch } = await take("call-duplex");
      await nativePcmStreamPlayer?.startMicCaptureWithMode?.(MIC_RATE, "duplex", transitionEpoch, generation);
    },
    async stopListening() {
      // The lease is already gone if somebody else took the sound. Stopping is awaited before
      // counting, so chunks that arrive meanwhile are included.
      if (lease) await nativePcmStreamPlayer?.stopMicCapture?.(lease.transitionEpoch, generation);
      // A sample takes two bytes: 32,000 bytes are 16,000 samples, or 1.0 s.
      const samples = recording.reduce((sum, { length }) => sum + length / 2, 0);
      end(`Heard ${inSeconds((samples / MIC_RATE) * 1000)}`);
    },
    async playRecording() {
      begin("playing", "Playing");
      sink.resetForTurn();
      await sink.activate(await take("playback"));
      // One resampler serves the whole recording, so the chunks are treated as one continuous
      // sound.
      const resample = createResampler(MIC_RATE, AUDIO_SAMPLE_RATE_HZ);
      let sent = 0;
      const cut = createChunker(FRAME_SAMPLES, (pcm) => sink.pushFrame(sent++, CODEC_PCM, pcm));
      for (const chunk of recording) cut(resample(toFloats(chunk)));
      sink.endStream();
    },
    level: () => sink.getPlaybackRms(),
    playedMs: () => sink.getPlayedMs(),
    // The listener goes first, so no chunk is collected during the shutdown. The final `end` does
    // nothing when no job is running.
    close() {
      subscription?.remove();
      sink.dispose();
      end("");
    },
  };
}

export type StreamLab = ReturnType<typeof createStreamLab>;

export const inSeconds = (ms: number) => `${(ms / 1000).toFixed(1)} s`;
