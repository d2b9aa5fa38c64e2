import { type ReadingState, SILENT } from "@/features/articles/reading/listening/player";
import type { ReadAloudChunk, ReadPlan } from "@/features/articles/reading/listening/readPlan";
import { scriptedClock, settled } from "@/platform/scriptedClock";
import { ArticleReadingSession, type ChunkPlaybackStatus } from "./ArticleReadingSession";

// Three chunks of 100 bytes with two sentences each; every chunk sounds for 20 s, a sentence for 10.
const plan: ReadPlan = {
  version: "v1",
  sentences: [0, 1, 2, 3, 4, 5].map((index) => {
    const [start, end] = [index * 50, index * 50 + 50];
    return { index, start, end, byteStart: start, byteEnd: end };
  }),
  chunks: [0, 1, 2].map((index) => ({ index, byteStart: index * 100, byteEnd: index * 100 + 100 })),
};
const answerOf = (index: number, change: Partial<ReadAloudChunk> = {}): ReadAloudChunk => ({
  url: `chunk ${index}`,
  chunk: { byteStart: index * 100, byteEnd: index * 100 + 100 },
  marks: [
    { t: 0, b: 0 },
    { t: 10_000, b: 50 },
  ],
  ...change,
});
const BUSY = new Error("Article read aloud is being prepared");

/** An article with a server and sounds moved by hand. The server gives what is planned for it, else the chunk. */
function open(planned: (Error | Partial<ReadAloudChunk> | Promise<void>)[] = []) {
  const clock = scriptedClock();
  const asked: number[] = [];
  const sounds = new Map<number, { tell: (status: Partial<ChunkPlaybackStatus>) => void; told: string[] }>();
  let state: ReadingState = SILENT;
  const session = new ArticleReadingSession(plan, {
    clock,
    changed: (next) => {
      state = next;
    },
    async fetchAudio(index) {
      asked.push(index);
      const answer = planned.shift();
      if (answer instanceof Error) throw answer;
      if (answer instanceof Promise) await answer;
      return answerOf(index, answer instanceof Promise ? {} : answer);
    },
    prepareAudio(asset, onStatus) {
      const told: string[] = [];
      const index = asset.chunk.byteStart / 100;
      sounds.set(index, {
        told,
        tell(status) {
          const usual = { playing: true, ended: false, failed: false, interrupted: false };
          onStatus({ position: 0, duration: 20, ...usual, ...status });
        },
      });
      return {
        play: async () => void told.push("play"),
        pause: () => void told.push("pause"),
        seek: async (position) => void told.push(`seek ${position}`),
        dispose: () => void told.push("dispose"),
      };
    },
  });
  const sound = (index: number) => {
    const found = sounds.get(index);
    if (!found) throw new Error(`chunk ${index} has no sound`);
    return found;
  };
  /** Lets a chunk sound from one second to another. */
  const hear = async (index: number, from: number, to: number) => {
    for (let position = from; position <= to; position += 0.5) sound(index).tell({ position });
    await settled();
  };
  const finish = async (index: number) => {
    sound(index).tell({ position: 20, playing: false, ended: true });
    await settled();
  };
  const play = async (sentence: number) => {
    session.playFrom(sentence);
    await settled();
  };
  const toggle = async () => {
    session.toggle();
    await settled();
  };
  return { session, clock, asked, sound, hear, finish, play, toggle, state: () => state };
}

const playing = (currentSentence: number) => ({ ...SILENT, currentSentence, isPlaying: true });
const paused = (currentSentence: number) => ({ ...SILENT, currentSentence, isPaused: true });

test("reads from a sentence to the end, with the next chunk ready in time", async () => {
  const { asked, sound, hear, finish, play, toggle, state, session } = open();
  await play(3);
  expect([asked, sound(1).told, state()]).toEqual([[1], ["seek 10", "play"], playing(3)]);

  await hear(1, 0, 4.5);
  expect([asked, state()]).toEqual([[1], playing(2)]);
  await hear(1, 5, 12);
  expect([asked, state()]).toEqual([[1, 2], playing(3)]);
  await finish(1);
  expect([sound(1).told.at(-1), sound(2).told, state()]).toEqual(["dispose", ["seek 0", "play"], playing(3)]);
  await hear(2, 0, 20);
  await finish(2);
  expect([asked, state()]).toEqual([[1, 2], SILENT]);
  expect(session.getListenStats().coverageRatio).toBeCloseTo((12 + 20) / 60);

  await toggle();
  await play(2);
  expect([asked, state()]).toEqual([[1, 2, 0], playing(2)]);
});

test("what interrupts the voice counts as a pause", async () => {
  const { sound, hear, play, toggle, state } = open();
  await play(0);
  await hear(0, 0, 1);
  sound(0).tell({ position: 1, playing: false, interrupted: true });
  expect(state()).toEqual(paused(0));
  await toggle();
  expect([sound(0).told, state()]).toEqual([["seek 0", "play", "pause", "play"], playing(0)]);
});

test("a next chunk that fails is fetched again a little later, not with each word that is heard", async () => {
  const { asked, clock, hear, finish, play, state } = open([{}, new Error("offline"), new Error("offline")]);
  await play(0);
  for (let position = 6; position < 9; position += 1) await hear(0, position, position);
  expect(asked).toEqual([0, 1]);
  await clock.pass(3000);
  await hear(0, 9, 9);
  await hear(0, 10, 10);
  expect(asked).toEqual([0, 1, 1]);
  await finish(0);
  expect([asked, state()]).toEqual([[0, 1, 1, 1], playing(1)]);
});

