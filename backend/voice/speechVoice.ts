import { type ChildProcess, fork } from "node:child_process";
import { join } from "node:path";
import { Refusal } from "../replies";

/** Something that is heard at a time: a word, a sound of the voice, the end of a sentence. */
export interface SpeechEvent {
  type: "sentence" | "word" | "phoneme" | "end" | "samplerate";
  /** in the text, counted in characters from 1 */
  text_position: number;
  /** ms */
  audio_position: number;
  /** the sound in phonetic letters, when it is one */
  id?: string | number;
}

export interface Speech {
  /** 16-bit little-endian mono */
  samples: Buffer;
  sampleRate: number;
  events: SpeechEvent[];
}

type Answer = { id: number; hasVoice: false } | ({ id: number; hasVoice: true } & Speech);

/** Words a minute; slower than people talk, for learners. */
const RATE = 150;
const VOICES: Record<string, string> = { en: "en-us", zh: "cmn", pt: "pt-br" };

const waiting = new Map<number, { resolve(speech: Speech): void; reject(error: Error): void }>();
let synthesizer: ChildProcess | undefined;
let lastId = 0;

function start(): ChildProcess {
  const child = fork(join(__dirname, "speechProcess.mjs"), { serialization: "advanced", execArgv: [] });
  child.on("message", (answer: Answer) => {
    const request = waiting.get(answer.id);
    waiting.delete(answer.id);
    if (waiting.size === 0) child.channel?.unref();
    if (answer.hasVoice) request?.resolve(answer);
    else request?.reject(new Refusal("There is no voice for this language.", "没有这种语言的语音。"));
  });
  const end = () => {
    // The next text starts another one.
    if (synthesizer === child) synthesizer = undefined;
    for (const { reject } of waiting.values()) reject(new Error("The speech synthesiser has ended."));
    waiting.clear();
  };
  child.on("exit", end);
  child.on("error", end);
  // It ends with the backend, and keeps it alive only while somebody waits for an answer.
  child.unref();
  child.channel?.unref();
  return child;
}

/** Says a text in the voice of a language ("en", "zh-CN"); fails when there is none. */
export function synthesize(text: string, language: string, rate = RATE): Promise<Speech> {
  synthesizer ??= start();
  lastId += 1;
  const id = lastId;
  const [code = ""] = language.toLowerCase().split(/[-_]/);
  return new Promise((resolve, reject) => {
    waiting.set(id, { resolve, reject });
    synthesizer?.channel?.ref();
    synthesizer?.send({ id, text, voice: VOICES[code] ?? code, rate });
  });
}
