import type { AudioLease, AudioLeaseLifecycle } from "@/audio/audioLease";
import type { VoiceRecorderOptions } from "@/audio/recorder/recorderOptions";
import { diagnosticError } from "@/services/diagnostics/sanitize";
import { KeyedSingleFlight } from "@/services/keyedSingleFlight";
import type { VoiceClient } from "@/voice/session/types";
import type { CallActivation, RealtimeCallLifecycle } from "./callLifecycle";
import type { CallServices } from "./callServices";
import type { CallStore } from "./callStore";

interface SoundOwner
  extends Pick<AudioLeaseLifecycle, "onPreempt" | "quiesce">,
    Pick<VoiceRecorderOptions, "onPcmChunk" | "onCaptureFailed"> {}

/** The device's sound belongs to the call from its first activation to its end, whatever the connection does. */
export function createCallSound(
  services: Pick<CallServices, "clock" | "log" | "openRecorder" | "acquireAudio" | "releaseAudio">,
  session: Pick<VoiceClient, "activateAudioLease" | "detachAudioLease">,
  { getState, show }: CallStore,
  lifecycle: RealtimeCallLifecycle,
  { onPreempt, quiesce, ...hearing }: SoundOwner,
) {
  const { clock, log } = services;
  const activations = new KeyedSingleFlight<void>();
  const recorder = services.openRecorder(
    { enableVolumeMeter: false, durationTickMs: 0, ...hearing },
    ({ isRecording }) => show({ isRecording }),
  );
  let lease: AudioLease | undefined;

  const acquire = (callGeneration: number) =>
    services.acquireAudio("call-duplex", {
      actor: "realtime",
      onPreempt(reason, detail) {
        if (lifecycle.isCallCurrent(callGeneration)) onPreempt(reason, detail);
      },
      quiesce,
    });

  async function setUp(activation: CallActivation, isCurrent: () => boolean) {
    const { callGeneration } = activation;
    const startedAt = clock.now();
    let stage = "acquire_profile";
    const context = () => ({
      ...activation,
      sessionId: getState().currentSessionId,
      stage,
      leaseId: lease?.id ?? null,
      transitionEpoch: lease?.transitionEpoch ?? null,
      elapsedMs: clock.now() - startedAt,
    });
    try {
      const own = lease ?? (await acquire(callGeneration));
      if (!own) throw new Error("call audio unavailable");
      if (!lifecycle.isCallCurrent(callGeneration)) {
        log("rt_audio_start_superseded", context());
        return await services.releaseAudio(own);
      }
      lease = own;
      if (isCurrent()) {
        stage = "activate_sink";
        await session.activateAudioLease(own);
      }
      if (isCurrent()) {
        stage = "start_recorder";
        await recorder.start(own, { mode: "realtime" });
      }
      log(isCurrent() ? "rt_audio_start_succeeded" : "rt_audio_start_superseded", context());
    } catch (error) {
      log("rt_audio_start_failed", { ...context(), ...diagnosticError(error) });
      throw error;
    }
  }

  return {
    isHeld: () => lease !== undefined,
    activateCallAudio: (activation: CallActivation, isCurrent: () => boolean) =>
      activations.run(activation.activationGeneration, () => setUp(activation, isCurrent)),
    stopListening: recorder.stop,
    /** The call has no more use for it. Returns the way to give it back. */
    letGo(): () => Promise<void> {
      const held = lease;
      lease = undefined;
      if (!held) return async () => {};
      session.detachAudioLease(held);
      return () => services.releaseAudio(held);
    },
  };
}
