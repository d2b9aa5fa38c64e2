/*
 * Wraps one managed sound in a handle that can play, pause, seek and be disposed. A play first
 * waits for the article's lease and gives up quietly when a later play, pause or dispose has
 * raised the play counter meanwhile. Seeks have a counter of their own, so a newer seek replaces
 * an older one without disturbing a play.
 */
import { hasBrokenOff, waitUntilAudioReady, wasInterrupted } from "@/audio/audioReady";
import type { ManagedFilePlayerCore } from "@/audio/managedFilePlayer";
import type {
  ChunkAudioHandle,
  ChunkPlaybackStatus,
} from "@/features/articles/reading/ArticleReadingSession";
import type { Clock } from "@/platform/clock";
import type { ArticleAudioLease } from "./articleAudioLease";

/** Plays the sound of one chunk, for as long as its article has the right to be heard. */
export function createChunkAudio(
  sound: ManagedFilePlayerCore,
  lease: ArticleAudioLease,
  onStatus: (status: ChunkPlaybackStatus) => void,
  clock: Clock,
): ChunkAudioHandle {
  let plays = 0;
  let seeks = 0;
  return {
    async play() {
      plays += 1;
      const generation = plays;
      const granted = await lease.get();
      if (generation !== plays) return;
      if (!lease.owns(granted)) throw new Error("reading audio ownership lost");
      const isGenerationCurrent = (asked: number) => asked === plays && lease.owns(granted);
      const isPlaying = sound.play({ lease: granted, generation, isGenerationCurrent }, (status) =>
        onStatus({
          position: status.currentTime,
          duration: status.duration,
          playing: status.playing,
          ended: status.didJustFinish,
          failed: hasBrokenOff(status),
          interrupted: wasInterrupted(status),
        }),
      );
      if (!isPlaying) throw new Error("reading audio play failed");
    },
    pause() {
      sound.pause();
      // Makes a play that still waits for its lease give up; otherwise it would start the sound
      // after this pause.
      plays += 1;
    },
    async seek(seconds) {
      seeks += 1;
      const mine = seeks;
      const isReady = await waitUntilAudioReady(sound, undefined, clock);
      // Comes before the timeout check, so a seek that was replaced, or whose sound is gone, ends
      // quietly instead of throwing.
      if (mine !== seeks || sound.isDisposed) return;
      if (!isReady) throw new Error("reading audio load timed out");
      await sound.seekTo(seconds);
    },
    dispose() {
      plays += 1;
      sound.dispose();
    },
  };
}