test("goes to a sentence of the same chunk without a request, and nowhere for one that does not exist", async () => {
  const { asked, sound, play, state, session } = open();
  await play(0);
  await play(1);
  await play(99);
  expect(sound(0).told).toEqual(["seek 0", "play", "pause", "seek 10", "play"]);
  expect([asked, state()]).toEqual([[0], playing(1)]);
  session.stop();
  expect([sound(0).told.at(-1), state()]).toEqual(["dispose", SILENT]);
});

test("a chunk that is being prepared is asked for again, six times in all", async () => {
  const patient = open([BUSY, BUSY, BUSY, BUSY, BUSY]);
  await patient.play(0);
  const counts = [];
  for (const wait of [199, 1, 400, 800, 1600, 1600]) {
    await patient.clock.pass(wait);
    counts.push(patient.asked.length);
  }
  expect([counts, patient.state()]).toEqual([[1, 2, 3, 4, 5, 6], playing(0)]);

  const refused = open([BUSY, BUSY, BUSY, BUSY, BUSY, BUSY]);
  await refused.play(0);
  await refused.clock.pass(5000);
  expect(refused.state()).toEqual({ ...SILENT, currentSentence: 0, error: BUSY });
});

test("any other failure is shown at once, and the next press starts from the same sentence", async () => {
  const { asked, play, toggle, state } = open([new Error("offline")]);
  await play(2);
  expect(state()).toEqual({ ...SILENT, currentSentence: 2, error: new Error("offline") });
  await toggle();
  expect([asked, state()]).toEqual([[1, 1], playing(2)]);
});

test.each([
  ["a sentence of the same chunk", 1, [0, 0]],
  ["a sentence of another chunk", 4, [0, 2]],
  ["pause and go on", undefined, [0, 0]],
])("while the first chunk is being prepared: %s", async (_, sentence, chunks) => {
  const { asked, clock, play, toggle, state } = open([BUSY]);
  await play(0);
  await clock.pass(100);
  if (sentence === undefined) {
    await toggle();
    expect(state()).toEqual(paused(0));
    await toggle();
  } else await play(sentence);
  await clock.pass(2000);
  expect([asked, state()]).toEqual([chunks, playing(sentence ?? 0)]);
});

test("a pause while the chunk is being prepared ends the asking, until the listener goes on", async () => {
  const { asked, clock, play, toggle, state } = open([BUSY, BUSY]);
  await play(0);
  await toggle();
  await clock.pass(5000);
  expect(asked).toEqual([0]);
  await toggle();
  await clock.pass(200);
  expect([asked, state()]).toEqual([[0, 0, 0], playing(0)]);
});

test("pause and go on from the same place, without a new request", async () => {
  const { asked, sound, hear, play, toggle, state } = open();
  await play(0);
  await hear(0, 0, 3);
  await toggle();
  expect(state()).toEqual(paused(0));
  await toggle();
  expect(sound(0).told).toEqual(["seek 0", "play", "pause", "play"]);
  expect([asked, state()]).toEqual([[0], playing(0)]);
});

test("a pause on the way to another chunk: it goes on there, not in the old one", async () => {
  const arrives = { now: () => {} };
  const { sound, play, toggle, state } = open([
    {},
    new Promise<void>((resolve) => {
      arrives.now = resolve;
    }),
  ]);
  await play(0);
  await play(5);
  await toggle();
  arrives.now();
  await settled();
  expect(state()).toEqual(paused(5));
  await toggle();
  expect([sound(0).told.at(-1), sound(2).told, state()]).toEqual([
    "dispose",
    ["seek 10", "play"],
    playing(5),
  ]);
});

test("a pause between two chunks: the finished one is not heard again", async () => {
  const { clock, sound, finish, play, toggle, state } = open([{}, BUSY]);
  await play(1);
  const before = sound(0).told.length;
  await finish(0);
  await toggle();
  await toggle();
  await clock.pass(200);
  expect([sound(0).told.slice(before), sound(1).told, state()]).toEqual([
    ["pause", "dispose"],
    ["seek 0", "play"],
    playing(1),
  ]);
});

test.each([
  [undefined, 1],
  [20_000, 1],
  [10_000, 2],
  ["soon", 2],
])("an address that ends after %s ms: %d requests", async (end, requests) => {
  const urlExpiresAt = typeof end === "number" ? new Date(1_000_000 + end).toISOString() : end;
  const { asked, play, session } = open([{ urlExpiresAt }]);
  await play(0);
  session.stop();
  await play(0);
  expect(asked).toHaveLength(requests);
});

test("a sound that breaks off is no longer shown as playing", async () => {
  const { sound, play, state } = open();
  await play(1);
  sound(0).tell({ position: 0, duration: 0, playing: false, failed: true });
  expect(state()).toEqual({ ...SILENT, currentSentence: 1, error: new Error("reading audio broke off") });
});

test("a sentence that no mark finds cannot be started", async () => {
  const { play, state } = open([{ marks: [] }]);
  await play(1);
  expect(state().error?.message).toBe("reading sentence timeline is unavailable");
});

test("what comes after the end is dropped", async () => {
  const { sound, play, state, session } = open();
  await play(0);
  session.dispose();
  session.playFrom(1);
  sound(0).tell({ position: 12 });
  await settled();
  expect(state()).toEqual(SILENT);
});
