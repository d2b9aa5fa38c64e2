import { getActiveCaptureSampleRate } from "@/audio/session";
import { StaleAsyncOperationError } from "@/services/asyncGeneration";
import { errorText } from "@/services/errorText";
import type { PracticeServices } from "./practiceServices";
import type { PracticeStore } from "./practiceStore";
import type { Press } from "./press";

interface PressOwner {
  /** The button is still held. */
  isCurrent(press: Press): boolean;
  onChunk(pcm: Uint8Array, rms: number, sampleRate: number): void;
  onMaxDurationReached(): void;
  onCaptureFailed(reason: string): void;
  /** The microphone is somebody else's now. */
  onPreempted(press: Press, reason: string): void;
}

/** Borrows the microphone for as long as the talk button is held. */
export function createPressMicrophone(
  services: PracticeServices,
  { show }: PracticeStore,
  owner: PressOwner,
) {
  const { log, monotonicNow } = services;
  const { onMaxDurationReached, onCaptureFailed } = owner;
  const recorder = services.openRecorder(
    { enableVolumeMeter: false, durationTickMs: 1000, onMaxDurationReached, onCaptureFailed },
    ({ isRecording, recordingDurationMs }) => show({ isRecording, recordingDurationMs }),
  );
  recorder.setOnPcmChunk(owner.onChunk);

  async function close(press: Press): Promise<void> {
    const { lease, clientTurnId } = press;
    press.lease = undefined;
    if (!lease) return;
    const onFailed = (error: unknown) =>
      log("practice_recorder_stop_failed", { clientTurnId, message: errorText(error) });
    if (services.isAudioOwner(lease)) await recorder.stop().catch(onFailed);
    await services.releaseAudio(lease).catch(() => {});
  }

  async function requireCurrent(press: Press) {
    if (owner.isCurrent(press) && press.lease && services.isAudioOwner(press.lease)) return press.lease;
    await close(press);
    throw new StaleAsyncOperationError();
  }

  return {
    close,
    /** Resolves to the rate in which the device records. */
    async open(press: Press): Promise<number> {
      const { clientTurnId, pressedAt, pressedAtMonotonicMs } = press;
      const requestedAt = monotonicNow();
      const granted = await services.acquireAudio("capture", {
        actor: "practice",
        onPreempt(reason) {
          press.lease = undefined;
          owner.onPreempted(press, reason);
        },
        quiesce: () => recorder.stop(),
      });
      if (!granted) throw new Error("audio device busy");
      press.lease = granted;
      const lease = await requireCurrent(press);
      press.sampleRate = getActiveCaptureSampleRate(lease);
      press.sttActive = true;
      log("practice_audio_session_acquired", {
        clientTurnId,
        elapsedMs: services.clock.now() - pressedAt,
        sampleRate: press.sampleRate,
        transitionEpoch: lease.transitionEpoch,
        clockDomain: "performance_now",
        pressToRequestMs: requestedAt - pressedAtMonotonicMs,
        requestMs: monotonicNow() - requestedAt,
      });
      const rate = await recorder.start(lease, {
        clientTurnId,
        mode: "practice",
        pttPressedAtMonotonicMs: pressedAtMonotonicMs,
      });
      await requireCurrent(press);
      return rate;
    },
  };
}
