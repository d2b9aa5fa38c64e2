/*
 * Runs the stream against a fake output whose clock moves only when a test calls `pass`. `push`
 * appends silent frames of 40 ms; the fake notes which samples each piece covers and reports its
 * end once the clock has reached it. From this the tests check the order of states, the position
 * and the joins between pieces.
 */
import { createPcmStream, STREAM_RATE } from "./pcmAudioStream";

const FRAME_S = 0.04;

/** An output whose time the test lets pass; it notes from which sample on which sound is due, as phones count them. */
function setUp() {
  const states: string[] = [];
  const pieces: { first: number; next: number; end: number; onEnded: () => void }[] = [];
  let now = 3.21;
  const stream = createPcmStream(
    {
      now: () => now,
      latency: () => 0,
      play(samples, at, onEnded) {
        expect(at).toBeGreaterThan(now);
        // Without the trifle that the stream adds to a start, rounding down could land one sample
        // early and look like a gap.
        const first = Math.floor(at * STREAM_RATE);
        pieces.push({ first, next: first + samples.length, end: at + samples.length / STREAM_RATE, onEnded });
      },
      level: () => 0.5,
      close: () => {},
    },
    (state) => states.push(state),
  );
  const pass = (seconds: number) => {
    const before = now;
    now += seconds;
    // Goes over a copy, since `onEnded` may schedule more pieces. Those end after `now`, so a
    // later pass finds them.
    for (const { end, onEnded } of [...pieces]) if (end > before && end <= now) onEnded();
  };
  const push = (frames = 1) => {
    for (let at = 0; at < frames; at += 1) stream.append(new Float32Array(FRAME_S * STREAM_RATE));
  };
  /** Also where a piece would run into the one before. */
  const gaps = () => pieces.slice(1).filter(({ first }, at) => first !== pieces[at]?.next);
  return { stream, states, pass, push, gaps };
}

test("frames that come unevenly sound as one stream, and the end comes after the last of them", () => {
  const { stream, states, pass, push, gaps } = setUp();
  push(2);
  expect(states).toEqual([]);
  // The third frame in all reaches the first fill of 120 ms and starts the run.
  push(4);
  expect(states).toEqual(["playing"]);
  for (const pause of [0.03, 0.09, 0.01, 0.03, 0.11, 0.01, 0.02, 0.02]) {
    pass(pause);
    push();
  }
  stream.end();
  // The pauses add up to 320 ms, and the run was placed 100 ms ahead of its start.
  expect(stream.positionMs()).toBeCloseTo(220, 0);
  expect(stream.bufferedMs()).toBeCloseTo(14 * 40 - 220, 0);
  pass(0.2);
  expect(states).toEqual(["playing"]);
  pass(0.2);
  expect(states).toEqual(["playing", "idle"]);
  expect(stream.positionMs()).toBeCloseTo(14 * 40);
  expect(gaps()).toEqual([]);
});

test("a long reply that comes at once is given on bit by bit, without gaps", () => {
  const { stream, states, pass, push, gaps } = setUp();
  push(1500);
  stream.end();
  // 60 s of sound and the lead of 100 ms need a 61st second. After `end`, only pieces that finish
  // bring on the next ones.
  for (let second = 0; second < 61; second += 1) pass(1);
  expect(states).toEqual(["playing", "idle"]);
  expect(stream.positionMs()).toBeCloseTo(60_000);
  expect(gaps()).toEqual([]);
});

test("a stream that ran dry gathers more than before until it goes on", () => {
  const { stream, states, pass, push, gaps } = setUp();
  push(5);
  pass(0.5);
  expect(states).toEqual(["playing", "rebuffering"]);
  push(5);
  expect(states).toEqual(["playing", "rebuffering"]);
  // The dry spell doubled the fill to 240 ms: five frames make 200, the sixth completes it.
  push();
  expect(states).toEqual(["playing", "rebuffering", "playing"]);
  expect(gaps()).toHaveLength(1);
  stream.end();
  pass(1);
  expect(states.at(-1)).toBe("idle");
  expect(stream.positionMs()).toBeCloseTo(440);
});

test("a short reply sounds as soon as it has ended, an empty one never does", () => {
  const short = setUp();
  short.push();
  short.stream.end();
  short.pass(1);
  expect(short.states).toEqual(["playing", "idle"]);

  const empty = setUp();
  empty.stream.end();
  expect(empty.states).toEqual(["idle"]);
});

test("a stopped stream keeps its position and takes nothing more", () => {
  const { stream, states, pass, push } = setUp();
  push(10);
  pass(0.2);
  stream.stop();
  push(10);
  pass(1);
  stream.end();
  expect(states).toEqual(["playing", "stopped"]);
  // 200 ms less the lead of 100; ends of pieces reported after the stop change nothing.
  expect(stream.positionMs()).toBeCloseTo(100, 0);
});
