import type { Page } from "playwright-core";
import { synthesize } from "../../backend/voice/speechVoice";

/** 16-bit little-endian mono */
interface Sound {
  samples: Buffer;
  sampleRate: number;
}

const spoken = new Map<string, ReturnType<typeof synthesize>>();

/** What somebody has said before, they say without thinking. */
function voiceOf(text: string) {
  const known = spoken.get(text) ?? synthesize(text, "en");
  spoken.set(text, known);
  return known;
}

/**
 * What a page's microphone hears: nothing, until somebody speaks. Between two parts lies half a second. Gives the moment
 * at which the last word was said, on the page's own clock.
 */
export async function speak(page: Page, ...parts: string[]) {
  const voices = await Promise.all(parts.map(voiceOf));
  const sampleRate = voices[0]?.sampleRate ?? 16_000;
  const pause = Buffer.alloc(sampleRate);
  const samples = Buffer.concat(
    voices.flatMap((part, at) => (at > 0 ? [pause, part.samples] : [part.samples])),
  );
  return makeSound(page, { samples, sampleRate });
}

/** A coffee machine, a street: loud, and without a word in it. Each time the same. */
export async function makeNoise(page: Page, seconds: number) {
  const sampleRate = 16_000;
  const samples = Buffer.alloc(seconds * sampleRate * 2);
  let last = 0;
  let seed = 1;
  for (let at = 0; at < samples.length; at += 2) {
    seed = (48_271 * seed) % 0x7fffffff;
    last = 0.9 * last + 1500 * ((2 * seed) / 0x7fffffff - 1);
    samples.writeInt16LE(Math.round(last), at);
  }
  await makeSound(page, { samples, sampleRate });
}

function makeSound(page: Page, { samples, sampleRate }: Sound) {
  const sound = { base64: samples.toString("base64"), sampleRate };
  return page.evaluate((heard) => (globalThis as unknown as Room).letMicrophoneHear(heard), sound);
}

interface Room {
  /** Resolves when it has sounded, to the moment of its end. */
  letMicrophoneHear(sound: { base64: string; sampleRate: number }): Promise<number>;
}

/**
 * Runs in the page, before anything else. Every microphone that the app opens stands in the same room. What sounds there
 * comes to be where it is heard: on its way from one audio context to another, a busy machine loses parts of words.
 */
export function furnishRoom() {
  interface Sound {
    samples: Float32Array<ArrayBuffer>;
    sampleRate: number;
    startedAt: number;
  }
  const microphones = new Set<AudioNode>();
  const sounds = new Set<Sound>();

  /** Who comes later hears the rest. */
  function sound(microphone: AudioNode, { samples, sampleRate, startedAt }: Sound) {
    const { context } = microphone;
    const buffer = context.createBuffer(1, samples.length, sampleRate);
    buffer.copyToChannel(samples, 0);
    const source = new AudioBufferSourceNode(context, { buffer });
    source.connect(microphone);
    source.start(0, (performance.now() - startedAt) / 1000);
    return new Promise((resolve) => {
      source.addEventListener("ended", resolve);
      context.addEventListener("statechange", () => context.state === "closed" && resolve(undefined));
    });
  }

  AudioContext.prototype.createMediaStreamSource = function (mediaStream) {
    const microphone = new GainNode(this);
    // Silence is heard as well.
    const silence = new ConstantSourceNode(this, { offset: 0 });
    silence.connect(microphone);
    silence.start();
    microphones.add(microphone);
    this.addEventListener("statechange", () => this.state === "closed" && microphones.delete(microphone));
    for (const one of sounds) void sound(microphone, one);
    return Object.assign(microphone, { mediaStream });
  };

  const { letMicrophoneHear }: Room = {
    async letMicrophoneHear({ base64, sampleRate }) {
      const bytes = Uint8Array.from(atob(base64), (sign) => sign.charCodeAt(0));
      const samples = Float32Array.from(new Int16Array(bytes.buffer), (sample) => sample / 0x8000);
      const said = { samples, sampleRate, startedAt: performance.now() };
      const ms = (samples.length / sampleRate) * 1000;
      sounds.add(said);
      const passes = new Promise((resolve) => setTimeout(resolve, ms));
      await Promise.all([passes, ...[...microphones].map((microphone) => sound(microphone, said))]);
      sounds.delete(said);
      return said.startedAt + ms;
    },
  };
  Object.assign(globalThis, { letMicrophoneHear });
}
