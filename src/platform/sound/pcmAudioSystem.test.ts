/*
 * Checks how sessions ask Android for the sound and which system events reach the app's listeners.
 * The native libraries are replaced by fakes that record requests and keep each listener under its
 * event's name, so a test can fire events by hand. The real sound player runs on a fake file
 * player, because the interruption listener asks it whether a file is playing.
 */
import { onHeadphonesPulled, onInterruption, openSession } from "./pcmAudioSystem";
import { HUNG_UP, INTERRUPTED } from "./pcmAudioTypes";
import { createSoundPlayer } from "./soundPlayer";

/**
 * Jest lifts `jest.mock` above the imports and refuses outer variables in its factories unless
 * their names begin with `mock`.
 */
const mockListeners: Record<string, (event: object) => void> = {};
const mockAsked: (string | null)[] = [];
const mockPauses = jest.fn();

jest.mock("react-native/Libraries/Utilities/Platform", () => ({ default: { OS: "android", select() {} } }));
jest.mock("react-native-audio-api", () => {
  const listen = (name: string, listener: (event: object) => void) => {
    mockListeners[name] = listener;
  };
  return {
    AudioManager: {
      setAudioSessionOptions() {},
      setAudioSessionActivity: async () => {},
      observeAudioInterruptions: (how: string | null) => mockAsked.push(how),
      addSystemEventListener: listen,
    },
    RecordingNotificationManager: { addEventListener: listen },
  };
});
jest.mock("expo-audio", () => ({
  createAudioPlayer: () => ({ addListener() {}, play() {}, pause: mockPauses, remove() {}, release() {} }),
}));

test("on Android other apps fall silent for a recording and a call; files ask for themselves", async () => {
  const profiles = ["playback", "capture", "processed-capture", "call-duplex"] as const;
  for (const profile of profiles) await openSession(profile);
  expect(mockAsked).toEqual([null, "gainTransient", "gainTransient", "gainTransient"]);
});

test("a cue of ours interrupts nothing, while another app, a press in the notice and pulled headphones do", () => {
  const told: string[] = [];
  onInterruption((reason) => told.push(reason));
  onHeadphonesPulled(() => told.push("pulled"));
  const cue = createSoundPlayer(1);
  cue.play();
  mockListeners.interruption?.({ type: "began" });
  expect(told).toEqual([]);
  mockListeners.routeChange?.({ reason: "NewDeviceAvailable" });
  mockListeners.routeChange?.({ reason: "OldDeviceUnavailable" });
  // The one pause is the cue's: pulled headphones pause the files before the listener hears of it.
  expect([told, mockPauses.mock.calls.length]).toEqual([["pulled"], 1]);

  // Pausing through the system left the cue among the wanted players; until it is removed, "began"
  // would still be ignored.
  cue.remove();
  mockListeners.interruption?.({ type: "ended" });
  mockListeners.interruption?.({ type: "began" });
  mockListeners.recordingNotificationPause?.({});
  expect(told).toEqual(["pulled", INTERRUPTED, HUNG_UP]);
});
