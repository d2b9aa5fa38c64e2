import type { Clock } from "@/platform/clock";

/** Below it, a microphone's 16-bit samples hold no speech. */
const QUIET_RMS = 300;
/** A word that goes on through a cue may be silent in its middle. */
const LONGEST_GAP_MS = 300;

/**
 * The microphone hears the cues, too. What it hears meanwhile is sent only if the learner speaks right before or after:
 * a word with a gap sounds like another one.
 */
export function createCueFilter(clock: Clock, send: (pcm: Uint8Array) => void) {
  let spokeAt = Number.NEGATIVE_INFINITY;
  let held: Uint8Array[] = [];
  return (pcm: Uint8Array, rms: number, isCuePlaying: boolean) => {
    const isSpeech = !isCuePlaying && rms > QUIET_RMS;
    if (isSpeech) spokeAt = clock.now();
    if (isCuePlaying && clock.now() - spokeAt > LONGEST_GAP_MS) {
      held.push(pcm);
      return;
    }
    if (isSpeech) held.forEach(send);
    held = [];
    send(pcm);
  };
}
