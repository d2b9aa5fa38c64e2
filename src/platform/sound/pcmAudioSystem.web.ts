import type { AudioSessionProfile } from "./pcmAudioTypes";

/** What some phones' browsers offer: it decides whether the mute switch counts and which loudspeaker sounds. */
interface BrowserAudioSession {
  type: "auto" | "playback" | "play-and-record";
}

const setType = (type: BrowserAudioSession["type"]) => {
  const { audioSession } = navigator as { audioSession?: BrowserAudioSession };
  if (audioSession) audioSession.type = type;
};

export const createAudioContext = (sampleRate: number): AudioContext => new AudioContext({ sampleRate });

export async function openSession(profile: AudioSessionProfile): Promise<void> {
  setType(profile === "playback" || profile === "practice-playback" ? "playback" : "play-and-record");
}

export async function closeSession(): Promise<void> {
  setType("auto");
}

/** The browser tells of an interruption through the output and the microphone themselves. */
export function onInterruption(_listener: (reason: string) => void): void {}

/** Browsers see to it. */
export function silenceOthers(): void {}
export function onHeadphonesPulled(_listener: () => void): void {}

/** A hidden page goes on sounding; the notice is the one that browsers show for whatever plays. */
export async function showCallNotice(title: string, text: string, _hangUp: string): Promise<void> {
  if (navigator.mediaSession) navigator.mediaSession.metadata = new MediaMetadata({ title, artist: text });
}

export async function hideCallNotice(): Promise<void> {
  if (navigator.mediaSession) navigator.mediaSession.metadata = null;
}

export const systemFacts = (): Record<string, unknown> => ({ system: "browser" });
