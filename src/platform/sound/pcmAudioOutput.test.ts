/*
 * Checks that the output drops a context whose resume failed, and that a channel lets go of its
 * sources and their end listeners. Both tests work on stub contexts with the few methods the code
 * calls.
 */
import { createChannel, createOutput } from "./pcmAudioOutput";
import { createAudioContext } from "./pcmAudioSystem";

jest.mock("./pcmAudioSystem", () => ({ createAudioContext: jest.fn() }));

test("after an output that did not start, the next sound takes a new one", async () => {
  const node = { connect() {}, gain: {} };
  const close = jest.fn(async () => {});
  // Queues one context per call. The stubs have no state, so wake takes them for not running and
  // calls resume.
  const open = (resume: () => Promise<void>) =>
    jest
      .mocked(createAudioContext)
      .mockReturnValueOnce({ resume, close, createGain: () => node, createAnalyser: () => node } as never);
  open(() => Promise.reject(new Error("refused")));
  open(async () => {});
  const output = createOutput(() => {});
  await expect(output.openChannel()).rejects.toThrow("refused");
  await output.openChannel();
  expect([jest.mocked(createAudioContext).mock.calls.length, close.mock.calls.length]).toEqual([2, 1]);
});

test("no sound is kept once it has ended or was cut off", () => {
  jest.useFakeTimers();
  const sources: (ReturnType<typeof node> & { onEnded?: (() => void) | null })[] = [];
  const node = () => ({ connect() {}, disconnect() {}, stop() {}, start() {} });
  const gain = { setValueAtTime() {}, linearRampToValueAtTime() {} };
  const channel = createChannel({
    currentTime: 0,
    createGain: () => ({ ...node(), gain }),
    createAnalyser: node,
    createBuffer: () => ({ copyToChannel() {} }),
    createBufferSource() {
      const source: (typeof sources)[number] = node();
      sources.push(source);
      return source;
    },
  } as unknown as BaseAudioContext);
  const ended: number[] = [];
  for (const piece of [0, 1, 2]) channel.play(new Float32Array(8), piece, () => ended.push(piece));

  const isHeld = () => sources.map(({ onEnded }) => Boolean(onEnded));
  sources[0]?.onEnded?.();
  expect([ended, isHeld()]).toEqual([[0], [false, true, true]]);
  channel.close();
  // Fires the 100 ms timer in which close releases the remaining sources.
  jest.runAllTimers();
  // Pieces 1 and 2 were cut off, so their listeners are removed without being called and ended
  // still holds just piece 0.
  expect([ended, isHeld()]).toEqual([[0], [false, false, false]]);
});
