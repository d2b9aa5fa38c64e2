import { encodeBase64 } from "@/platform/base64";
import type { Microphone } from "./pcmAudioTypes";

interface PcmRecorderOptions {
  sampleRate: number;
  /** bytes a chunk */
  bufferSize: number;
}

let options: PcmRecorderOptions = { sampleRate: 16_000, bufferSize: 2048 };
let listener: ((base64: string) => void) | undefined;
let recording: Promise<Microphone> | undefined;

/** The plain recorder: the microphone as base64 chunks of 16-bit mono samples. */
export const pcmRecorder = {
  init(wanted: PcmRecorderOptions): void {
    options = wanted;
  },
  /** There is one listener; a new one takes the place of the one before. */
  on(_event: "data", onData: (base64: string) => void): void {
    listener = onData;
  },
  async start(): Promise<void> {
    // Known at once, so that a stop also closes a microphone that is still opening.
    recording = pcmRecorder.stop().then(open, open);
    await recording;
  },
  async stop(): Promise<void> {
    const stopped = recording;
    recording = undefined;
    await (await stopped?.catch(() => undefined))?.close();
  },
};

async function open(): Promise<Microphone> {
  const { openMicrophone } = await import("./pcmAudioMicrophone");
  return openMicrophone({
    sampleRate: options.sampleRate,
    chunkSamples: options.bufferSize / 2,
    onChunk: (pcm) => listener?.(encodeBase64(pcm)),
    // Whoever records notices that nothing comes any more.
    onLost: () => {},
  });
}
