/*
 * Checks the order in which a capture asks for and closes microphones when one recording replaces
 * another that is still opening. The mocked openMicrophone logs to steps and leaves each request
 * pending in asked until the test calls allow.
 */
import { settled } from "@/platform/scriptedClock";
import { createCapture } from "./pcmAudioCapture";
import type { MicDataEvent, Microphone, MicrophoneOptions } from "./pcmAudioTypes";

const steps: string[] = [];
const asked: { options: MicrophoneOptions; allow: () => void }[] = [];

jest.mock("./pcmAudioMicrophone", () => ({
  openMicrophone: (options: MicrophoneOptions) =>
    new Promise<Microphone>((resolve) => {
      const name = `microphone ${asked.length + 1}`;
      steps.push(`ask for ${name}`);
      const microphone = {
        close: async () => {
          steps.push(`close ${name}`);
        },
        facts: () => ({}),
      };
      asked.push({ options, allow: () => resolve(microphone) });
    }),
}));

const run = (recorderGeneration: number) => ({ transitionEpoch: 1, recorderGeneration, engineGeneration: 1 });

test("a recording that is given up while the user is asked never hears anything, and the next one does", async () => {
  const heard: MicDataEvent[] = [];
  const capture = createCapture((event) => heard.push(event), jest.fn());
  const first = capture.start(16_000, run(1)).catch((error: Error) => error.message);
  await settled();
  await capture.stop();
  const second = capture.start(16_000, run(2));
  await settled();
  // The second request has to wait, because the abandoned one has not been answered and so cannot
  // be closed yet.
  expect(steps).toEqual(["ask for microphone 1"]);

  asked[0]?.allow();
  expect(await first).toBe("the microphone was stopped while it started");
  await settled();
  expect(steps).toEqual(["ask for microphone 1", "close microphone 1", "ask for microphone 2"]);
  asked[1]?.allow();
  await second;
  // Chunks of 640 bytes are 320 samples of 16 bits, 20 ms at 16,000 Hz. The one from microphone 1
  // is dropped, since its recording is no longer the current one.
  asked[0]?.options.onChunk(new Uint8Array(640));
  asked[1]?.options.onChunk(new Uint8Array(640));
  expect(heard.map(({ recorderGeneration, bytes }) => [recorderGeneration, bytes])).toEqual([[2, 640]]);
  await capture.stop();
  expect(steps.at(-1)).toBe("close microphone 2");
});
