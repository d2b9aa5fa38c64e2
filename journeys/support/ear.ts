import type { Page } from "playwright-core";

export interface Heard {
  /** from the first sound to the last */
  lengthMs: number;
  /** where a steady tone was cut, skipped or silent, in ms after its beginning */
  breaksAt: number[];
  /** on the page's own clock, see `performance.now()` */
  firstSoundAt: number | null;
}

/** The tone that the ear knows; anything that breaks its even swing is noticed to the sample. */
export const TONE_HZ = 440;

/**
 * Lets a journey hear what a page sends to the loudspeaker, and gives the page a microphone that hears a steady tone.
 * Opens the page anew.
 */
export async function giveEars(page: Page) {
  await page.addInitScript(listenToPage, TONE_HZ);
  await page.reload();
  return {
    /** What was heard since the last time. */
    heard: () => page.evaluate(() => (globalThis as unknown as { takeHeard: () => Heard }).takeHeard()),
  };
}

/** Runs in the page, before anything else. */
function listenToPage(toneHz: number) {
  const processor = `registerProcessor("ear", class extends AudioWorkletProcessor {
    piece = new Float32Array(1024);
    filled = 0;
    process([[samples]]) {
      if (!samples) return true;
      this.piece.set(samples, this.filled);
      this.filled += samples.length;
      if (this.filled === this.piece.length) {
        this.port.postMessage(this.piece);
        this.filled = 0;
      }
      return true;
    }
  });`;
  const moduleUrl = URL.createObjectURL(new Blob([processor], { type: "text/javascript" }));
  const ears = new WeakMap<BaseAudioContext, Promise<AudioNode>>();
  let first: number | undefined;
  let last = 0;
  let breaks: number[] = [];
  let firstSoundAt: number | null = null;

  async function createEar(context: BaseAudioContext): Promise<AudioNode> {
    await context.audioWorklet.addModule(moduleUrl);
    const ear = new AudioWorkletNode(context, "ear", { channelCount: 1, channelCountMode: "explicit" });
    const { sampleRate } = context;
    const swing = 2 * Math.cos((2 * Math.PI * toneHz) / sampleRate);
    let [before, previous, position] = [0, 0, 0];
    ear.port.onmessage = ({ data }: MessageEvent<Float32Array>) => {
      for (const sample of data) {
        const ms = (position / sampleRate) * 1000;
        if (Math.abs(sample) > 0.01) {
          if (first === undefined) {
            first = ms;
            firstSoundAt = performance.now() - (data.length / sampleRate) * 1000;
          }
          last = ms;
        }
        const isEven = Math.abs(sample + before - swing * previous) < 0.01;
        if (!isEven && ms - (breaks.at(-1) ?? -1000) > 5) breaks.push(ms);
        [before, previous, position] = [previous, sample, position + 1];
      }
    };
    connect.call(ear, context.destination);
    return ear;
  }

  const { connect } = AudioNode.prototype as unknown as {
    connect: (this: AudioNode, to: AudioNode) => AudioNode;
  };
  Object.assign(AudioNode.prototype, {
    connect(this: AudioNode, ...to: [AudioNode]) {
      if (to[0] instanceof AudioDestinationNode) {
        const ear = ears.get(this.context) ?? createEar(this.context);
        ears.set(this.context, ear);
        void ear.then((node) => connect.call(this, node));
      }
      return connect.apply(this, to);
    },
  });

  // Sound files play past the nodes.
  const { play } = HTMLMediaElement.prototype;
  const files = new AudioContext();
  HTMLMediaElement.prototype.play = function () {
    const { captureStream } = this as unknown as { captureStream: () => MediaStream };
    const sound = files.createMediaStreamSource(captureStream.call(this));
    const ear = ears.get(files) ?? createEar(files);
    ears.set(files, ear);
    void ear.then((node) => connect.call(sound, node));
    return play.call(this);
  };

  // The tone comes to be where it is heard: on the way from one context to another, a busy machine loses samples.
  const { createMediaStreamSource } = AudioContext.prototype;
  const { stream: microphone } = files.createMediaStreamDestination();
  const microphones = new WeakSet<MediaStream>();
  navigator.mediaDevices.getUserMedia = async () => {
    const stream = microphone.clone();
    microphones.add(stream);
    return stream;
  };
  AudioContext.prototype.createMediaStreamSource = function (stream) {
    const source = createMediaStreamSource.call(this, stream);
    if (!microphones.has(stream)) return source;
    const voice = new OscillatorNode(this, { frequency: toneHz });
    const volume = new GainNode(this, { gain: 0.3 });
    connect.call(voice, volume);
    voice.start();
    return Object.assign(volume, { mediaStream: stream });
  };

  Object.assign(globalThis, {
    takeHeard() {
      const start = first ?? 0;
      // A tone that begins or ends is no break.
      const inside = breaks.filter((ms) => ms > start + 5 && ms < last - 5);
      const heard = { lengthMs: last - start, breaksAt: inside.map((ms) => ms - start), firstSoundAt };
      [first, last, breaks, firstSoundAt] = [undefined, 0, [], null];
      return heard;
    },
  });
}
