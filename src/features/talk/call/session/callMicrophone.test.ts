import { scriptedClock, settled } from "@/platform/scriptedClock";
import { createCallMicrophone } from "./callMicrophone";

test("a slow line still tells the server that the button was let go", async () => {
  const clock = scriptedClock();
  const sent: number[] = [];
  let isFull = false;
  const microphone = createCallMicrophone(
    { clock, log() {}, opus: {} },
    {
      send([sample = 0]) {
        if (!isFull) sent.push(sample);
        return !isFull;
      },
      getBufferedAmount: () => 0,
      onFailure() {},
    },
  );
  const hears = async (sample: number) => {
    microphone.hear(new Uint8Array([sample, sample]));
    await settled();
  };
  microphone.setMode("ptt");
  await microphone.open("pcm", () => true);
  microphone.press();
  await hears(1);
  isFull = true;
  await hears(2);
  microphone.release();
  isFull = false;
  await clock.pass(500);
  await hears(3);
  await clock.pass(1500);
  await hears(4);
  expect(sent).toEqual([1, 0]);
});
