/*
 * Runs whole conversations through a TurnMachine and compares the effects it returns, step by
 * step. Small helpers stand for the things that can happen, each a function from the machine to
 * its effects, so that a conversation reads as a list. The later tests start in the middle of a
 * reply or from an empty machine and look at interruptions, ids and texts more closely. No timer
 * runs anywhere: a timeout is just a call, made when the test wants it.
 */
import { LABEL_RTVI, type MessageData } from "@/voice/protocol";
import { TurnMachine } from "./turnMachine";
import type { TurnEffect } from "./turnTypes";

const says = (type: string, data?: MessageData) => (machine: TurnMachine) =>
  machine.ingest({ label: LABEL_RTVI, type, data });
/**
 * The ids sit beside `t` and `d`, not inside `d`, because that is where the machine reads them for
 * server messages.
 */
const tells = (t: string, d?: MessageData, ids = {}) => says("server-message", { t, d, ...ids });

const ready = says("bot-ready", { conversationId: "talk" });
const started = (turnId: string, streamId = "") => tells("turn-started", {}, { turnId, streamId });
/**
 * Nameless unless `data` brings ids, which matters: a nameless final transcript is ignored once
 * the turn has a name.
 */
const hears = (text: string, data?: MessageData) =>
  says("user-transcription", { text, final: true, ...data });
const writes = (text: string, data?: MessageData) => says("bot-llm-text", { text, ...data });
const frame = (machine: TurnMachine) =>
  machine.ingestAudioFrame({ seq: 1, codec: 0, payload: new Uint8Array(2) });
/**
 * Sound inside a server message. Unlike a binary frame, it also renews the wait for the end of
 * speech once the round is complete.
 */
const chunk = tells("audio", { seq: 1, data: "AAAA" });
const stopped = says("bot-tts-stopped");
/**
 * Brings both texts itself, so a round can read "Hi/Hello" although no transcript came before.
 */
const complete = (d: MessageData = {}) => tells("turn-complete", { userText: "Hi", aiText: "Hello", ...d });
const hungUp = tells("conversation-ended", { reason: "tutor_hangup" });
const drained = (machine: TurnMachine) => machine.onAudioDrained();
const failed = (machine: TurnMachine) => machine.onAudioFailed();
/**
 * `progress` says whether the player has moved on, which counts only while a drain is awaited.
 */
const timedOut = (progress: boolean) => (machine: TurnMachine) => machine.fireFinalizeFallback(progress);
const interrupts = (machine: TurnMachine) => machine.interruptLocally();
const gone = (machine: TurnMachine) => machine.handleTransportLost();

/** One line for each effect, with what matters of it. */
function brief(effect: TurnEffect): string {
  switch (effect.type) {
    case "state":
      return `state ${effect.state.phase}`;
    case "commitRound":
    case "finalizeRound":
      return `${effect.type} ${effect.round.userText}/${effect.round.aiText}`;
    case "scheduleFinalize":
      return `wait ${effect.ms} ${effect.reason}`;
    case "conversationEnded":
      return `conversationEnded ${effect.reason}`;
    default:
      return effect.type;
  }
}

/**
 * The input comes first, then the effects it should give, in order. A step with an input alone
 * must give none.
 */
type Step = [input: (machine: TurnMachine) => TurnEffect[], ...effects: string[]];

const AWAITS_END = "wait 15000 await-tts-end";
const AWAITS_DRAIN = "wait 30000 await-audio-drain";
const BREAK = ["audioInterruptStop", "cancelFinalize"];

/**
 * Each conversation has its own machine, and its steps build on one another. In the first, the
 * second frame brings no new state because the tutor is already speaking, the timeout with
 * progress only extends the wait, and the second drain finds nothing to settle. Where speech ends
 * before the turn is complete, the drain finalizes "/Hello", and the completion that follows can
 * only commit "Hi/Hello".
 */
