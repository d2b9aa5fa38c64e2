/*
 * Turns the microphone's chunks into data events for the recording that is current, and drops
 * those of any other. A start gives up the previous recording, waits until its microphone has
 * closed, and then opens its own. Both start and stop replace current, so whatever finishes later
 * compares itself with current to learn whether it still counts.
 */
import { encodeBase64 } from "@/platform/storage/base64";
import type { Bytes } from "@/platform/types";
import { openMicrophone } from "./pcmAudioMicrophone";
import type { MicDataEvent, Microphone, MicStart } from "./pcmAudioTypes";

/** An Opus packet is as long, and so is the step in which a call hears the microphone. */
const CHUNK_MS = 20;
const CLOCK = "performance_now";

interface CaptureRun {
  transitionEpoch: number;
  recorderGeneration: number;
  engineGeneration: number;
}

interface Recording {
  run: CaptureRun;
  device?: Promise<Microphone>;
  opened?: Microphone;
}

/** Holds the device's microphone for one recording at a time. */
export function createCapture(onData: (event: MicDataEvent) => void, onLost: (reason: string) => void) {
  let current: Recording | undefined;
  // Settles when the previous microphone has closed or has failed to open; the next opening is
  // chained to it.
  let deviceIsFree: Promise<void> = Promise.resolve();

  /** Does not wait for a microphone that is still opening, since the user may be asked about it; it closes then. */
  async function stop(): Promise<void> {
    const stopped = current;
    current = undefined;
    if (!stopped?.device) return;
    deviceIsFree = stopped.device.then(
      (device) => device.close(),
      () => {},
    );
    if (stopped.opened) await deviceIsFree;
    else deviceIsFree.catch(() => {});
  }

  return {
    async start(sampleRate: number, run: CaptureRun): Promise<MicStart> {
      const requestedAt = performance.now();
      let startedAt: number | undefined;
      let isFirst = true;
      const recording: Recording = { run };
      const pass = (pcm: Bytes) => {
        if (current !== recording) return;
        // A chunk can arrive before start has resolved, and it then reports 0.
        const sinceStart = startedAt === undefined ? 0 : performance.now() - startedAt;
        onData({
          base64: encodeBase64(pcm),
          bytes: pcm.length,
          sampleRate,
          ...run,
          ...(isFirst && {
            nativeClockDomain: CLOCK,
            nativeFrameDurationMs: CHUNK_MS,
            nativeStartToFirstFrameObservedMs: sinceStart,
          }),
        });
        isFirst = false;
      };
      const open = () =>
        openMicrophone({
          sampleRate,
          chunkSamples: (sampleRate * CHUNK_MS) / 1000,
          onChunk: pass,
          onLost: (reason) => {
            if (current === recording) onLost(reason);
          },
        });

      // stop runs up to its first await at once, so deviceIsFree already stands for the old
      // microphone when the next line reads it.
      stop().catch(() => {});
      // Opens even when the previous close failed, so that one bad close does not block later
      // recordings.
      recording.device = deviceIsFree.then(open, open);
      current = recording;
      recording.opened = await recording.device;
      // stop has already arranged for this microphone to close, so throwing is enough here.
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
