import type { FastifyInstance, FastifyRequest } from "fastify";
import { once, readContent } from "../library";
import { origin, readsChinese } from "../replies";
import type { World } from "../world";

type Texts = { en: string; "zh-CN": string };

interface Tone {
  tone: string;
  label: Texts;
  messages: { icon: string; imageUrl: string; text: Texts }[];
}

const allTones = once(
  () => (JSON.parse(readContent("stickers", "stickers.json")) as { tones: Tone[] }).tones,
);

/** A cheer is kept by its key, such as "cheer:7", so that each side reads it in their own language. */
function findSticker(key: string) {
  const [tone, place = ""] = key.split(":");
  return /^\d+$/.test(place)
    ? allTones().find((one) => one.tone === tone)?.messages[Number(place)]
    : undefined;
}

export const isSticker = (key: string) => findSticker(key) !== undefined;

export const countMessages = (tone: string) =>
  allTones().find((one) => one.tone === tone)?.messages.length ?? 0;

const inLanguage = (request: FastifyRequest, texts: Texts) => texts[readsChinese(request) ? "zh-CN" : "en"];

/** What somebody reads of a sticker. */
export function stickerAnswer(request: FastifyRequest, key: string) {
  const sticker = findSticker(key);
  if (!sticker) return undefined;
  const imageUrl = `${origin(request)}/stickers/${sticker.imageUrl.replace("pictures/", "")}`;
  return { icon: sticker.icon, imageUrl, text: inLanguage(request, sticker.text) };
}

export function stickersArea(app: FastifyInstance, world: World) {
  app.get("/api/front/pod/v1/encourage/stickers", (request) => {
    world.signedIn(request);
    const tones = allTones().map(({ tone, label, messages }) => ({
      tone,
      label: inLanguage(request, label),
      messages: messages.map((_, place) => stickerAnswer(request, `${tone}:${place}`)),
    }));
    return { tones };
  });

  app.get("/stickers/:file", (request, reply) => {
    const { file } = request.params as { file: string };
    const isKnown = allTones().some(({ messages }) =>
      messages.some(({ imageUrl }) => imageUrl === `pictures/${file}`),
    );
    if (!isKnown) return reply.callNotFound();
    const picture = readContent("stickers", "pictures", file);
    return reply.type("image/svg+xml").header("cache-control", "max-age=3600").send(picture);
  });
}
