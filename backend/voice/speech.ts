import { createHash } from "node:crypto";
import type { FastifyInstance, FastifyRequest } from "fastify";
import { fields, origin, Refusal } from "../replies";
import type { World } from "../world";
import type { EnglishVoice } from "./englishVoice";
import { sendSound, wavFile } from "./sounds";
import { synthesize } from "./speechVoice";

/** A word begins to sound at `t` ms; `b` is its first byte in the text. */
export interface SpeechMark {
  t: number;
  b: number;
}

interface SpokenText {
  /** The same text in the same language always has the same key. */
  cacheKey: string;
  marks: SpeechMark[];
}

const PREFETCH_LIMIT = 20;

/** Says a text once and keeps the sound. */
export async function speak(
  world: World,
  said: string,
  language: string,
  voice?: EnglishVoice,
): Promise<SpokenText> {
  if (!said.trim()) throw new Refusal("There is no text to say.", "没有可朗读的文本。");
  const cacheKey = createHash("sha256")
    .update(`${voice ? JSON.stringify(voice) : ""}${language}\n${said}`)
    .digest("hex")
    .slice(0, 32);
  const known = world.blobs.read(`speech-${cacheKey}.json`);
  if (known) return { cacheKey, marks: JSON.parse(known.toString()) };
  const { samples, sampleRate, words } = await synthesize(said, language, voice);
  const marks = words.map(({ start, ms }) => ({ t: ms, b: Buffer.byteLength(said.slice(0, start)) }));
  world.blobs.write(`speech-${cacheKey}.wav`, wavFile(samples, sampleRate));
  world.blobs.write(`speech-${cacheKey}.json`, Buffer.from(JSON.stringify(marks)));
  return { cacheKey, marks };
}

export const speechUrl = (request: FastifyRequest, { cacheKey }: SpokenText) =>
  `${origin(request)}/speech/${cacheKey}.wav`;

export function speechArea(app: FastifyInstance, world: World) {
  async function answer(request: FastifyRequest, said: unknown, language: unknown) {
    const spoken = await speak(world, String(said ?? ""), String(language || "en"));
    const url = speechUrl(request, spoken);
    return { ...spoken, url, contentType: "audio/wav", visibility: "public" };
  }

  app.post("/api/front/voice/tts/playback/:source", (request) => {
    world.signedIn(request);
    const { text, lang } = fields(request);
    return answer(request, text, lang);
  });

  app.post("/api/front/voice/tts/prefetch", async (request) => {
    world.signedIn(request);
    const { texts, lang } = fields(request);
    const wanted = Array.isArray(texts) ? texts.slice(0, PREFETCH_LIMIT) : [];
    const items = wanted.map(async (text) => ({ text, ...(await answer(request, text, lang)) }));
    return { items: await Promise.all(items) };
  });

  app.get("/speech/:file", (request, reply) => {
    const { file } = request.params as { file: string };
    const sound = world.blobs.read(`speech-${file}`);
    if (!sound || !file.endsWith(".wav")) return reply.callNotFound();
    return sendSound(request, reply.header("cache-control", "max-age=31536000, immutable"), sound);
  });
}
