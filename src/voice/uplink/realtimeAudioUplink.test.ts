/*
 * Drives the uplink with a fake socket and encoder, then the microphone gate and the held speech
 * by themselves. Every chunk is filled with one number, its mark, and `sent` keeps the first byte
 * of each frame, so the order of arrival can be read from the marks. Logs, encoder resets and
 * failures land together in `news`, which shows their order too. The socket's fill level and the
 * encoder can be changed in the middle of a test.
 */
import { settled } from "@/platform/scriptedClock";
import { ContinuousAudioInputGate } from "./continuousAudioInputGate";
import { HeldSpeech } from "./heldSpeech";
import { RealtimeAudioUplink } from "./realtimeAudioUplink";

function setUp() {
  const sent: number[] = [];
  const news: string[] = [];
  const socket = { buffered: 0, takes: true };
  // Two packets for each chunk, so opus marks show up twice and pcm marks once.
  const encoder = { encode: async (pcm: Uint8Array) => [pcm, pcm] as Uint8Array[] };
  const uplink = new RealtimeAudioUplink({
    send(frame) {
      if (socket.takes) sent.push(frame[0] ?? -1);
      return socket.takes;
    },
    getBufferedAmount: () => socket.buffered,
    encodeOpus: (pcm) => encoder.encode(pcm),
    resetOpus: async () => void news.push("encoder reset"),
    onLog: ({ event, reason }) => news.push(reason ? `${event}: ${reason}` : event),
    onFailure: (reason) => news.push(`failed: ${reason}`),
  });
  const say = (mark: number, length = 640) => uplink.enqueue(new Uint8Array(length).fill(mark));
  return { uplink, sent, news, socket, encoder, say };
}

test("speech goes out in order, as packets when the server wants them, and its end comes last", async () => {
  const { uplink, sent, news, say } = setUp();
  expect(say(0)).toBe(false);
  expect([uplink.begin("opus"), uplink.begin("pcm")]).toEqual([true, false]);
  expect([say(1), say(2), say(3, 0)]).toEqual([true, true, false]);
  // `push` returns the new length, so this stop message always counts as sent.
  expect(await uplink.finish(() => sent.push(99) > 0)).toBe(true);
  expect(sent).toEqual([1, 1, 2, 2, 99]);
  // The encoder is reset once as the stream begins and once behind the stop message.
  expect(news).toEqual(["stream_start", "encoder reset", "encoder reset", "stream_stop"]);
  expect(uplink.getSnapshot()).toMatchObject({ state: "idle", queuedFrames: 0, queuedBytes: 0 });
});

test("a full queue refuses a chunk and goes on", async () => {
  const { uplink, sent, news, say } = setUp();
  uplink.begin("pcm");
  // Nothing is awaited in this loop, so all 160 chunks are still waiting when the next one comes.
  // They hold only 320 bytes: it is the frame limit that refuses it.
  for (let at = 0; at < 160; at += 1) say(at, 2);
  expect(say(200, 2)).toBe(false);
  expect(uplink.getSnapshot()).toMatchObject({
    state: "active",
    droppedFrames: 1,
    queueFramesHighWater: 160,
  });
  await settled();
  // A chunk of exactly 65,536 bytes still fits an empty queue and an empty socket; a single byte
  // more is refused.
  expect([say(1, 65_536), say(2, 1)]).toEqual([true, false]);
  await settled();
  expect(sent).toHaveLength(161);
  expect(news.filter((line) => line.startsWith("queue_drop"))).toHaveLength(2);
});

// With 65,036 bytes in the socket, a chunk of 640 makes 65,676, over the 65,536 allowed for pcm.
// In the second row there is room, but `send` returns false. Both must end with the same reason.
test.each<[string, (parts: ReturnType<typeof setUp>) => void, string]>([
  ["socket is full", ({ socket }) => Object.assign(socket, { buffered: 65_036 }), "transport_backpressure"],
  ["socket is gone", ({ socket }) => Object.assign(socket, { takes: false }), "transport_backpressure"],
])("the stream ends when the %s, and can begin anew", async (_name, breakIt, reason) => {
  const parts = setUp();
  const { uplink, sent, news, socket, say } = parts;
  uplink.begin("pcm", () => news.push("emergency stop"));
  breakIt(parts);
  say(1);
  say(2);
  await settled();
  await settled();
  Object.assign(socket, { buffered: 0, takes: true });
  // The socket has recovered, but a failed stream stays failed until `abort`.
  expect(say(3)).toBe(false);
  // Two chunks were waiting and one failure is told: the second belongs to a stream that is
  // already over and is skipped. The emergency stop comes before the log and the callback.
  expect(news.slice(1)).toEqual(["emergency stop", `send_failed: ${reason}`, `failed: ${reason}`]);
  expect(sent).toEqual([]);
  expect(uplink.begin("pcm")).toBe(false);
  await uplink.abort();
  expect(uplink.begin("pcm")).toBe(true);
});

