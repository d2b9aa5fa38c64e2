import type { Page } from "playwright-core";

export interface Heard {
  /** from the first sound to the last */
  lengthMs: number;
  /** where a steady tone was cut, skipped or silent, in ms after its beginning */
  breaksAt: number[];
  /** on the page's own clock, see `performance.now()` */
  firstSoundAt: number | null;
  /** when the first sound came in over a socket, on the same clock */
  firstFrameAt: number | null;
  /** how loud it was, every few ms, on the same clock */
  loudness: { at: number; level: number }[];
}

/** Samples, and when the first of them sounded, in seconds on the clock of their context. */
interface Piece {
  samples: Float32Array;
  start: number;
}

/** The tone that the ear knows; anything that breaks its even swing is noticed to the sample. */
export const TONE_HZ = 440;

/** Lets a journey hear what a page sends to the loudspeaker. Opens the page anew. */
export async function giveEars(page: Page) {
  await page.addInitScript(listenToPage, TONE_HZ);
  await page.reload();
  const ask = <T>(question: string) => page.evaluate<T>(`${question}()`);
  return {
    /** What was heard since the last time. */
    heard: () => ask<Heard>("takeHeard"),
    /** Whether a sound file plays on. What is heard of it lags behind, and most of all on a busy machine. */
    isPlaying: () => ask<boolean>("isPlaying"),
    /** The names of the sound files that have begun to play. */
    files: () => ask<string[]>("soundFiles"),
    /** How many sound files have played at the same time, at the most. */
    mostAtOnce: () => ask<number>("mostAtOnce"),
  };
}

