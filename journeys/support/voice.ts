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

/** What a page's microphone hears: nothing, until somebody speaks. Between two parts lies half a second. */
export async function speak(page: Page, ...parts: string[]) {
  const voices = await Promise.all(parts.map(voiceOf));
  const sampleRate = voices[0]?.sampleRate ?? 16_000;
  const pause = Buffer.alloc(sampleRate);
  const samples = Buffer.concat(
    voices.flatMap((part, at) => (at > 0 ? [pause, part.samples] : [part.samples])),
  );
  await makeSound(page, { samples, sampleRate });
}

/** A coffee machine, a street: loud, and without a word in it. */
export async function makeNoise(page: Page, seconds: number) {
  const sampleRate = 16_000;
  const samples = Buffer.alloc(seconds * sampleRate * 2);
  let last = 0;
  for (let at = 0; at < samples.length; at += 2) {
    last = 0.9 * last + 1500 * (Math.random() * 2 - 1);
    samples.writeInt16LE(Math.round(last), at);
  }
  await makeSound(page, { samples, sampleRate });
}

async function makeSound(page: Page, { samples, sampleRate }: Sound) {
  const sound = { base64: samples.toString("base64"), sampleRate };
  await page.evaluate((heard) => (globalThis as unknown as Room).letMicrophoneHear(heard), sound);
}

interface Room {
  /** Resolves when it has sounded. */
  letMicrophoneHear(sound: { base64: string; sampleRate: number }): Promise<void>;
}

/** Runs in the page, before anything else. Every microphone that the app opens stands in the same room. */
export function furnishRoom() {
  const { mediaDevices } = navigator;
  if (!mediaDevices) return;
  const askForMicrophone = mediaDevices.getUserMedia.bind(mediaDevices);
  const Context = AudioContext;
  let room: MediaStreamAudioDestinationNode | undefined;

  function enterRoom() {
    if (room) return room;
    const context = new Context();
    room = context.createMediaStreamDestination();
    // Silence is heard as well.
    const silence = new ConstantSourceNode(context, { offset: 0 });
    silence.connect(room);
    silence.start();
    return room;
  }

  mediaDevices.getUserMedia = async (wish) => {
    // The device may refuse.
    for (const track of (await askForMicrophone(wish)).getTracks()) track.stop();
    return enterRoom().stream.clone();
  };

  const { letMicrophoneHear }: Room = {
    async letMicrophoneHear({ base64, sampleRate }) {
      const bytes = Uint8Array.from(atob(base64), (sign) => sign.charCodeAt(0));
      const samples = Float32Array.from(new Int16Array(bytes.buffer), (sample) => sample / 0x8000);
      const { context } = enterRoom();
      const sound = context.createBuffer(1, samples.length, sampleRate);
      sound.copyToChannel(samples, 0);
      const source = new AudioBufferSourceNode(context, { buffer: sound });
      source.connect(enterRoom());
      source.start();
      await new Promise((resolve) => source.addEventListener("ended", resolve));
    },
  };
  Object.assign(globalThis, { letMicrophoneHear });
}
