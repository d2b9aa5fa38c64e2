/*
 * Drives the device speech core with a hand-made adapter, clock and authority, so that no real
 * voice is needed. The adapter only notes what it was told and keeps the callbacks, which lets a
 * test decide when the device reports an end or a failure. The tests read the resolved boolean
 * together with the order of adapter calls. The last table checks how a learning language becomes
 * a voice tag.
 */
import { scriptedAuthority } from "@/audio/scriptedSounds";
import { scriptedClock, settled } from "@/platform/scriptedClock";
import type { SpeechCallbacks } from "@/platform/types";
import { speechLanguage } from "./deviceTts";
import { DeviceTtsCore } from "./deviceTtsCore";

// Importing deviceTts builds its shared core at once; an empty object is enough, as the
// constructor merely stores its options.
jest.mock("@/platform/sound/deviceSpeech", () => ({ deviceSpeech: {} }));

function openVoice() {
  const clock = scriptedClock();
  const told: string[] = [];
  const errors: unknown[] = [];
  const callbacks: SpeechCallbacks[] = [];
  const right = scriptedAuthority();
  const adapter = {
    async stop() {
      told.push("stop");
    },
    speak(text: string, _language: string, notices: SpeechCallbacks) {
      told.push(text);
      callbacks.push(notices);
    },
  };
  const { isLeaseOwner } = right;
  const voice = new DeviceTtsCore({ adapter, isLeaseOwner, clock, onError: (error) => errors.push(error) });
  return { ...right, clock, told, errors, callbacks, adapter, voice };
}

test("a newer text ends the one before it", async () => {
  const { authority, told, callbacks, voice } = openVoice();
  const first = voice.speak("first", "en-US", authority);
  await settled();
  const second = voice.speak("second", "en-US", authority);
  expect(await first).toBe(false);
  await settled();
  // The late notice of the ended text changes nothing: its promise is already settled, and the
  // second run stays the active one.
  callbacks[0]?.onDone();
  callbacks[1]?.onDone();
  expect(await second).toBe(true);
  expect(told).toEqual(["stop", "first", "stop", "second"]);
});

test("a text counts as spoken only while its caller held the session", async () => {
  const { authority, state, told, callbacks, voice } = openVoice();
  const spoken = voice.speak("first", "en-US", authority);
  await settled();
  state.ownerId = 2;
  callbacks[0]?.onDone();
  expect(await spoken).toBe(false);
  // Without the lease the call returns before it reaches the adapter, so told holds neither
  // another "stop" nor "second".
  expect(await voice.speak("second", "en-US", authority)).toBe(false);
  state.ownerId = 1;
  expect(await voice.speak("  ", "en-US", authority)).toBe(false);
  expect(told).toEqual(["stop", "first"]);
});

// The limit is 800 ms plus 80 ms a letter: 10 letters give 1600 ms, while 300 would give 24,800 ms
// and are cut to 20,000.
test.each([
  [10, 1600],
  [300, 20_000],
])("a device without a voice is given up: a text of %d letters after %d ms", async (letters, ms) => {
  const { authority, clock, told, voice } = openVoice();
  let result: boolean | undefined;
  void voice.speak("x".repeat(letters), "en-US", authority).then((spoken) => {
    result = spoken;
  });
  await clock.pass(ms - 1);
  expect(result).toBeUndefined();
  await clock.pass(1);
  expect(result).toBe(false);
  expect(told.at(-1)).toBe("stop");
});

test("only its own caller stops a text", async () => {
  const { authority, told, voice } = openVoice();
  const spoken = voice.speak("first", "en-US", authority);
  await settled();
  expect(await voice.stop({ ...authority, generation: 2 })).toBe(false);
  expect(told).toEqual(["stop", "first"]);
  expect(await voice.stop(authority)).toBe(true);
  expect(await spoken).toBe(false);
});

test("every failure of the device is told and ends the text", async () => {
  const { authority, errors, callbacks, adapter, voice } = openVoice();
  const spoken = voice.speak("first", "en-US", authority);
  await settled();
  callbacks[0]?.onError();
  expect(await spoken).toBe(false);
  // The core keeps a reference to this very adapter object, so the replaced method is used from
  // the next text on.
  adapter.speak = () => {
    throw new Error("no voice");
  };
  expect(await voice.speak("second", "en-US", authority)).toBe(false);
  // A failed stop ends the text before speak is reached, which is why "no voice" is not told a
  // second time.
  adapter.stop = () => Promise.reject(new Error("no device"));
  expect(await voice.speak("third", "en-US", authority)).toBe(false);
  expect(errors.map(String)).toEqual(["Error: device speech failed", "Error: no voice", "Error: no device"]);
});

// "PT-br" misses the tag pattern because of its capitals and is found in the table by "pt"; "yue"
// is cut to "yu", which the table lacks.
test.each([
  ["", "en-US"],
  ["zh", "zh-CN"],
  ["PT-br", "pt-BR"],
  ["pt_BR", "pt-BR"],
  ["zh-Hant", "zh-Hant"],
  ["yue", "en-US"],
])("the voice for %p is %s", (language, voice) => {
  expect(speechLanguage(language)).toBe(voice);
});
