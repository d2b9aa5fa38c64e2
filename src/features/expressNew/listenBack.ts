/*
 * Wraps recorded PCM as a WAV, stores it and plays it under an audio lease, one playback at a
 * time. toggle puts a fresh record into the shared playback variable, and play compares its own
 * record with that variable after each wait, so a stop or a newer press makes the older run give
 * up. A failure ends in toggle, which stops the run if it is still the current one.
 */
import type { AudioLease } from "@/audio/audioLease";
import { buildWavBase64, RECORD_SAMPLE_RATE } from "@/audio/pcm";
import { encodeBase64 } from "@/platform/storage/base64";
import type { VoiceCaptureServices } from "./voiceCapture";

type Services = Pick<
  VoiceCaptureServices,
  "acquireAudio" | "releaseAudio" | "isAudioOwner" | "keepSound" | "createPlayer"
>;

interface Playback {
  generation: number;
  lease?: AudioLease;
  player?: ReturnType<Services["createPlayer"]>;
}

/** Plays a recording to whoever has made it. What fails stays silent. */
export function createListenBack(services: Services, tell: (isPlaying: boolean) => void) {
  let generation = 0;
  let playback: Playback | undefined;

  function stop() {
    const own = playback;
    if (!own) return;
    // Cleared before anything else, so that late player events are ignored and a second stop
    // returns at once.
    playback = undefined;
    tell(false);
    own.player?.dispose();
    if (own.lease) services.releaseAudio(own.lease).catch(() => {});
  }

  async function play(own: Playback, pcm: Uint8Array) {
    const isCurrent = () => playback === own;
    const uri = await services.keepSound(buildWavBase64(encodeBase64(pcm), RECORD_SAMPLE_RATE));
    if (!isCurrent()) return;
    const lease = await services.acquireAudio("playback", {
      actor: "express",
      onPreempt() {
        // The lease is lost here, and without it on the record stop does not release it again.
        own.lease = undefined;
        if (isCurrent()) stop();
      },
      quiesce: async () => own.player?.dispose(),
    });
    if (!lease) throw new Error("audio device busy");
    // A stop during the wait found no lease on the record, so this one must be given back here.
    if (!isCurrent() || !services.isAudioOwner(lease)) {
      await services.releaseAudio(lease);
      if (isCurrent()) stop();
      return;
    }
    // Set before the player is made: if that or play fails, stop can still release the lease.
    own.lease = lease;
    own.player = services.createPlayer(uri);
    const authority = { lease, generation: own.generation, isGenerationCurrent: isCurrent };
    const isStarted = own.player.play(authority, ({ isLoaded, playing, didJustFinish }) => {
      if (!isLoaded || !isCurrent()) return;
      if (didJustFinish) stop();
      else if (playing) tell(true);
    });
    if (!isStarted) throw new Error("managed playback rejected");
  }

  return {
    stop,
    /** The second press stops it. */
    async toggle(pcm: Uint8Array) {
      if (playback) return stop();
      if (pcm.length === 0) return;
      generation += 1;
      const own: Playback = { generation };
      playback = own;
      try {
        await play(own, pcm);
      } catch {
        if (playback === own) stop();
      }
    },
  };
}
