/*
 * Joins the audio device, the player, the clock and the haptics with the speech functions of a
 * hook into one sound object for each mounted component. The screen gets that same object at every
 * render, and its stop runs when the component goes away.
 */
import { useEffect, useState } from "react";
import { createManagedFilePlayer } from "@/audio/managedFilePlayer";
import { acquireAudio, isAudioOwner, releaseAudio } from "@/audio/session";
import { useTextToSpeech } from "@/audio/tts/useTextToSpeech";
import { systemClock } from "@/platform/clock";
import { haptic } from "@/theme/haptics";
import { createWordSnapSounds, type WordSnapCue, type WordSnapSoundServices } from "./sounds";

// Those of the countdown last 140 ms: who does not speak by then is not heard meanwhile.
const CUES: Record<WordSnapCue, number> = {
  "countdown-3": require("@/assets/audio/wordsnap/countdown-3.wav"),
  "countdown-2": require("@/assets/audio/wordsnap/countdown-2.wav"),
  "countdown-1": require("@/assets/audio/wordsnap/countdown-1.wav"),
  correct: require("@/assets/audio/wordsnap/correct.wav"),
  wrong: require("@/assets/audio/wordsnap/wrong.wav"),
};
const UPDATE_MS = 50;

const services: Omit<WordSnapSoundServices, "speak" | "stopSpeaking"> = {
  clock: systemClock,
  createPlayer: (cue) => createManagedFilePlayer(CUES[cue], { updateInterval: UPDATE_MS }),
  acquire: (lifecycle) => acquireAudio("playback", lifecycle),
  release: releaseAudio,
  isOwner: isAudioOwner,
  haptic,
};

export function useWordSnapAudio() {
  const { speak, stop: stopSpeaking } = useTextToSpeech("word");
  // The initializer runs at the first render only. The generation and the lease thus outlive later
  // renders, and so do the speak and stopSpeaking of that first render.
  const [sounds] = useState(() => createWordSnapSounds({ ...services, speak, stopSpeaking }));
  // Nothing happens on mount: stop is handed over as the cleanup, so leaving ends the cue, gives
  // back its lease and stops the speech.
  useEffect(() => sounds.stop, [sounds]);
  return sounds;
}
