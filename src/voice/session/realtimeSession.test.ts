import { scriptedClock, settled } from "@/platform/scriptedClock";
import { listening, scriptedServices } from "./scriptedSession";
import type { VoiceSessionOptions } from "./types";
import { createVoiceClient } from "./voiceClient";

/** A learner who picks up at once, and a tutor who is there. */
async function call(change: Partial<VoiceSessionOptions> = {}) {
  const clock = scriptedClock();
  const { services, audio, news, sockets, heard } = scriptedServices(clock);
  const session = createVoiceClient(services, {
    mode: "realtime",
    personaKey: "mei",
    wsUrl: "ws://server/talk?vt=1",
    onReady: () => news.push(session.getState().ready ? "ready" : "not ready"),
    ...listening(news),
    ...change,
  });
  const lease = await audio.acquire("call-duplex", {
    actor: "realtime",
    onPreempt() {},
    quiesce: async () => {},
  });
  if (!lease) throw new Error("no sound");
  const tutor = () => {
    const socket = sockets.at(-1);
    if (!socket) throw new Error("nobody called");
    return socket;
  };
  const picksUp = () => {
    tutor().open();
    tutor().says("bot-ready", { conversationId: "talk" });
  };
  session.connect();
  return { clock, session, sockets, news, heard, lease, tutor, picksUp };
}

/** The tutor has begun to answer, and has 300 ms to say so far. */
async function reply(change?: Partial<VoiceSessionOptions>) {
  const talk = await call(change);
  const { session, lease, tutor, picksUp } = talk;
  picksUp();
  await session.activateAudioLease(lease);
  tutor().says("user-transcription", { text: "Hi", final: true });
  tutor().tells("turn-started", {}, { turnId: "1" });
  tutor().says("bot-llm-text", { text: "Hello there", turnId: "1" });
  tutor().speaks(1, 2, 3);
  await settled();
  talk.news.length = 0;
  return talk;
}

test("who calls says who they are, and is told when the tutor is there", async () => {
  const recentIntent = () => ({ intent: "chat_recent" as const, drills: ["d"], openingMessage: "" });
  const { session, news, tutor, picksUp } = await call({
    clientReadyData: { uplinkAudioCodecs: ["pcm"] },
    scene: () => "cafe",
    recentIntent,
  });
  session.connect();
  expect(session.getState()).toMatchObject({ connectionPhase: "connecting", connected: false });
  await expect(session.sendUserText("Hi", "1")).rejects.toThrow("voice realtime transport not ready");
  picksUp();
  tutor().says("bot-ready");
  expect(news).toEqual(["ready"]);
  expect(tutor().sent[0]).toEqual({
    label: "rtvi-ai",
    type: "client-ready",
    data: {
      protocolVersion: "1.4.0",
      mode: "realtime",
      personaKey: "mei",
      uplinkAudioCodecs: ["pcm"],
      startIntent: "chat_recent",
      startDrills: ["d"],
      scene: "cafe",
      audioCodecs: expect.arrayContaining(["pcm"]),
    },
  });
  await session.sendUserText("Hi", "1");
  expect(tutor().heard()).toEqual(["client-ready", "send-text"]);
});

test("a reply is heard to its end before its round is done", async () => {
  const { clock, session, news, heard, tutor } = await reply();
  tutor().tells("word-boundary", { text: "Hello", offsetMs: 0, durationMs: 200 }, { turnId: "1" });
  tutor().tells("turn-complete", { id: 7, userText: "Hi", aiText: "Hello there" }, { turnId: "1" });
  tutor().says("bot-tts-stopped", { turnId: "1" });
  expect(session.getState()).toMatchObject({ revealText: "Hello there", state: { phase: "speaking" } });
  await clock.pass(200);
  expect([session.getAudioPlayedMs(), session.getAudioCeilChars()]).toEqual([200, 5]);
  expect(news).toEqual(["committed Hi/Hello there"]);
  await clock.pass(100);
  expect(news).toEqual(["committed Hi/Hello there", "finalized Hi/Hello there"]);
  expect(session.getState()).toMatchObject({ revealText: "", state: { phase: "idle" } });
  expect(heard).toEqual([1, 2, 3]);
  expect(tutor().sent.at(-1)?.data).toMatchObject({ t: "buffer-status", turnId: "1", d: { playing: false } });
});

test("a call survives two dropped connections; the third ends it", async () => {
  const { clock, session, news, sockets, picksUp, tutor } = await reply();
  tutor().closes(1006, "no network");
  expect(news).toEqual(["finalized Hi/Hello there"]);
  expect(session.getState()).toMatchObject({ connectionPhase: "retrying", connected: false, ready: false });
  await clock.pass(599);
  expect(sockets).toHaveLength(1);
  await clock.pass(1);
  picksUp();
  sockets[0]?.speaks(4);
  sockets[0]?.says("bot-llm-text", { text: "Late" });
  expect(session.getState()).toMatchObject({ ready: true, revealText: "" });

  tutor().closes();
  await clock.pass(1200);
  tutor().open();
  await clock.pass(8000);
  expect(news).toEqual(["finalized Hi/Hello there", "ready", "gave up: bot-ready timeout"]);
  expect(session.getState().connectionPhase).toBe("failed");
  session.connect();
  expect(sockets).toHaveLength(4);
});

test("a tutor who comes back is heard, also one who speaks before the device is ready", async () => {
  const { clock, session, heard, lease, tutor, picksUp } = await reply();
  tutor().closes();
  await clock.pass(600);
  picksUp();
  const activation = session.activateAudioLease(lease);
  tutor().tells("turn-started", {}, { turnId: "2" });
  tutor().speaks(5);
  await activation;
  tutor().speaks(6);
  await clock.pass(200);
  expect(heard).toEqual([1, 2, 3, 5, 6]);
  expect(session.getAudioPlayedMs()).toBe(200);
});

