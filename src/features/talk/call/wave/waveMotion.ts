import type { RealtimeVoiceVisualState } from "@/voice/session/visualState";

/** "listening" is said by screens that have no call. */
export type WaveState = RealtimeVoiceVisualState | "listening";

const BREATH_MS = 3600;
const clamp = (level: number) => Math.min(1, Math.max(0, level));

/** From 0 to 1 and back, as one breathes at rest. */
export const breathAt = (ms: number) =>
  (Math.sin(((2 * Math.PI) / BREATH_MS) * (ms % BREATH_MS) - Math.PI / 2) + 1) / 2;

interface Levels {
  breath: number;
  /** how loud each of them is, from 0 to 1 */
  learner: number;
  tutor: number;
}

/** How high and how fast the wave goes. */
export function computeWaveProps(
  state: WaveState,
  { breath, learner, tutor }: Levels,
): { amplitude: number; speed: number } {
  switch (state) {
    case "connecting":
      return { amplitude: 0.08 + 0.08 * breath, speed: 0.01 + 0.008 * breath };
    case "waiting":
      return { amplitude: 0.1 + 0.1 * breath, speed: 0.016 + 0.004 * breath };
    case "listening":
    case "hearing": {
      const voice = clamp(learner) ** 0.58;
      return { amplitude: 0.025 + 0.02 * breath + 1.35 * voice, speed: 0.012 + 0.05 * voice };
    }
    case "thinking":
      return { amplitude: 0.92 + 0.18 * breath, speed: 0.034 + 0.006 * breath };
    case "speaking": {
      const voice = clamp(tutor) ** 0.75;
      return {
        amplitude: 0.22 + 0.08 * breath + 0.92 * voice + 0.25 * clamp(learner) ** 0.6,
        speed: 0.044 + 0.008 * breath + 0.016 * voice,
      };
    }
    default:
      return { amplitude: 0.12 + 0.04 * breath, speed: 0.014 };
  }
}

interface TutorPlayback {
  getPlaybackRms?(): number;
  getAudioPlayedMs?(): number;
}

/** How loud the tutor is. Some devices do not tell: then the wave swings for as long as the speech moves on. */
export function createTutorLevel() {
  let playedMs = 0;
  let envelope = 0;
  return (state: WaveState, ms: number, { getPlaybackRms, getAudioPlayedMs }: TutorPlayback): number => {
    if (state !== "speaking") {
      playedMs = 0;
      envelope = 0;
      return 0;
    }
    const level = clamp((getPlaybackRms?.() ?? 0) * 2.6);
    if (level > 0.01) return level;
    const played = getAudioPlayedMs?.() ?? 0;
    envelope = played > playedMs + 1 ? Math.min(1, envelope + 0.5) : Math.max(0, envelope - 0.12);
    playedMs = played;
    const s = ms / 1000;
    const swing = 0.5 + 0.32 * Math.sin(7.5 * s) + 0.14 * Math.sin(13.3 * s + 1.7);
    return clamp((0.22 + swing * 0.36) * envelope);
  };
}
