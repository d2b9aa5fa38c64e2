import type { AudioLease, AudioSessionProfile } from "@/audio/audioLease";
import { errorText } from "@/services/errorText";
import { MODE } from "@/voice/protocol";
import type { StreamSink, VoiceSessionServices } from "./sessionServices";

type LeaseServices = Pick<VoiceSessionServices, "acquireAudio" | "releaseAudio" | "isAudioOwner" | "log">;

/** Borrows the device's sound for each reply, from its first sound until it has been heard. */
export function createReplyLease(
  { acquireAudio, releaseAudio, isAudioOwner, log }: LeaseServices,
  onSilenced: () => void,
) {
  let held: AudioLease | undefined;
  let run = 0;

  const release = (lease: AudioLease) =>
    releaseAudio(lease).catch((error: unknown) =>
      log("tts_playback_release_failed", { message: errorText(error) }),
    );

  return {
    async take(sink: StreamSink, profile: AudioSessionProfile) {
      run += 1;
      const own = run;
      const generation = sink.currentGeneration();
      const isSameTurn = () => sink.currentGeneration() === generation;
      let lease: AudioLease | null = null;
      try {
        lease = await acquireAudio(profile, {
          actor: "voice-message",
          onPreempt(reason) {
            if (held === lease) held = undefined;
            if (!isSameTurn()) return;
            if (reason === "profile-invalidated") sink.activationFailed(generation, "native_failure");
            else sink.interruptStop(generation);
            onSilenced();
          },
          quiesce: () => sink.quiesce(generation),
          onRouteAvailabilityChanged(available) {
            if (isSameTurn()) sink.setRouteAvailable(available);
          },
        });
        if (!lease) throw new Error("audio device busy");
        if (own !== run || !isSameTurn() || !isAudioOwner(lease)) return await release(lease);
        held = lease;
        const isActive = await sink.activate(lease, generation);
        if (!isActive) throw new Error("audio stream activation rejected");
      } catch (error) {
        if (lease && isAudioOwner(lease)) await release(lease);
        if (own !== run || !isSameTurn()) return;
        if (!lease || held === lease) held = undefined;
        sink.activationFailed(generation);
        onSilenced();
        log("tts_playback_acquire_failed", { mode: MODE.Message, generation, message: errorText(error) });
      }
    },

    async giveBack(getSink: () => StreamSink | undefined) {
      run += 1;
      const lease = held;
      held = undefined;
      if (!lease) return;
      await release(lease);
      getSink()?.detachLease(lease);
    },
  };
}
