/*
 * Checks, with a scripted encoder that records its calls, that giving up the encoder during
 * preparation neither blocks the next `prepare` nor lets the abandoned one succeed.
 */
import type { PcmStreamPlayer } from "@/platform/pcmAudio";
import { settled } from "@/platform/scriptedClock";
import { createSttEncoder } from "./sttEncoder";

test("an encoder that is given up while it is prepared is prepared anew for the next speaker", async () => {
  const steps: string[] = [];
  const step = (name: string) => async () => {
    steps.push(name);
    await settled();
    return true;
  };
  const encoder = createSttEncoder({
    opusEncoderInit: step("init"),
    opusEncode: step("encode"),
    opusEncoderReset: step("reset"),
    opusEncoderDestroy: step("destroy"),
  } as unknown as PcmStreamPlayer);
  void encoder.prepare(16_000);
  // Not awaited, so it lands while the first "init" is still pending and the following `prepare`
  // has to start a second one.
  void encoder.destroy();
  expect(await encoder.prepare(16_000)).toBe(true);
  await encoder.reset();
  expect(steps).toEqual(["init", "destroy", "init", "reset"]);

  const late = encoder.prepare(48_000);
  void encoder.destroy();
  expect(await late).toBe(false);
});
