import type { FastifyInstance, FastifyRequest } from "fastify";
import { once } from "./library";
import { part, type World } from "./world";

/** What the converter takes for another word, and what the app calls otherwise. */
const WORDS: [string, string][] = [
  ["簡體中文", "简体中文"],
  ["單詞本", "單字本"],
  ["詞書", "單字本"],
  ["生詞本", "單字本"],
  ["單詞", "單字"],
  ["補籤卡", "補卡券"],
  ["補籤", "補打卡"],
  ["干嗎", "幹嘛"],
  ["賣面", "賣麵"],
  ["了只貓", "了隻貓"],
  ["了只螃蟹", "了隻螃蟹"],
];

/** They come with large dictionaries, which only readers of Traditional Chinese wait for. */
const toTraditional = once(() => {
  const { Converter, CustomConverter }: typeof import("opencc-js") = require("opencc-js/cn2t");
  const convert = Converter({ from: "cn", to: "twp" });
  const correct = CustomConverter(WORDS);
  return (text: string) => correct(convert(text));
});
const toSimplified = once(() => {
  const { Converter }: typeof import("opencc-js") = require("opencc-js/t2cn");
  return Converter({ from: "twp", to: "cn" });
});

/** The app says what its learner reads; a page that is opened in the browser goes by the browser's language. */
const readsTraditional = ({ headers }: FastifyRequest) =>
  [headers["x-corvane-ui-locale"] ?? headers["accept-language"], headers["x-corvane-support-locale"]].some(
    (tag) => /^zh-(tw|hk|hant)/i.test(String(tag)),
  );

const needsConversion = (request: FastifyRequest, text: string) =>
  readsTraditional(request) && /\p{Script=Han}/u.test(text);

/** All content is written in Simplified Chinese; some readers have it in the script and the words of Taiwan. */
export const asRead = (request: FastifyRequest, text: string) =>
  needsConversion(request, text) ? toTraditional()(text) : text;

/** What is looked up in that content has to be written like it. */
export const asStored = (request: FastifyRequest, text: string) =>
  needsConversion(request, text) ? toSimplified()(text) : text;

/**
 * What people write themselves is theirs: a Ms 余 is no 餘, and a form that she opens and saves must not make her one.
 * Such texts are kept by what the converter would make of them.
 */
const ownTextsIn = (world: World) => part<Record<string, string>>(world, "traditionalTexts", () => ({}));

const textsIn = (sent: unknown): string[] =>
  typeof sent === "string" ? [sent.trim()] : Object.values(Object(sent)).flatMap(textsIn);

export function answerInTraditionalChinese(app: FastifyInstance, world: World) {
  app.addHook("preHandler", async (request) => {
    if (!readsTraditional(request)) return;
    for (const own of textsIn(request.body)) {
      const converted = asRead(request, own);
      if (converted !== own) ownTextsIn(world)[converted] = own;
    }
  });
  app.addHook("onSend", async (request, _reply, body) => {
    if (typeof body !== "string" || !needsConversion(request, body)) return body;
    return Object.entries(ownTextsIn(world)).reduce(
      (answer, [converted, own]) => answer.replaceAll(JSON.stringify(converted), () => JSON.stringify(own)),
      asRead(request, body),
    );
  });
}