const talks: Record<string, Step[]> = {
  "a reply is heard to its end": [
    [started("1"), "audioReset", "state thinking"],
    [writes("Hello"), "state streaming", "reveal"],
    [frame, "audioFrame", "state speaking"],
    [frame, "audioFrame"],
    [complete(), "commitRound Hi/Hello", AWAITS_END],
    [stopped, "audioEnd", "cancelFinalize", AWAITS_DRAIN, "state speaking"],
    [timedOut(true), "wait 30000 await-audio-drain-progress"],
    [drained, "cancelFinalize", "finalizeRound Hi/Hello", "state idle", "audioReset"],
    [drained],
  ],
  "a reply without sound is done at once, and a later version only changes it": [
    [started("1"), "audioReset", "state thinking"],
    [complete(), "finalizeRound Hi/Hello", "state idle", "audioReset"],
    [complete({ nudge: "80" }), "commitRound Hi/Hello", "nudge"],
  ],
  "speech that came before its turn was complete": [
    [writes("Hello"), "state streaming", "reveal"],
    [frame, "audioFrame", "state speaking"],
    [stopped, "audioEnd", "cancelFinalize", AWAITS_DRAIN, "state speaking"],
    [drained, "cancelFinalize", "finalizeRound /Hello", "state idle", "audioReset"],
    [complete(), "commitRound Hi/Hello"],
  ],
  "chunks renew the wait for the end; one that never comes is made up for": [
    [chunk, "audioBase64", "state speaking"],
    [complete(), "commitRound Hi/Hello", AWAITS_END],
    [chunk, "audioBase64", "cancelFinalize", "wait 15000 await-tts-end-idle"],
    [timedOut(true), "audioEnd", "wait 30000 await-audio-drain-after-tts-timeout", "state speaking"],
    [timedOut(false), "audioEnd", "finalizeRound Hi/Hello", "state idle"],
    [timedOut(false)],
  ],
  "a player that failed is not waited for": [
    [frame, "audioFrame", "state speaking"],
    [complete(), "commitRound Hi/Hello", AWAITS_END],
    [failed],
    [stopped, "audioEnd", "cancelFinalize", "finalizeRound Hi/Hello", "state idle", "audioReset"],
  ],
  "a goodbye is heard first": [
    [frame, "audioFrame", "state speaking"],
    [complete(), "commitRound Hi/Hello", AWAITS_END],
    [hungUp, "cancelFinalize", "wait 30000 await-audio-drain-before-hangup"],
    [drained, "cancelFinalize", "finalizeRound Hi/Hello", "state idle", "conversationEnded tutor_hangup"],
  ],
  "a goodbye that cannot be heard ends the conversation at once": [
    [frame, "audioFrame", "state speaking"],
    [failed],
    [hungUp, "cancelFinalize", "state idle", "conversationEnded tutor_hangup"],
    [hungUp, "state idle", "conversationEnded tutor_hangup"],
  ],
  "who interrupts a goodbye has ended the conversation": [
    [frame, "audioFrame", "state speaking"],
    [complete(), "commitRound Hi/Hello", AWAITS_END],
    [hungUp, "cancelFinalize", "wait 30000 await-audio-drain-before-hangup"],
    [
      interrupts,
      ...BREAK,
      "finalizeRound Hi/Hello",
      "state idle",
      "state idle",
      "dropLateUntil",
      "conversationEnded tutor_hangup",
    ],
    [tells("interrupt-rejected")],
  ],
  "a goodbye that the connection cuts off ends the conversation too": [
    [frame, "audioFrame", "state speaking"],
    [hungUp, "cancelFinalize", "wait 30000 await-audio-drain-before-hangup"],
    [gone, ...BREAK, "state idle", "conversationEnded tutor_hangup"],
    [gone, ...BREAK, "state idle"],
  ],
  "an error keeps what the learner said": [
    [hears(" Hi "), "state thinking", "userFinal", "pendingTranscript"],
    [says("error"), "error", ...BREAK, "finalizeRound Hi/", "state idle"],
    [writes("Hello"), "state streaming", "reveal"],
    [says("error"), "error", ...BREAK, "state idle"],
  ],
  "what says nothing changes nothing": [
    [started("1"), "audioReset", "state thinking"],
    [hears("Hi")],
    [writes("Hello", { turnId: "2" })],
    [says("error", { turnId: "2" })],
    [started("")],
    [tells("tool-status")],
    [tells("status")],
    [tells("a message of the future")],
    [says("server-message")],
    [(machine) => machine.startMessageTurn("")],
  ],
};

test.each(Object.entries(talks))("%s", (_name, steps) => {
  const machine = new TurnMachine();
  // Gives the machine the session "talk"; its own effects are not compared.
  ready(machine);
  const seen = steps.map(([input]) => input(machine).map(brief));
  expect(seen).toEqual(steps.map(([, ...effects]) => effects));
});

function inTheMiddleOfAReply() {
  const machine = new TurnMachine();
  // The transcript has to name turn 1, or it would be dropped, while the text without ids is taken
  // as the current turn's. No completion has come, so a round can only be built from the texts in
  // the state.
  for (const step of [ready, started("1", "a"), hears("Hi", { turnId: "1" }), writes("Hello"), frame]) {
    step(machine);
  }
  return machine;
}

/**
 * The round that an interruption of that reply leaves behind, with the texts as far as they had
 * come.
 */
const salvage = {
  sessionId: "talk",
  turnId: "1",
  streamId: "a",
  userText: "Hi",
  aiText: "Hello",
  turn: 0,
  createdAt: "",
};

test("an interruption is taken back, confirmed, or overtaken by the next turn", () => {
  // Four answers to the same interruption: refused, confirmed without ids, overtaken by turn 2,
  // and a confirmation for turn 2, which fits neither the saved turn nor the interrupted one and
  // is ignored.
  const outcomes = [
    tells("interrupt-rejected", {}, { turnId: "1" }),
    tells("interrupted"),
    started("2"),
    tells("interrupted", {}, { turnId: "2" }),
  ].map((answer) => {
    const machine = inTheMiddleOfAReply();
    const before = machine.getState();
    const effects = interrupts(machine);
    expect(effects.map(({ type }) => type).slice(0, 3)).toEqual([...BREAK, "commitRound"]);
    // Only committed, since the server may still refuse the interruption.
    expect(effects[2]).toEqual({ type: "commitRound", round: salvage });
    // The state now carries "interrupted:1", so text for turn 1 is foreign and has no effect.
    expect(writes("Hello there", { turnId: "1" })(machine)).toEqual([]);
    const [first] = answer(machine);
    // Would be true if the state were still the very object from before; the refused case expects
    // the id "1", so the state is restored with equal content but set anew.
    return [first, machine.getState() === before || machine.getState().turnId];
  });
  expect(outcomes).toEqual([
    [{ type: "cancelFinalize" }, "1"],
    [{ type: "finalizeRound", round: salvage }, "interrupted:1"],
    [{ type: "commitRound", round: salvage }, "2"],
    [undefined, "interrupted:1"],
  ]);
});

