import { encodeBase64 } from "@/platform/storage/base64";
import type { Microphone } from "./pcmAudioTypes";

interface PcmRecorderOptions {
  sampleRate: number;
  /** bytes a chunk */
  bufferSize: number;
}

let options: PcmRecorderOptions = { sampleRate: 16_000, bufferSize: 2048 };
let listener: { onData(base64: string): void; onLost(reason: string): void } | undefined;
let recording: { id: number; microphone: Promise<Microphone> } | undefined;
/** The microphone before has been closed. */
let released: Promise<void> = Promise.resolve();

/** The plain recorder: the microphone as base64 chunks of 16-bit mono samples. Each recording has a number. */
export const pcmRecorder = {
  init(wanted: PcmRecorderOptions): void {
    options = wanted;
  },
  /**
   * There is one listener; a new one takes the place of the one before. It also hears when the microphone is taken away
   * while it records.
   */
  on(_event: "data", onData: (base64: string) => void, onLost: (reason: string) => void): void {
    listener = { onData, onLost };
  },
  async start(id: number): Promise<void> {
    close().catch(() => {});
    // Known at once, so that a stop also closes a microphone that is still opening.
    recording = { id, microphone: released.then(open) };
    await recording.microphone;
  },
  /** Whoever comes late with it does not stop the recording of another. */
  async stop(id: number): Promise<void> {
    if (recording?.id === id) await close();
  },
};

async function close(): Promise<void> {
  if (!recording) return;
  const closed = recording.microphone.then(
    (microphone) => microphone.close(),
    () => {},
  );
  recording = undefined;
  released = closed.catch(() => {});
  await closed;
}

async function open(): Promise<Microphone> {
  const { openMicrophone } = await import("./pcmAudioMicrophone");
  return openMicrophone({
    sampleRate: options.sampleRate,
    chunkSamples: options.bufferSize / 2,
    onChunk: (pcm) => listener?.onData(encodeBase64(pcm)),
    onLost: (reason) => listener?.onLost(reason),
  });
}
