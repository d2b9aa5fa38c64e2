/*
 * Collects the moments of one microphone start and turns them into durations for the log. `begin`
 * opens a record and the two mark methods fill it; the one that completes it returns it, ready for
 * `recorderStartupTimingFields`. Marks carry a generation, so those of another recording are
 * ignored.
 */
import type { FirstMicFrameTimings, MicStartTimings } from "@/platform/sound/pcmAudio";

// How long it takes from the press to talk until the microphone is heard. Times are on the clock of
// `performance.now`.

interface RecorderStartupTiming {
  recorderGeneration: number;
  diagnosticContext: Record<string, unknown>;
  pressedAtMonotonicMs: number;
  nativeRequestedAtMonotonicMs: number;
  nativeResolvedAtMonotonicMs?: number;
  firstFrameReceivedAtMonotonicMs?: number;
  nativeStart: Partial<MicStartTimings>;
  firstFrame: Partial<FirstMicFrameTimings>;
}

type CompletedTiming = RecorderStartupTiming &
  Required<Pick<RecorderStartupTiming, "nativeResolvedAtMonotonicMs" | "firstFrameReceivedAtMonotonicMs">>;

/** The answer of the device and the first frame come in either order; the timing is complete with both. */
export class RecorderStartupTimingGate {
  private record: RecorderStartupTiming | undefined;
  /**
   * Kept apart from the record, so it outlasts `clear` and a generation already reported stays
   * reported.
   */
  private reportedGeneration: number | undefined;

  begin(
    recorderGeneration: number,
    pressedAtMonotonicMs: number,
    nativeRequestedAtMonotonicMs: number,
    diagnosticContext: Record<string, unknown> = {},
  ): void {
    this.record = {
      recorderGeneration,
      diagnosticContext,
      pressedAtMonotonicMs,
      nativeRequestedAtMonotonicMs,
      nativeStart: {},
      firstFrame: {},
    };
  }

  needsFirstFrame(generation: number): boolean {
    return (
      this.record?.recorderGeneration === generation &&
      this.record.firstFrameReceivedAtMonotonicMs === undefined
    );
  }

  markNativeResolved(generation: number, at: number, nativeStart: Partial<MicStartTimings>) {
    // An answer that comes after `clear` or after a newer `begin` changes nothing.
    if (this.record?.recorderGeneration !== generation) return undefined;
    Object.assign(this.record, { nativeResolvedAtMonotonicMs: at, nativeStart });
    return this.completeIfReady();
  }

  markFirstFrame(generation: number, at: number, firstFrame: Partial<FirstMicFrameTimings>) {
    // Later frames end here, so the time of the first is not overwritten.
    if (!this.record || !this.needsFirstFrame(generation)) return undefined;
    Object.assign(this.record, { firstFrameReceivedAtMonotonicMs: at, firstFrame });
    return this.completeIfReady();
  }

  /** Gives each recording's timing once. */
  completeIfReady(): CompletedTiming | undefined {
    const { record } = this;
    if (!record || record.recorderGeneration === this.reportedGeneration || !isComplete(record)) {
      return undefined;
    }
    this.reportedGeneration = record.recorderGeneration;
    return record;
  }

  clear(generation?: number): void {
    // Without a generation, whatever record is held goes; with one, only its own.
    if (generation === undefined || this.record?.recorderGeneration === generation) this.record = undefined;
  }
}

const isComplete = (record: RecorderStartupTiming): record is CompletedTiming =>
  record.nativeResolvedAtMonotonicMs !== undefined && record.firstFrameReceivedAtMonotonicMs !== undefined;

export function recorderStartupTimingFields(record: CompletedTiming): Record<string, unknown> {
  const {
    pressedAtMonotonicMs: pressed,
    nativeRequestedAtMonotonicMs: requested,
    nativeResolvedAtMonotonicMs: resolved,
    firstFrameReceivedAtMonotonicMs: firstFrame,
  } = record;
  // Pressed at 1000, requested at 1040, first frame at 1150 and resolved at 1200 give 40, 160 and
  // 150 ms, and -50 from answer to frame: negative means that the frame came first. The device's
  // own fields are spread last and win over equal names.
  return {
    recorderGeneration: record.recorderGeneration,
    jsClockDomain: "performance_now",
    jsPressToNativeRequestMs: requested - pressed,
    jsNativeRequestToResolvedMs: resolved - requested,
    jsPressToFirstFrameReceivedMs: firstFrame - pressed,
    jsNativeResolvedToFirstFrameReceivedMs: firstFrame - resolved,
    ...record.nativeStart,
    ...record.firstFrame,
  };
}
