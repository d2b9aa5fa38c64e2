import { type Clock, createTimer } from "@/platform/clock";
import type { RecorderRun } from "./recorderOwnership";

/** How long a recorder may stay without a sound of the microphone. */
export const RECORDER_HEALTH_TIMEOUT_MS = 3000;
export const RECORDER_HEALTH_MAX_RETRIES = 2;

/** Calls begin while much else is going on. */
const CALL_HEALTH_TIMEOUT_MS = 20_000;
const EMPTY_AUDIO_TIMEOUT_MS = 900;

interface WatchedRecorder {
  /** Whether this run records and has not heard anything yet. */
  hearsNothing(run: RecorderRun): boolean;
  restart(run: RecorderRun, event: string, retry: number): void;
  giveUp(reason: string): void;
}

/** Notices that a microphone gives nothing: tries it anew, and then gives up. In a call it only gives up. */
export function createRecorderWatch(clock: Clock, recorder: WatchedRecorder) {
  const health = createTimer(clock);
  const emptyAudio = createTimer(clock);
  let restarts = 0;

  function restart(run: RecorderRun, event: string) {
    restarts += 1;
    recorder.restart(run, event, restarts);
  }

  function checkHealth(run: RecorderRun, isLastCheck: boolean) {
    if (!recorder.hearsNothing(run)) return;
    if (isLastCheck || restarts >= RECORDER_HEALTH_MAX_RETRIES) {
      return recorder.giveUp("recorder health exhausted");
    }
    health.start(RECORDER_HEALTH_TIMEOUT_MS, () => checkHealth(run, true));
    restart(run, "recorder_health_restart");
  }

  function checkEmptyAudio(run: RecorderRun) {
    if (!recorder.hearsNothing(run)) return;
    if (restarts >= RECORDER_HEALTH_MAX_RETRIES) return recorder.giveUp("recorder captured empty audio");
    restart(run, "recorder_empty_audio_restart");
  }

  return {
    begin(run: RecorderRun) {
      if (isCall(run)) health.start(CALL_HEALTH_TIMEOUT_MS, () => checkHealth(run, true));
      else health.start(RECORDER_HEALTH_TIMEOUT_MS, () => checkHealth(run, false));
    },
    /** The microphone answers, but with nothing in it. */
    onEmptyChunk(run: RecorderRun) {
      if (isCall(run) || emptyAudio.isPending()) return;
      emptyAudio.start(EMPTY_AUDIO_TIMEOUT_MS, () => checkEmptyAudio(run));
    },
    onSound() {
      if (health.isPending()) restarts = 0;
      health.stop();
      emptyAudio.stop();
    },
    end() {
      health.stop();
      emptyAudio.stop();
      restarts = 0;
    },
  };
}

export const isCall = ({ lease }: RecorderRun): boolean => lease.profile === "call-duplex";
