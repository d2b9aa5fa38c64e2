import { createHash } from "node:crypto";
import type { FastifyInstance, FastifyRequest } from "fastify";
import { once, readContent } from "../library";
import { origin } from "../replies";
import { sendSound, wavFile } from "../voice/sounds";
import { synthesize } from "../voice/speechVoice";
import type { World } from "../world";
import type { Band } from "./scoring";

export interface ListeningItem {
  id: string;
  band: Band;
  difficulty: number;
  kind: "sentence" | "dialogue" | "dictation";
  /** words a minute */
  rate: number;
  lines: { voice: "woman" | "man"; text: string }[];
  questions?: { q: string; options: string[] }[];
  /** the places of the right options */
  answers?: number[];
}

export const listeningItems = once(
  () => JSON.parse(readContent("tests", "listening.json")) as ListeningItem[],
);

/** Who speaks, and how many words a minute when nobody slows them down. */
const SPEAKERS = { woman: { name: "slt", rate: 190 }, man: { name: "rms", rate: 174 } } as const;
const PAUSE_MS = 450;

/** The address of a clip does not tell how hard it is. */
const nameOf = ({ id }: ListeningItem) => createHash("sha256").update(id).digest("hex").slice(0, 20);

export const clipUrl = (request: FastifyRequest, item: ListeningItem) =>
  `${origin(request)}/clips/${nameOf(item)}.wav`;

async function record({ lines, rate }: ListeningItem): Promise<Buffer> {
  const sounds: Buffer[] = [];
  let sampleRate = 16_000;
  for (const { voice, text } of lines) {
    const speaker = SPEAKERS[voice];
    const speech = await synthesize(text, "en", { name: speaker.name, pace: speaker.rate / rate });
    sampleRate = speech.sampleRate;
    sounds.push(speech.samples, Buffer.alloc(2 * Math.round((PAUSE_MS / 1000) * sampleRate)));
  }
  return wavFile(Buffer.concat(sounds.slice(0, -1)), sampleRate);
}

/** What is to be listened to. Players ask for it without the app's headers. */
export function createClips(app: FastifyInstance, world: World) {
  const recording = new Map<string, Promise<Buffer>>();

  /** A clip is spoken once and kept. */
  async function clipOf(item: ListeningItem): Promise<Buffer> {
    const file = `clip-${nameOf(item)}.wav`;
    const known = world.blobs.read(file);
    if (known) return known;
    const work = recording.get(file) ?? record(item);
    recording.set(file, work);
    const sound = await work.finally(() => recording.delete(file));
    world.blobs.write(file, sound);
    return sound;
  }

  app.get<{ Params: { name: string } }>("/clips/:name.wav", async (request, reply) => {
    const item = listeningItems().find((one) => nameOf(one) === request.params.name);
    if (!item) return reply.callNotFound();
    return sendSound(request, reply.header("cache-control", "max-age=86400"), await clipOf(item));
  });

  return {
    /** They are spoken before anybody asks for them. */
    async prepare(items: ListeningItem[]) {
      for (const item of items) await clipOf(item).catch(() => {});
    },
  };
}
