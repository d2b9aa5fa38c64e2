import { createOpusEncoder } from "./pcmAudioOpus.web";

/** An encoder of a browser that gives each packet only once it has heard the next frame. */
class HesitantEncoder {
  state = "unconfigured";
  private held: number | undefined;
  static isConfigSupported = async () => ({ supported: true });

  constructor(private readonly init: { output(chunk: object): void }) {}

  configure() {
    this.state = "configured";
  }
  reset() {
    this.held = undefined;
  }
  encode({ data }: { data: Uint8Array }) {
    const packet = this.held;
    this.held = data[0];
    if (packet === undefined) return;
    const copyTo = (target: Uint8Array) => target.fill(packet);
    void Promise.resolve().then(() => this.init.output({ byteLength: 1, copyTo }));
  }
}

class Frame {
  readonly data: Uint8Array;
  constructor(init: { data: Uint8Array }) {
    this.data = init.data;
  }
  close() {}
}

test("an encoder that holds a packet back keeps up with the voice", async () => {
  Object.assign(globalThis, { AudioEncoder: HesitantEncoder, AudioData: Frame });
  const encoder = createOpusEncoder();
  expect(await encoder.init(16_000, 320, 24_000)).toBe(true);
  const frame = (value: number) => new Uint8Array(640).fill(value);
  expect(await encoder.encode(frame(1))).toEqual([]);

  // From now on it is known, and nobody waits for what cannot come yet.
  jest.useFakeTimers();
  const packets: number[] = [];
  for (let value = 2; value <= 10; value += 1) {
    for (const [first = 0] of await encoder.encode(frame(value))) packets.push(first);
  }
  expect(packets).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9]);
});
