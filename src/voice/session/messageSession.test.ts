import { scriptedClock, settled } from "@/platform/scriptedClock";
import { encodeBase64 } from "@/platform/storage/base64";
import { listening, scriptedServices } from "./scriptedSession";
import { createVoiceClient } from "./voiceClient";

const SOUND = encodeBase64(new Uint8Array(4800));

function chat() {
  const clock = scriptedClock();
  const { services, audio, device, news, heard, server } = scriptedServices(clock);
  const session = createVoiceClient(services, { mode: "message", personaKey: "mei", ...listening(news) });
  session.connect();
  /** The tutor begins to answer; each chunk holds 100 ms of sound. */
  const replies = (...chunks: number[]) => {
    server.answers = async () => {
      server.says("bot-llm-text", { text: "Hello", turnId: "1" });
      for (const seq of chunks) server.tells("audio", { seq, data: SOUND }, { turnId: "1" });
    };
  };
  const finishes = () => {
    server.says("bot-tts-stopped", { turnId: "1" });
    server.tells("turn-complete", { userText: "Hi", aiText: "Hello" }, { turnId: "1" });
  };
  return { clock, session, audio, device, news, heard, server, replies, finishes };
}

test("a reply borrows the device until it has been heard, and is kept to be heard again", async () => {
  const { clock, session, device, news, heard, replies, finishes } = chat();
  replies(1, 2);
  await session.sendUserText("Hi", "1");
  await clock.pass(50);
  expect(session.getState()).toMatchObject({
    connected: true,
    ready: false,
    sinkPlaying: true,
    revealText: "Hello",
    state: { phase: "speaking", userText: "Hi" },
  });
  expect(session.takeTurnAudio()).toEqual([1, 2].map((seq) => ({ seq, codec: "pcm", data: SOUND })));
  finishes();
  await clock.pass(150);
  expect(session.getState()).toMatchObject({ sinkPlaying: false, state: { phase: "idle" } });
  await clock.pass(200);
  expect(device).toEqual(["playback", "idle"]);
  expect(heard).toEqual([1, 2]);
  expect(news).toEqual(["session with mei", "says Hi", "committed Hi/Hello", "finalized Hi/Hello"]);
});

test("who leaves in the middle of a reply gives the device back, and coming back does not take it", async () => {
  const { clock, session, device, news, replies } = chat();
  replies(1, 2, 3);
  await session.sendUserText("Hi", "1");
  await settled();
  session.disconnect();
  session.connect();
  await clock.pass(5000);
  expect(device).toEqual(["playback", "idle"]);
  expect(session.getState()).toMatchObject({ sinkPlaying: false, revealText: "Hello" });
  expect(news).toEqual(["session with mei", "says Hi", "end"]);
});

test("a reply that finds the microphone in use is shown but not heard", async () => {
  const { session, audio, device, news, heard, replies, finishes } = chat();
  await audio.acquire("capture", { actor: "recorder", onPreempt() {}, quiesce: async () => {} });
  replies(1);
  await session.sendUserText("Hi", "1");
  await settled();
  finishes();
  expect(news.slice(2)).toEqual(["silent: activation_failed", "finalized Hi/Hello", "committed Hi/Hello"]);
  expect([heard, device]).toEqual([[], ["capture"]]);
});

test("a recording that begins silences the tutor without an error", async () => {
  const { session, audio, news, replies } = chat();
  replies(1, 2);
  await session.sendUserText("Hi", "1");
  await settled();
  await audio.acquire("capture", { actor: "recorder", onPreempt() {}, quiesce: async () => {} });
  expect(session.getState().sinkPlaying).toBe(false);
  expect(news).toEqual(["session with mei", "says Hi"]);
  expect(session.interruptTurn()).toEqual({ finalized: true });
  expect(news.slice(2)).toEqual(["abort", "finalized Hi/Hello"]);
});

test("whoever needs the session first makes it for all", async () => {
  const { session, news, server } = chat();
  server.createSession = async () => ({ sessionId: "talk", planCard: {} });
  await Promise.all([session.ensureSession(), session.ensureSession(), session.sendUserText("Hi", "1")]);
  expect(news).toEqual(["session with mei", "plan", "says Hi"]);
});

test("a session that comes after one has left is ended, and nothing is said in it", async () => {
  const { session, news, server } = chat();
  let open = () => {};
  server.createSession = () =>
    new Promise((resolve) => {
      open = () => resolve({ sessionId: "late" });
    });
  const sending = session.sendUserText("Hi", "1");
  await settled();
  session.disconnect();
  await expect(session.ensureSession()).rejects.toThrow("voice session transport unavailable");
  session.connect();
  open();
  await expect(sending).rejects.toThrow("voice session transport changed");
  expect(news).toEqual(["session with mei", "end", "end late"]);
});

test("what the tutor says to an answer on the board is a turn of its own", async () => {
  const { clock, session, news, server, replies, finishes } = chat();
  replies(1);
  await session.sendUserText("Hi", "1");
  finishes();
  await clock.pass(500);
  server.answers = async () => {
    const { turnId } = server;
    server.says("bot-llm-text", { text: "Well chosen", turnId });
    server.tells("turn-complete", { aiText: "Well chosen" }, { turnId });
  };
  expect(await session.sendBoardAnswer("q", ["a"])).toBe(true);
  expect(news.slice(-2)).toEqual(["chooses", "finalized /Well chosen"]);
});

test("what fails is told, and an answer on the board that does not arrive is reported", async () => {
  const { session, news, server } = chat();
  server.fails(Object.assign(new Error("[AT_CAPACITY] Come back later"), { status: 503 }));
  expect(await session.sendBoardAnswer("q", ["a"])).toBe(true);
  server.answers = () => Promise.reject(new Error("no network"));
  expect(await session.sendBoardAnswer("q", ["a"])).toBe(false);
  expect(news).toEqual([
    "error AT_CAPACITY: Come back later",
    "session with mei",
    "chooses",
    "chooses",
    "VOICE_BOARD_ANSWER_FAILED",
  ]);
});
