/*
 * Replaces sound with a formula over time. One level function feeds the microphone stores on a
 * timer and also gives the loudness of a playback clock. That clock causes no renders: whoever
 * needs a value asks its getters, which count from the last start. `speechMs` uses the same
 * reading speed, so the characters reach the end of a text 600 ms before its time is up.
 */
import { useEffect, useState } from "react";
import { VOICE_WAVEFORM_BUCKET_COUNT } from "@/audio/level";
import {
  publishVoiceInputVolume,
  publishVoiceInputWaveform,
  resetVoiceInputVolume,
  resetVoiceInputWaveform,
} from "@/audio/levelStore";

const TICK_MS = 80;
const BUCKET_SECONDS = 0.012;
const CHARS_PER_SECOND = 14;

/** A level from 0 to 1 that rises and falls as speech does. */
export function syntheticSpeechLevel(seconds: number): number {
  // `phrases` stays within ±0.5 and `flutter` within ±0.12, so the sum runs from 0 to 0.96. At
  // second 0 both are 0, which gives 0.12 + 0.36 = 0.48.
  const phrases = 0.5 * Math.sin(5.3 * seconds) * Math.sin(1.7 * seconds + 0.6);
  const flutter = 0.12 * Math.sin(23 * seconds + Math.sin(3.1 * seconds));
  return Math.min(1, Math.max(0, 0.12 + (0.5 + phrases) * 0.72 + flutter));
}

/** As if somebody spoke into the microphone. */
export function useSimulatedMicSignal(active: boolean) {
  useEffect(() => {
    if (!active) return;
    const startedAt = Date.now();
    const timer = setInterval(() => {
      const seconds = (Date.now() - startedAt) / 1000;
      publishVoiceInputVolume(Math.round(syntheticSpeechLevel(seconds) * 1000) / 1000);
      // Oldest first: the last bucket is 0.012 s old.
      const ages = Array.from(
        { length: VOICE_WAVEFORM_BUCKET_COUNT },
        (_, index) => (VOICE_WAVEFORM_BUCKET_COUNT - index) * BUCKET_SECONDS,
      );
      publishVoiceInputWaveform(ages.map((age) => syntheticSpeechLevel(seconds - age)));
    }, TICK_MS);
    return () => {
      clearInterval(timer);
      resetVoiceInputVolume();
      resetVoiceInputWaveform();
    };
  }, [active]);
}

/** How long a text takes to be read out, with a moment of silence after it. */
export const speechMs = (text: string): number => (text.length / CHARS_PER_SECOND) * 1000 + 600;

function createPlaybackClock() {
  let startedAt = Date.now();
  let isPlaying = false;
  const getAudioPlayedMs = () => (isPlaying ? Date.now() - startedAt : 0);
  return {
    follow(playing: boolean) {
      startedAt = Date.now();
      isPlaying = playing;
    },
    voice: {
      getAudioPlayedMs,
      getAudioCeilChars: () => (getAudioPlayedMs() / 1000) * CHARS_PER_SECOND,
      getPlaybackRms: () => (isPlaying ? syntheticSpeechLevel(getAudioPlayedMs() / 1000) * 0.8 : 0),
    },
  };
}

/** As if the tutor read the text out. */
export function usePreviewPlaybackClock(playing: boolean, text: string) {
  const [clock] = useState(createPlaybackClock);
  // `text` is a dependency only to restart the count when the next text begins without a pause.
  useEffect(() => clock.follow(playing), [clock, playing, text]);
  return clock.voice;
}