test("a deadline holds also when timers sleep", async () => {
  const { clock, session, sockets } = await call();
  let now = clock.now();
  clock.now = () => now;
  now += 8000;
  session.maintainRealtimeConnection();
  expect(session.getState().connectionPhase).toBe("retrying");
  now += 600;
  session.maintainRealtimeConnection();
  expect(sockets).toHaveLength(2);
});

test("an interruption silences the tutor at once; what comes late is neither heard nor shown", async () => {
  const { clock, session, news, heard, tutor } = await reply();
  expect(session.interruptTurn()).toEqual({ finalized: false });
  expect(tutor().heard().at(-1)).toBe("interrupt");
  tutor().speaks(4);
  tutor().says("bot-llm-text", { text: "Hello there, my friend", turnId: "1" });
  tutor().tells("interrupted", {}, { turnId: "1" });
  expect(session.getState()).toMatchObject({ revealText: "", state: { phase: "idle" } });
  tutor().tells("turn-started", {}, { turnId: "2" });
  tutor().speaks(5);
  await clock.pass(100);
  expect(heard).toEqual([1, 2, 3, 5]);
  expect(news).toEqual(["committed Hi/Hello there", "finalized Hi/Hello there"]);
});

test("an interruption that is taken back lets the tutor go on, with text and voice still in step", async () => {
  const { clock, session, news, heard, tutor } = await reply();
  tutor().tells("word-boundary", { text: "Hello", offsetMs: 0, durationMs: 200 });
  session.interruptTurn();
  tutor().speaks(4);
  tutor().tells("interrupt-rejected", { reason: "greeting" }, { turnId: "1" });
  expect(session.getState()).toMatchObject({ state: { phase: "speaking", aiText: "Hello there" } });
  tutor().speaks(5, 6);
  tutor().tells("word-boundary", { text: "there", offsetMs: 400, durationMs: 200 }, { turnId: "1" });
  await clock.pass(100);
  expect([session.getAudioPlayedMs(), session.getAudioCeilChars()]).toEqual([500, 9]);
  tutor().tells("turn-complete", { userText: "Hi", aiText: "Hello there" }, { turnId: "1" });
  tutor().says("bot-tts-stopped", { turnId: "1" });
  await clock.pass(100);
  expect(heard).toEqual([1, 2, 3, 5, 6]);
  expect(news).toEqual([
    "committed Hi/Hello there",
    "not interrupted: greeting",
    "committed Hi/Hello there",
    "finalized Hi/Hello there",
  ]);
});

test("a reply that had come whole is over when its interruption is taken back", async () => {
  const { session, news, tutor } = await reply();
  tutor().says("bot-tts-stopped", { turnId: "1" });
  session.interruptTurn();
  tutor().tells("interrupt-rejected");
  expect(news).toEqual([
    "committed Hi/Hello there",
    "not interrupted: not_interruptible",
    "finalized Hi/Hello there",
  ]);
  expect(session.getState().state.phase).toBe("idle");
});

test("a session that another device has taken over says so, and stays until its owner leaves", async () => {
  const { clock, session, news, sockets, tutor } = await reply({
    onConversationEnded: () => session.disconnect(),
  });
  tutor().says("error", { message: "[SESSION_REPLACED] Continued elsewhere", fatal: true });
  expect(news).toEqual(["error SESSION_REPLACED: Continued elsewhere", "finalized Hi/Hello there"]);
  expect(session.getState().ready).toBe(true);
  tutor().tells("conversation-ended", { reason: "replaced" });
  await clock.pass(60_000);
  expect(sockets).toHaveLength(1);
  expect(session.getState()).toMatchObject({ connectionPhase: "idle", connected: false });
});

test("a goodbye that the closing socket cuts off still ends the conversation, and nobody calls back", async () => {
  const { clock, session, news, sockets, tutor } = await reply();
  tutor().tells("conversation-ended", { reason: "tutor_hangup" }, { turnId: "1" });
  expect(news).toEqual([]);
  tutor().closes(1000);
  await clock.pass(60_000);
  expect(news).toEqual(["finalized Hi/Hello there", "ended: tutor_hangup"]);
  expect([sockets.length, session.getState().connectionPhase]).toEqual([1, "idle"]);
});

test("while the tutor is heard the server is told so, every five seconds", async () => {
  const { clock, session, tutor } = await reply();
  tutor().speaks(...Array.from({ length: 120 }, (_, index) => index + 4));
  await clock.pass(10_000);
  await session.maintainRealtimePlayback();
  const reports = () => tutor().sent.filter(({ data }) => data?.t === "buffer-status");
  expect(reports().map(({ data }) => data?.d)).toEqual([
    { bufferSeconds: 0, playing: true },
    { bufferSeconds: 0, playing: true },
  ]);
});

test("what a screen cannot bear is reported once and costs one message", async () => {
  const { session, news, tutor } = await reply({
    onBoardUpdated() {
      throw new Error("no such board");
    },
  });
  tutor().tells("board-updated");
  tutor().tells("board-updated");
  tutor().says("bot-llm-text", { text: "Go on", turnId: "1" });
  expect(news).toEqual([
    "v2_envelope_dispatch_failed",
    "VOICE_ENVELOPE_DISPATCH_FAILED",
    "v2_envelope_dispatch_failed",
  ]);
  expect(session.getState().revealText).toBe("Go on");
});
