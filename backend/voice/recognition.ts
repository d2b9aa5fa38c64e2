import type { FastifyInstance } from "fastify";
import type { WebSocket } from "ws";
import { fields, text } from "../replies";
import { socketRoute } from "../sockets";
import type { World } from "../world";
import { createEar, type Ear, isSpeech } from "./ear";
import { sendSound, wavFile } from "./sounds";
import { voiceSessionOf } from "./voiceSession";

/** What a test or a developer wants to happen next. Each is used once. */
interface Script {
  /** What is understood, whatever was expected. */
  text?: string;
  /** Joins the final answer, such as `{ "pronunciationBand": "unclear" }`. */
  judgement?: object;
  /** Something goes wrong before the connection is ready, at the first speech, or in place of the final answer. */
  trouble?: "connect" | "speech" | "final";
  /** What is said then, such as `{ "code": "AT_CAPACITY", "message": "Too many learners" }`; else nothing. */
  error?: object;
  /** The connection ends then. */
  closes?: boolean;
}

interface Answer {
  answerKey: string;
  text: string;
  aliases?: string[];
}

/** What the app expects to be said. */
interface Hints {
  expectedAnswer?: string;
  accepts?: string[];
  answers?: Answer[];
}

/** What learners say when nothing is expected of them. */
const SENTENCES = [
  "I would like to talk about my weekend.",
  "We went to the lake and had a picnic there.",
  "My sister cooked noodles and I made the tea.",
  "It was a little cold, but we had a great time.",
  "What do you usually do on a rainy day?",
];

/** How long it takes to say a word. */
const WORD_MS = 300;
/** A shorter sound is a knock or a breath. */
const SHORTEST_SPEECH_MS = 100;

interface Desk {
  take(isWanted: (script: Script) => boolean): Script | undefined;
  /** Keeps what was heard, for whoever wants to hear it too. */
  keep(sound: Buffer, sampleRate: number): void;
}

/**
 * It cannot understand speech, but hears by its loudness that somebody speaks: the longer they do, the more of the
 * expected words have been understood.
 */
function recognize(socket: WebSocket, sessionId: string, { take, keep }: Desk) {
  let ear: Ear | undefined;
  let sampleRate = 16_000;
  let clientTurnId = "";
  let hints: Hints = {};
  let utterance = 0;
  let speech = startUtterance();

  function startUtterance() {
    utterance += 1;
    return { sound: [] as Buffer[], ms: 0, words: [] as string[], understood: 0, judgement: {} };
  }

  const send = (message: object) => socket.send(JSON.stringify({ clientTurnId, sessionId, ...message }));

  function goesWrong(moment: Script["trouble"]): boolean {
    const script = take(({ trouble }) => trouble === moment);
    if (script?.error) send({ type: "error", ...script.error });
    if (script?.closes) socket.close();
    return script !== undefined;
  }

  async function configure(codec: string) {
    if (goesWrong("connect")) return;
    ear?.close();
    send({ type: "configured", codec });
    ear = await createEar(codec, sampleRate);
  }

  function begin() {
    if (goesWrong("speech")) return;
    const script = take(({ trouble }) => !trouble);
    const expected = hints.expectedAnswer || SENTENCES[(utterance - 1) % SENTENCES.length];
    speech.words = (script?.text ?? expected ?? "").split(" ");
    speech.judgement = script?.judgement ?? {};
  }

  function hear(data: Buffer) {
    const pcm = ear?.listen(data);
    if (!pcm) return;
    speech.sound.push(pcm);
    if (!isSpeech(pcm)) return;
    const before = speech.ms;
    speech.ms += (pcm.length / 2 / sampleRate) * 1000;
    if (speech.ms < SHORTEST_SPEECH_MS) return;
    if (before < SHORTEST_SPEECH_MS) begin();
    const understood = Math.min(speech.words.length, Math.ceil(speech.ms / WORD_MS));
    if (understood === speech.understood) return;
    speech.understood = understood;
    send({ type: "partial", utterance, text: speech.words.slice(0, understood).join(" ") });
  }

  function finalize() {
    const answer = { ...judge(speech.words.join(" "), hints), ...speech.judgement };
    keep(Buffer.concat(speech.sound), sampleRate);
    if (!goesWrong("final")) send({ type: "final", utterance, ...answer });
    speech = startUtterance();
  }

  async function read(message: Record<string, unknown>) {
    if (message.type === "config") {
      sampleRate = message.sampleRate === 48_000 ? 48_000 : 16_000;
      await configure(text(message.codec));
    }
    if (message.type === "diagnostic_context" || message.type === "utterance_config") {
      clientTurnId = text(message.clientTurnId);
    }
    if (message.type === "utterance_config") hints = message;
    if (message.type === "finalize") finalize();
  }

  // One after the other: what is said while the ear is still being made waits for it.
  let done = Promise.resolve();
  const next = (work: () => void | Promise<void>) => {
    done = done.then(work).catch(() => socket.close(1007, "This message cannot be read."));
  };
  socket.on("message", (data, isBinary) =>
    next(() => (isBinary ? hear(data as Buffer) : read(JSON.parse(String(data))))),
  );
  socket.on("close", () => next(() => ear?.close()));
  send({ type: "ready" });
}

const plain = (said: string) =>
  said
    .toLowerCase()
    .replace(/[^\p{L}\p{N}]+/gu, " ")
    .trim();

/** Without an expected answer there is only the text. */
function judge(said: string, { expectedAnswer, accepts = [], answers = [] }: Hints) {
  const result = { text: said, rawText: said, resolvedText: said, correctionApplied: false };
  if (!expectedAnswer && answers.length === 0) return result;
  if (!said) return { ...result, decision: "no_answer" };
  const isSaid = (answer: string) => plain(answer) === plain(said);
  const match = answers.find((answer) => [answer.text, ...(answer.aliases ?? [])].some(isSaid));
  const isCorrect = match !== undefined || [expectedAnswer ?? "", ...accepts].some(isSaid);
  return {
    ...result,
    decision: isCorrect ? "correct" : "wrong",
    matchedAnswerKey: match?.answerKey,
    pronunciationBand: isCorrect ? "clear" : undefined,
  };
}

export function recognitionArea(app: FastifyInstance, world: World) {
  let scripts: Script[] = [];
  let lastSound: Buffer | undefined;
  const desk: Desk = {
    take(isWanted) {
      const script = scripts.find(isWanted);
      scripts = scripts.filter((one) => one !== script);
      return script;
    },
    keep(sound, sampleRate) {
      lastSound = wavFile(sound, sampleRate);
    },
  };

  socketRoute(app, "/api/front/voice/stt/ws", (request) => {
    const { sessionId } = voiceSessionOf(world, request);
    return (socket) => recognize(socket, sessionId, desk);
  });

  app.post("/control/recognition", (request) => {
    scripts.push(fields(request));
    return scripts;
  });
  app.delete("/control/recognition", () => {
    scripts = [];
    return scripts;
  });
  /** The last utterance, as it arrived. */
  app.get("/control/recognition/sound", (request, reply) =>
    lastSound ? sendSound(request, reply, lastSound) : reply.callNotFound(),
  );
}
