import { type SoundChannel, STREAM_RATE } from "./pcmAudioStream";
import { createAudioContext } from "./pcmAudioSystem";

/** Long enough that a voice which is cut off does not click. */
const FADE_S = 0.01;
const START_LIMIT_MS = 3000;

/** The device's loudspeaker, held only while something needs it. */
export function createOutput(onLost: (reason: string) => void) {
  let context: AudioContext | undefined;
  let wanted = false;

  async function wake(): Promise<AudioContext> {
    if (!context || context.state === "closed") {
      const opened = createAudioContext(STREAM_RATE);
      // A phone call, for one, takes the sound away without being asked.
      opened.onstatechange = () => {
        if (wanted && opened === context && opened.state !== "running") onLost(`output ${opened.state}`);
      };
      context = opened;
    }
    const current = context;
    if (current.state !== "running") {
      await withinLimit(current.resume()).catch((error) => {
        // Android never gets such an output going again: the next sound takes a new one.
        if (context === current) context = undefined;
        current.close().catch(() => {});
        throw error;
      });
    }
    wanted = true;
    return current;
  }

  return {
    /** Fails when the device does not let sound out. */
    async openChannel(): Promise<SoundChannel> {
      return createChannel(await wake());
    },
    async sleep() {
      wanted = false;
      if (context?.state === "running") await context.suspend();
    },
    facts: () => ({
      state: context?.state ?? "closed",
      sampleRate: context?.sampleRate,
      latencyMs: context && Math.round(latencyOf(context) * 1000),
    }),
  };
}

/** Phones do not tell it. */
const latencyOf = (context: BaseAudioContext & { outputLatency?: number }) => context.outputLatency || 0;

export function createChannel(context: BaseAudioContext): SoundChannel {
  const volume = context.createGain();
  const meter = context.createAnalyser();
  meter.fftSize = 1024;
  volume.connect(meter);
  meter.connect(context.destination);
  const heard = new Float32Array(meter.fftSize);
  const sources = new Set<AudioBufferSourceNode>();

  function letGo(source: AudioBufferSourceNode) {
    listenForEnd(source, null);
    sources.delete(source);
    source.disconnect();
  }

  return {
    now: () => context.currentTime,
    latency: () => latencyOf(context),
    play(samples, at, onEnded) {
      const buffer = context.createBuffer(1, samples.length, STREAM_RATE);
      buffer.copyToChannel(samples, 0);
      const source = context.createBufferSource();
      source.buffer = buffer;
      source.connect(volume);
      listenForEnd(source, () => {
        letGo(source);
        onEnded();
      });
      source.start(at);
      sources.add(source);
    },
    level() {
      meter.getFloatTimeDomainData(heard);
      return Math.sqrt(heard.reduce((sum, sample) => sum + sample * sample, 0) / heard.length);
    },
    close() {
      const end = context.currentTime + FADE_S;
      volume.gain.setValueAtTime(1, context.currentTime);
      volume.gain.linearRampToValueAtTime(0, end);
      for (const source of sources) source.stop(end);
      // What has been cut off still sounds for the length of the fade.
      setTimeout(() => {
        for (const source of sources) letGo(source);
        volume.disconnect();
        meter.disconnect();
      }, 100);
    },
  };
}

/**
 * The same event has two spellings, one in browsers and one on phones. Phones keep a sound for as long as somebody
 * listens for its end.
 */
const listenForEnd = (source: AudioBufferSourceNode, onEnded: (() => void) | null) =>
  Object.assign(source, { onended: onEnded, onEnded });

async function withinLimit(started: Promise<void>) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error("the sound output did not start")), START_LIMIT_MS);
  });
  await Promise.race([started, late]).finally(() => clearTimeout(timer));
}