test("a refused interruption leaves the turn as it was, so that it can still be heard to its end", () => {
  const machine = inTheMiddleOfAReply();
  const before = machine.getState();
  interrupts(machine);
  // Marks the player as unavailable, but on the emptied turn. The refusal brings back the earlier
  // progress, which lacks that mark.
  machine.onAudioCancelled();
  const effects = tells("interrupt-rejected")(machine);
  expect(effects.slice(1)).toEqual([
    { type: "state", state: before },
    { type: "interruptRejected", reason: "not_interruptible", restored: true },
  ]);
  // With the mark still there, the end of speech would settle the round at once instead of waiting
  // for the drain.
  expect(stopped(machine).map(brief)).toContain(AWAITS_DRAIN);
});

test("an interrupted message is done, and what names it is late; what names nothing passes", () => {
  const machine = new TurnMachine();
  expect(machine.startMessageTurn("1", "Hi").map(brief)).toEqual(["audioReset", "state thinking"]);
  writes("Hel", { turnId: "1" })(machine);
  // Not optimistic, so the round is finalized at once and no snapshot is kept for a refusal.
  const effects = machine.interruptLocally(undefined, undefined, false);
  // Two states follow one another: the cleared one, then the one with the interrupted ids. The
  // turn had no stream, hence "interrupted:unknown".
  expect(effects).toEqual([
    { type: "audioInterruptStop" },
    { type: "cancelFinalize" },
    { type: "finalizeRound", round: { ...salvage, sessionId: "", streamId: "", aiText: "Hel" } },
    expect.objectContaining({ type: "state" }),
    {
      type: "state",
      state: expect.objectContaining({
        turnId: "interrupted:1",
        streamId: "interrupted:unknown",
        aiText: "",
      }),
    },
    { type: "dropLateUntil", ms: 5000 },
  ]);
  expect(writes("Hello", { turnId: "1" })(machine)).toEqual([]);
  // Text without ids cannot be recognized as late, so it gives its usual state and reveal.
  expect(writes("Hello")(machine)).toHaveLength(2);
});

test("texts that were there before a turn was named belong to it", () => {
  const machine = new TurnMachine();
  // Turn 1 is named last. Its start keeps both texts, and as there already is a reply, the phase
  // is streaming rather than thinking.
  for (const step of [ready, hears("Hi"), writes("Hello"), started("1")]) step(machine);
  expect(machine.getState()).toMatchObject({
    turnId: "1",
    userText: "Hi",
    aiText: "Hello",
    phase: "streaming",
  });
  // Without an id the blank transcript is ignored now; with the id of turn 1 it ends the turn and
  // empties both texts.
  hears(" ")(machine);
  expect(machine.getState().userText).toBe("Hi");
  hears(" ", { turnId: "1" })(machine);
  expect(machine.getState()).toMatchObject({ phase: "idle", userText: "", aiText: "" });
});

test("silence while the tutor speaks lets the tutor speak on", () => {
  const machine = inTheMiddleOfAReply();
  // The blank transcript clears only the learner's text, because the phase is speaking.
  hears("", { turnId: "1" })(machine);
  expect(machine.getState()).toMatchObject({ phase: "speaking", userText: "", aiText: "Hello" });
});

test("the pending words of another conversation are not shown", () => {
  const machine = new TurnMachine();
  ready(machine);
  const pending = (sessionId?: string) =>
    tells("pending-user-transcript", { sessionId, text: "Wait" })(machine).length;
  // A missing session id counts as this conversation; only a different one is turned away.
  expect([pending("talk"), pending(), pending("other")]).toEqual([1, 1, 0]);
});

test("timings carry just what the server knows", () => {
  const machine = inTheMiddleOfAReply();
  const word = { offsetMs: 100, durationMs: 50, text: "Hello" };
  const ids = { turnId: "1", streamId: "a" };
  // The message names no turn, so the effect gets the ids of the current one. `estimated` stays
  // although it is false.
  expect(tells("word-boundary", { ...word, estimated: false })(machine)).toEqual([
    { type: "boundary", kind: "word", ...word, visemeId: 0, estimated: false, ...ids },
  ]);
  expect(tells("viseme", { offsetMs: 100, visemeId: 4 })(machine)).toEqual([
    { type: "boundary", kind: "viseme", offsetMs: 100, durationMs: 0, text: "", visemeId: 4, ...ids },
  ]);
});
