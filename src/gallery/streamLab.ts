import { type AudioLease, acquireAudio, releaseAudio } from "@/audio/session";
import { type MicDataEvent, nativePcmStreamPlayer } from "@/platform/sound/pcmAudio";
import { createChunker, createResampler, toFloats } from "@/platform/sound/pcmAudioSamples";
import { decodeBase64 } from "@/platform/storage/base64";
import { NativeStreamSink } from "@/voice/nativeStreamSink";
import { AUDIO_SAMPLE_RATE_HZ, CODEC_PCM } from "@/voice/protocol";

const FRAME_MS = 40;
/** A server speaks faster than anybody listens, and so runs ahead of the loudspeaker. */
const AHEAD_MS = 1000;
const FRAME_SAMPLES = (AUDIO_SAMPLE_RATE_HZ * FRAME_MS) / 1000;
const TONE_HZ = 440;
const MIC_RATE = 16_000;

export interface LabState {
  busy: "playing" | "listening" | null;
  news: string;
}

/** Streams a tone as a server streams speech, and lets the microphone be heard again. */
export function createStreamLab(tell: (state: LabState) => void) {
  let lease: AudioLease | null = null;
  let busy: LabState["busy"] = null;
  let recording: Uint8Array[] = [];
  let generation = 0;
  let sender: ReturnType<typeof setTimeout> | undefined;

  const begin = (what: "playing" | "listening", news: string) => {
    busy = what;
    tell({ busy, news });
  };
  const end = (news: string) => {
    // Giving the lease back silences the stream once more.
    if (!busy) return;
    busy = null;
    clearTimeout(sender);
    tell({ busy, news });
    void releaseAudio(lease);
    lease = null;
  };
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

  /** Frames come at uneven moments, as over a network. */
  function sendTone(seconds: number) {
    const frames = (seconds * 1000) / FRAME_MS;
    const start = performance.now();
    let sent = 0;
    const send = () => {
      const due = Math.min(frames, Math.ceil((performance.now() - start + AHEAD_MS) / FRAME_MS));
      for (; sent < due; sent += 1) sink.pushFrame(sent, CODEC_PCM, toneFrame(sent));
      if (sent === frames) return sink.endStream();
      sender = setTimeout(send, 10 + Math.random() * 80);
    };
    performance.mark("first frame");
    send();
  }

  return {
    async play(seconds: number) {
      begin("playing", "Playing");
      sink.resetForTurn();
      await sink.activate(await take("playback"));
      sendTone(seconds);
    },
    interrupt: () => sink.interruptStop(),
    async listen() {
      begin("listening", "Listening");
      recording = [];
      generation += 1;
      const { transitionEpoch } = await take("call-duplex");
      await nativePcmStreamPlayer?.startMicCaptureWithMode?.(MIC_RATE, "duplex", transitionEpoch, generation);
    },
    async stopListening() {
      if (lease) await nativePcmStreamPlayer?.stopMicCapture?.(lease.transitionEpoch, generation);
      const samples = recording.reduce((sum, { length }) => sum + length / 2, 0);
      end(`Heard ${inSeconds((samples / MIC_RATE) * 1000)}`);
    },
    async playRecording() {
      begin("playing", "Playing");
      sink.resetForTurn();
      await sink.activate(await take("playback"));
      const resample = createResampler(MIC_RATE, AUDIO_SAMPLE_RATE_HZ);
      let sent = 0;
      const cut = createChunker(FRAME_SAMPLES, (pcm) => sink.pushFrame(sent++, CODEC_PCM, pcm));
      for (const chunk of recording) cut(resample(toFloats(chunk)));
      sink.endStream();
    },
    level: () => sink.getPlaybackRms(),
    playedMs: () => sink.getPlayedMs(),
    close() {
      subscription?.remove();
      sink.dispose();
      end("");
    },
  };
}

export type StreamLab = ReturnType<typeof createStreamLab>;

export const inSeconds = (ms: number) => `${(ms / 1000).toFixed(1)} s`;

function toneFrame(index: number): Uint8Array {
  const samples = Int16Array.from(
    { length: FRAME_SAMPLES },
    (_, at) => 9000 * Math.sin((2 * Math.PI * TONE_HZ * (index * FRAME_SAMPLES + at)) / AUDIO_SAMPLE_RATE_HZ),
  );
  return new Uint8Array(samples.buffer);
}
