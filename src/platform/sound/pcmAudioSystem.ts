import { Platform } from "react-native";
import {
  AudioManager,
  AudioContext as PhoneAudioContext,
  RecordingNotificationManager,
  type SessionOptions,
} from "react-native-audio-api";
import { type AudioSessionProfile, HUNG_UP, INTERRUPTED } from "./pcmAudioTypes";
import { isPlayingFile, pauseFiles } from "./soundPlayer";

const isAndroid = Platform.OS === "android";

const PLAYBACK: SessionOptions = { iosCategory: "playback", iosMode: "spokenAudio" };
const CAPTURE: SessionOptions = {
  iosCategory: "playAndRecord",
  iosMode: "default",
  iosOptions: ["defaultToSpeaker", "allowBluetoothHFP"],
  iosAllowHaptics: true,
};
/** In this mode the audio library, as `patches` mends it, takes the tutor's voice out of what the microphone hears. */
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
  // iPhones go on with a reply by themselves after an interruption, but a recording would have a hole.
  AudioManager.observeAudioInterruptions(SESSIONS[profile] === PLAYBACK ? null : "gainTransient");
}

/** iPhones do it by themselves, and so do players of files. */
export function silenceOthers(): void {
  if (isAndroid) AudioManager.observeAudioInterruptions("gainTransient");
}

export async function closeSession(): Promise<void> {
  AudioManager.observeAudioInterruptions(null);
  await AudioManager.setAudioSessionActivity(false);
}

export function onInterruption(listener: (reason: string) => void): void {
  AudioManager.addSystemEventListener("interruption", ({ type }) => {
    // To Android, a player of ours that begins is somebody else.
    if (type === "began" && !isPlayingFile()) listener(INTERRUPTED);
  });
  RecordingNotificationManager.addEventListener("recordingNotificationPause", () => listener(HUNG_UP));
}

/** From now on the loudspeaker would be heard by everybody around. */
export function onHeadphonesPulled(listener: () => void): void {
  AudioManager.addSystemEventListener("routeChange", ({ reason }) => {
    if (reason !== "OldDeviceUnavailable") return;
    pauseFiles();
    listener();
  });
}

/** Android lets an app in the background use the microphone only under a notice; iOS needs none. */
export async function showCallNotice(title: string, text: string, hangUp: string): Promise<void> {
  if (!isAndroid) return;
  // The notice always has this one button, which stops the microphone and then tells us.
  const button = { pauseActionTitle: hangUp, resumeActionTitle: hangUp };
  await RecordingNotificationManager.show({ title, contentText: text, ...button });
}

export async function hideCallNotice(): Promise<void> {
  if (isAndroid) await RecordingNotificationManager.hide();
}

export const systemFacts = (): Record<string, unknown> => ({
  system: Platform.OS,
  deviceSampleRate: AudioManager.getDevicePreferredSampleRate(),
});
