import { Platform } from "react-native";
import {
  AudioManager,
  AudioContext as PhoneAudioContext,
  RecordingNotificationManager,
  type SessionOptions,
} from "react-native-audio-api";
import type { AudioSessionProfile } from "./pcmAudioTypes";

const PLAYBACK: SessionOptions = { iosCategory: "playback", iosMode: "spokenAudio" };
const CAPTURE: SessionOptions = {
  iosCategory: "playAndRecord",
  iosMode: "default",
  iosOptions: ["defaultToSpeaker", "allowBluetoothHFP"],
  iosAllowHaptics: true,
};
/** In this mode the system takes the tutor's voice out of what the microphone hears. */
const CALL: SessionOptions = { ...CAPTURE, iosMode: "voiceChat" };

const SESSIONS: Record<AudioSessionProfile, SessionOptions> = {
  playback: PLAYBACK,
  "practice-playback": PLAYBACK,
  capture: CAPTURE,
  "processed-capture": CAPTURE,
  "call-duplex": CALL,
};

/** The library speaks the browsers' interface, as far as this app uses it. */
export const createAudioContext = (sampleRate: number): AudioContext =>
  new PhoneAudioContext({ sampleRate }) as unknown as AudioContext;

export async function openSession(profile: AudioSessionProfile): Promise<void> {
  AudioManager.setAudioSessionOptions(SESSIONS[profile]);
  await AudioManager.setAudioSessionActivity(true);
  // Other sounds end with the app's stay in the foreground. On Android, asking for them would silence our own players.
  AudioManager.observeAudioInterruptions(profile === "call-duplex" ? "gain" : null);
}

export async function closeSession(): Promise<void> {
  AudioManager.observeAudioInterruptions(null);
  await AudioManager.setAudioSessionActivity(false);
}

export function onInterruption(listener: (reason: string) => void): void {
  AudioManager.addSystemEventListener("interruption", ({ type }) => {
    if (type === "began") listener("interrupted by the system");
  });
}

/** Android lets an app in the background use the microphone only under a notice; iOS needs none. */
export async function showCallNotice(title: string, text: string): Promise<void> {
  if (Platform.OS === "android") await RecordingNotificationManager.show({ title, contentText: text });
}

export async function hideCallNotice(): Promise<void> {
  if (Platform.OS === "android") await RecordingNotificationManager.hide();
}

export const systemFacts = (): Record<string, unknown> => ({
  system: Platform.OS,
  deviceSampleRate: AudioManager.getDevicePreferredSampleRate(),
});
