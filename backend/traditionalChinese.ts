import type { FastifyInstance, FastifyRequest } from "fastify";
import { once } from "./library";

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

export function answerInTraditionalChinese(app: FastifyInstance) {
  app.addHook("onSend", async (request, _reply, body) =>
    typeof body === "string" ? asRead(request, body) : body,
  );
}
