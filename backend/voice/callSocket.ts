import type { FastifyInstance } from "fastify";
import type { WebSocket } from "ws";
import { buildAudioFrame, CODEC_PCM } from "@/voice/protocol";
import { record, text } from "../replies";
import { socketRoute } from "../sockets";
import { expectedNow, next, type Reply, startTalk, tap } from "../talks/talk";
import { beginConversation, type Conversation, endConversation } from "../tutors/conversations";
import type { Account, World } from "../world";
import { isSpeech } from "./ear";
import { asWritten, startHearing } from "./hearing";
import { performTurn, type Road } from "./tutorTurn";
import { voiceSessionOf } from "./voiceSession";

/** After so much silence, the learner has said what they wanted to say. */
const END_OF_SPEECH_MS = 700;
const SHORTEST_SPEECH_MS = 150;
const IDLE_SECONDS = 90;
/** Whoever lost the connection may come back to the same call. */
const COME_BACK_MS = 30_000;

interface Call {
  sessionId: string;
  conversation: Conversation;
  socket?: WebSocket;
  leaving?: NodeJS.Timeout;
}

/** A call: both speak whenever they like, over one socket. */
export function callArea(app: FastifyInstance, world: World) {
  const calls = new Map<number, Call>();
  app.addHook("preClose", async () => {
    for (const { leaving } of calls.values()) clearTimeout(leaving);
  });

  function callOf(account: Account, sessionId: string, tutor: string): Call {
    const known = calls.get(account.id);
    if (known?.sessionId === sessionId && !known.conversation.endedAt) {
      clearTimeout(known.leaving);
      return known;
    }
    if (known?.socket) {
      const data = { code: "SESSION_REPLACED", message: "The call goes on elsewhere.", fatal: true };
      known.socket.send(JSON.stringify({ label: "rtvi-ai", type: "error", data }));
      known.socket.close();
    }
    const call = { sessionId, conversation: beginConversation(world, account, tutor, "realtime") };
    calls.set(account.id, call);
    return call;
  }

  socketRoute(app, "/api/front/voice/ws", (request) => {
    const { sessionId, accountId, personaKey } = voiceSessionOf(world, request);
    const account = world.accounts.find(({ id }) => id === accountId);
    return (socket) => {
      if (!account) return socket.close();
      const call = callOf(account, sessionId, personaKey || "jasmine");
      call.socket = socket;
      const hangUp = () => {
        if (call.socket !== socket) return;
        call.socket = undefined;
        call.leaving = setTimeout(() => endConversation(world, account, call.conversation), COME_BACK_MS);
        call.leaving.unref();
      };
      socket.on("close", hangUp);
      talkOver(world, account, call.conversation, socket);
    };
  });
}

function talkOver(world: World, account: Account, conversation: Conversation, socket: WebSocket) {
  const tutor = conversation.personaKey;
  let turns = 0;
  let current: { turnId: string; isStopped: boolean } | undefined;
  let hearing: ReturnType<typeof startHearing> | undefined;
  let speechMs = 0;
  let silenceMs = 0;
  let before: Buffer[] = [];
  const send = (type: string, data: object = {}) =>
    socket.send(JSON.stringify({ label: "rtvi-ai", type, data }));

  async function speak(reply: Reply, userText: string) {
    if (current) current.isStopped = true;
    turns += 1;
    const turn = {
      turnId: `${conversation.sessionId}-${Date.now().toString(36)}-${turns}`,
      isStopped: false,
    };
    current = turn;
    send("server-message", { t: "turn-started", turnId: turn.turnId });
    const road: Road = {
      send,
      sendAudio: (seq, samples) => socket.send(buildAudioFrame(seq, CODEC_PCM, samples)),
      isClosed: () => turn.isStopped || socket.readyState !== socket.OPEN,
      isChinese: false,
    };
    await performTurn(world, account, conversation, road, { turnId: turn.turnId, userText, reply });
    if (current === turn) current = undefined;
    if (reply.isOver && !turn.isStopped) {
      endConversation(world, account, conversation);
      send("server-message", { t: "conversation-ended", d: { reason: "tutor_hangup" } });
    }
    world.changed();
  }

  async function listen(pcm: Buffer) {
    const ms = pcm.length / 32;
    const speaks = isSpeech(pcm);
    silenceMs = speaks ? 0 : silenceMs + ms;
    if (speaks) speechMs += ms;
    before = [...before, pcm].slice(-20);
    if (speechMs < SHORTEST_SPEECH_MS) {
      if (silenceMs > END_OF_SPEECH_MS) speechMs = 0;
      return;
    }
    const isNew = !hearing;
    hearing ??= startHearing(expectedNow(account, tutor));
    const heard = asWritten(await hearing.hear(isNew ? Buffer.concat(before) : pcm));
    if (heard) send("user-transcription", { text: heard, final: false });
    if (silenceMs < END_OF_SPEECH_MS) return;
    const said = asWritten((await hearing.finish()).text);
    hearing = undefined;
    speechMs = 0;
    send("user-transcription", { text: said, final: true });
    speak(next(world, account, tutor, said), said).catch(fail);
  }

  function read({ type, data: sent }: { type?: string; data?: unknown }) {
    const data = record(sent);
    if (type === "client-ready") {
      const lipSync = { version: 1, input: "visemes" };
      const ready = { uplinkAudioCodec: "pcm", idleTimeoutSeconds: IDLE_SECONDS, lipSync };
      send("bot-ready", { conversationId: conversation.sessionId, ...ready });
      if (conversation.rounds.length === 0) speak(startTalk(world, account, tutor), "").catch(fail);
    } else if (type === "send-text") {
      const said = text(data.text);
      send("server-message", { t: "text-turn-accepted", turnId: data.turnId, d: { text: said } });
      speak(next(world, account, tutor, said), said).catch(fail);
    } else if (data.t === "interrupt") {
      const { turnId } = current ?? {};
      if (current) current.isStopped = true;
      send("server-message", { t: "interrupted", turnId: turnId ?? data.turnId });
    } else if (data.t === "submit-interaction") {
      const { questionId, selectedOptionIds } = record(data.d);
      const options = Array.isArray(selectedOptionIds) ? selectedOptionIds.map(String) : [];
      const judged = tap(world, account, tutor, text(questionId), options);
      if (!judged) return;
      send("server-message", { t: "board-updated", d: { board: judged.board } });
      speak({ ...judged, board: judged.nextBoard }, "").catch(fail);
    }
  }

  const fail = (error: unknown) => {
    console.error("A turn of a call failed.", error);
    if (socket.readyState === socket.OPEN) send("error", { message: "The turn failed." });
  };
  let done = Promise.resolve();
  socket.on("message", (data, isBinary) => {
    done = done.then(() => (isBinary ? listen(data as Buffer) : read(JSON.parse(String(data))))).catch(fail);
  });
  socket.on("close", () => {
    if (current) current.isStopped = true;
    hearing?.finish().catch(() => {});
  });
}
