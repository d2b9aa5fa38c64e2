import { encodeBase64 } from "./base64";
import { openMicrophone } from "./pcmAudioMicrophone";
import type { MicDataEvent, Microphone, MicStart } from "./pcmAudioTypes";

/** An Opus packet is as long, and so is the step in which a call hears the microphone. */
const CHUNK_MS = 20;
const CLOCK = "performance_now";

export interface CaptureRun {
  transitionEpoch: number;
  recorderGeneration: number;
  engineGeneration: number;
}

/** Holds the device's microphone for one recording at a time. */
export function createCapture(onData: (event: MicDataEvent) => void, onLost: (reason: string) => void) {
  let current: { run: CaptureRun; device: Promise<Microphone>; opened?: Microphone } | undefined;

  async function stop(): Promise<void> {
    const stopped = current;
    current = undefined;
    // One that never opened has nothing to close.
    const device = await stopped?.device.catch(() => undefined);
    await device?.close();
  }

  return {
    async start(sampleRate: number, run: CaptureRun): Promise<MicStart> {
      const requestedAt = performance.now();
      await stop();
      let startedAt: number | undefined;
      let isFirst = true;
      const recording: NonNullable<typeof current> = {
        run,
        device: openMicrophone({
          sampleRate,
          chunkSamples: (sampleRate * CHUNK_MS) / 1000,
          onChunk(pcm) {
            if (current !== recording) return;
            const first = isFirst && {
              nativeClockDomain: CLOCK,
              nativeFrameDurationMs: CHUNK_MS,
              nativeStartToFirstFrameObservedMs: startedAt === undefined ? 0 : performance.now() - startedAt,
            };
            isFirst = false;
            onData({ base64: encodeBase64(pcm), bytes: pcm.length, sampleRate, ...run, ...first });
          },
          onLost: (reason) => {
            if (current === recording) onLost(reason);
          },
        }),
      };
      current = recording;
      recording.opened = await recording.device;
      if (current !== recording) throw new Error("the microphone was stopped while it started");
      startedAt = performance.now();
      return {
        sampleRate,
        engineGeneration: run.engineGeneration,
        nativeClockDomain: CLOCK,
        nativeRequestToResolvedMs: startedAt - requestedAt,
      };
    },
    stop,
    isOf: (transitionEpoch: number, recorderGeneration: number) =>
      current?.run.transitionEpoch === transitionEpoch &&
      current.run.recorderGeneration === recorderGeneration,
    facts: () => current?.opened?.facts() ?? null,
  };
}