/** Runs in the page, before anything else. */
function listenToPage(toneHz: number) {
  const processor = `registerProcessor("ear", class extends AudioWorkletProcessor {
    piece = new Float32Array(1024);
    filled = 0;
    constructor() {
      super();
      // Asked for the rest, it gives that and says so.
      this.port.onmessage = () => {
        this.tell();
        this.port.postMessage(null);
      };
    }
    tell() {
      this.port.postMessage({ samples: this.piece.slice(0, this.filled), start: this.start });
      this.filled = 0;
    }
    process([[samples = new Float32Array(128)]]) {
      if (this.filled === 0) this.start = currentTime;
      this.piece.set(samples, this.filled);
      this.filled += samples.length;
      if (this.filled === this.piece.length) this.tell();
      return true;
    }
  });`;
  const moduleUrl = URL.createObjectURL(new Blob([processor], { type: "text/javascript" }));
  const ears = new Map<BaseAudioContext, Promise<AudioWorkletNode>>();
  let first: number | undefined;
  let last = 0;
  let breaks: number[] = [];
  let firstSoundAt: number | null = null;
  let firstFrameAt: number | null = null;
  let loudness: Heard["loudness"] = [];

  /** When the loudspeaker gives out what comes to it at a moment of its context, on the page's own clock. */
  function soundsAt(time: number, context: BaseAudioContext & { outputLatency?: number }) {
    return performance.now() + (time + (context.outputLatency ?? 0) - context.currentTime) * 1000;
  }

  function measure({ samples, start }: Piece, context: BaseAudioContext) {
    const step = 256;
    for (let from = 0; from < samples.length; from += step) {
      const part = samples.subarray(from, from + step);
      const level = Math.sqrt(part.reduce((sum, sample) => sum + sample * sample, 0) / part.length);
      loudness.push({ at: soundsAt(start + from / context.sampleRate, context), level });
    }
  }

  async function createEar(context: BaseAudioContext) {
    await context.audioWorklet.addModule(moduleUrl);
    const ear = new AudioWorkletNode(context, "ear", { channelCount: 1, channelCountMode: "explicit" });
    const { sampleRate } = context;
    const swing = 2 * Math.cos((2 * Math.PI * toneHz) / sampleRate);
    let [before, previous, position] = [0, 0, 0];
    ear.port.addEventListener("message", ({ data }: MessageEvent<Piece | null>) => {
      if (data) measure(data, context);
      for (const [index, sample] of data?.samples.entries() ?? []) {
        const ms = (position / sampleRate) * 1000;
        if (Math.abs(sample) > 0.01) {
          if (first === undefined) {
            first = ms;
            // The news may have waited for a busy page; the sound has not.
            firstSoundAt = soundsAt((data?.start ?? 0) + index / sampleRate, context);
          }
          last = ms;
        }
        const isEven = Math.abs(sample + before - swing * previous) < 0.01;
        if (!isEven && ms - (breaks.at(-1) ?? -1000) > 5) breaks.push(ms);
        [before, previous, position] = [previous, sample, position + 1];
      }
    });
    ear.port.start();
    connect.call(ear, context.destination);
    // It hears nothing before it has been made over there.
    await catchUp(ear);
    return ear;
  }

  function earOf(context: BaseAudioContext) {
    const ear = ears.get(context) ?? createEar(context);
    ears.set(context, ear);
    return ear;
  }

  /** All that has sounded up to now has been heard then. */
  async function catchUp(ear: AudioWorkletNode) {
    if (ear.context.state === "closed") return;
    await new Promise<void>((resolve) => {
      const read = ({ data }: MessageEvent<Piece | null>) => {
        if (data) return;
        ear.port.removeEventListener("message", read);
        resolve();
      };
      ear.port.addEventListener("message", read);
      ear.port.postMessage(null);
    });
  }

  const { connect } = AudioNode.prototype as unknown as {
    connect: (this: AudioNode, to: AudioNode) => AudioNode;
  };
  Object.assign(AudioNode.prototype, {
    connect(this: AudioNode, ...to: [AudioNode]) {
      if (to[0] instanceof AudioDestinationNode)
        void earOf(this.context).then((ear) => connect.call(this, ear));
      return connect.apply(this, to);
    },
  });

  // Nothing sounds before there is an ear for it: until then the loudspeaker says that it has to be woken.
  globalThis.AudioContext = class extends AudioContext {
    private isHeard = false;
    override get state() {
      return this.isHeard ? super.state : "suspended";
    }
    override async resume() {
      await earOf(this);
      this.isHeard = true;
      await super.resume();
    }
  };

  // Sound files play past the nodes, unless they are led there.
  const { play } = HTMLMediaElement.prototype;
  const files = new AudioContext();
  void earOf(files);
  const sounds = new Set<HTMLMediaElement>();
  const playing = () => [...sounds].filter(({ paused, ended }) => !paused && !ended);
  const begun: string[] = [];
  let mostAtOnce = 0;
  HTMLMediaElement.prototype.play = function () {
    if (!sounds.has(this)) {
      files.createMediaElementSource(this).connect(files.destination);
      this.addEventListener("playing", () => {
        begun.push(this.currentSrc.replace(/.*\//, ""));
        mostAtOnce = Math.max(mostAtOnce, playing().length);
      });
    }
    sounds.add(this);
    return play.call(this);
  };

  globalThis.WebSocket = class extends WebSocket {
    constructor(...to: ConstructorParameters<typeof WebSocket>) {
      super(...to);
      this.addEventListener("message", ({ data }) => {
        if (typeof data !== "string") firstFrameAt ??= performance.now();
      });
    }
  };

  Object.assign(globalThis, {
    isPlaying: () => playing().length > 0,
    soundFiles: () => begun,
    mostAtOnce: () => mostAtOnce,
    async takeHeard() {
      await Promise.all([...ears.values()].map(async (ear) => catchUp(await ear)));
      const start = first ?? 0;
      // A tone that begins or ends is no break.
      const inside = breaks.filter((ms) => ms > start + 5 && ms < last - 5);
      const breaksAt = inside.map((ms) => ms - start);
      const heard: Heard = { lengthMs: last - start, breaksAt, firstSoundAt, firstFrameAt, loudness };
      [first, last, breaks, firstSoundAt, firstFrameAt] = [undefined, 0, [], null, null];
      loudness = [];
      return heard;
    },
  });
}

/** Gives a page a microphone that hears a steady tone, from the next time it is opened. */
export const giveToneToMicrophone = (page: Page) => page.addInitScript(soundTone, TONE_HZ);

/** Runs in the page, instead of the room in which somebody speaks. */
function soundTone(toneHz: number) {
  AudioContext.prototype.createMediaStreamSource = function (mediaStream) {
    const tone = new OscillatorNode(this, { frequency: toneHz });
    const volume = new GainNode(this, { gain: 0.3 });
    tone.connect(volume);
    tone.start();
    return Object.assign(volume, { mediaStream });
  };
}
