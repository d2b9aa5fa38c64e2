/*
 * Checks in which order encoders call the one device they share. The fake device notes a step when
 * it is called and answers later, so calls can overlap as on a phone.
 */
import { settled } from "@/platform/scriptedClock";
import type { PcmStreamPlayer } from "@/platform/sound/pcmAudio";
import { createSttEncoder } from "./sttEncoder";

/** A device that notes what its encoder is told. */
function openDevice() {
  const steps: string[] = [];
  const step = (name: string) => async () => {
    steps.push(name);
    await settled();
    return true;
  };
  const device = {
    opusEncoderInit: step("init"),
    opusEncode: step("encode"),
    opusEncoderReset: step("reset"),
    opusEncoderDestroy: step("destroy"),
  } as unknown as PcmStreamPlayer;
  return { steps, device };
}

const SPEECH = new Uint8Array(640);

test("an encoder that is given up while it is prepared is prepared anew for the next connection", async () => {
  const { steps, device } = openDevice();
  const encoder = createSttEncoder(device);
  void encoder.prepare(16_000);
  // Comes while the first init still runs. It must also forget that pending preparation, or the
  // next prepare would share it and no second init would follow.
  void encoder.destroy();
  expect(await encoder.prepare(16_000)).toBe(true);
  await encoder.encode(SPEECH);
  await encoder.reset();
  expect(steps).toEqual(["init", "destroy", "init", "encode", "reset"]);
});

test("two screens with speech recognition do not take the encoder from each other", async () => {
  const { steps, device } = openDevice();
  const [chat, game] = [createSttEncoder(device), createSttEncoder(device)];
  await chat.prepare(16_000);
  await game.prepare(16_000);
  await game.destroy();
  // The game has destroyed the encoder, so chat sets it up again before it encodes. The game's
  // second destroy does nothing, as it holds nothing.
  await chat.encode(SPEECH);
  await game.destroy();
  await chat.encode(SPEECH);
  expect(steps).toEqual(["init", "init", "destroy", "init", "encode", "encode"]);
});