test("what was said while the app was busy goes out at once, and the call goes on", async () => {
  const { uplink, sent, socket, say } = setUp();
  uplink.begin("pcm");
  // The socket learns only afterwards that it has passed everything on.
  for (let at = 0; at < 100; at += 1) say(at);
  // 100 chunks of 640 bytes are 64,000; with 1536 more the socket stands exactly at its limit of
  // 65,536. Not even the first chunk fits until the timer has run.
  socket.buffered = 64_000 + 1536;
  setTimeout(() => {
    socket.buffered = 0;
  });
  await settled();
  await settled();
  expect(sent).toHaveLength(100);
  expect(uplink.getSnapshot()).toMatchObject({ state: "active", droppedFrames: 0 });
});

test("what the encoder still holds when the call ends is not sent into the next one", async () => {
  const { uplink, sent, encoder, say } = setUp();
  let finish = () => {};
  // Holds the first chunk inside the encoder until the test calls `finish`.
  encoder.encode = (pcm) =>
    new Promise((resolve) => {
      finish = () => resolve([pcm]);
    });
  uplink.begin("opus");
  say(1);
  say(2);
  await settled();
  // Both aborts wait behind the encoder. The first to end lets a new stream begin, and the second
  // must not set that stream back to idle.
  const endings = [uplink.abort("call_end"), uplink.abort("unmount")];
  finish();
  await endings[0];
  expect(uplink.begin("pcm")).toBe(true);
  say(3);
  await endings[1];
  await settled();
  // Chunk 1 leaves the encoder after its stream has ended and is thrown away; chunk 2 never
  // reaches the encoder.
  expect(sent).toEqual([3]);
  expect(uplink.getSnapshot().state).toBe("active");
});

test("with a button to talk, silence follows for a moment after it is let go", () => {
  const gate = new ContinuousAudioInputGate();
  expect(gate.classify(0)).toBe("drop");
  gate.setConnected(true);
  // In "auto" a press is ignored, so the release below has nothing to end and starts no silence.
  gate.press();
  expect(gate.classify(0)).toBe("audio");
  gate.setMode("ptt");
  gate.release(1000);
  expect(gate.classify(1000)).toBe("drop");
  gate.press();
  expect(gate.classify(1000)).toBe("audio");
  gate.release(1000);
  // Silence lasts from 1000 up to, but not including, 1000 + 1500 = 2500.
  expect([gate.classify(2499), gate.classify(2500)]).toEqual(["silence", "drop"]);
  gate.press();
  gate.setConnected(false);
  gate.setConnected(true);
  // 2000 lies within the earlier silence, but the new press and the lost connection have each
  // cleared it.
  expect(gate.classify(2000)).toBe("drop");
});

test("what was said while the connection was away fits into the uplink", async () => {
  const { uplink, sent, say } = setUp();
  const held = new HeldSpeech();
  // 150 chunks of 640 bytes are 96,000, over the 49,152 that may be held. The latest 76 stay,
  // 48,640 bytes, so mark 200 still fits into the uplink behind them.
  for (let at = 1; at <= 150; at += 1) held.push(new Uint8Array(640).fill(at));
  uplink.begin("pcm");
  expect(held.take().every((chunk) => uplink.enqueue(chunk))).toBe(true);
  expect(say(200)).toBe(true);
  await settled();
  expect(sent.slice(-2)).toEqual([150, 200]);
  expect(held.take()).toEqual([]);
  // These are only 300 bytes, so here the limit of 140 chunks decides.
  for (let at = 1; at <= 150; at += 1) held.push(new Uint8Array(2).fill(at));
  expect(held.take()).toHaveLength(140);
});
