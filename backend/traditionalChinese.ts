import type { FastifyInstance, FastifyRequest } from "fastify";
import { once } from "./library";
import { allPods } from "./pods/podShelf";
import { type Account, part, type World } from "./world";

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
const ownTextsOf = (account: Account) => part<Record<string, string>>(account, "ownTexts", () => ({}));

const textsIn = (sent: unknown): string[] =>
  typeof sent === "string" ? [sent.trim()] : Object.values(Object(sent)).flatMap(textsIn);

/** Their name, and what they call a pod. */
const isSeenByOthers = (world: World, { uid, name }: Account, own: string) =>
  own === name ||
  allPods(world).some((pod) => pod.owner === uid && [pod.name, pod.slogan, pod.intro].includes(own));

const isKept = ({ parts }: Account, own: string) =>
  JSON.stringify({ ...parts, ownTexts: undefined }).includes(JSON.stringify(own));

export function answerInTraditionalChinese(app: FastifyInstance, world: World) {
  function typed(request: FastifyRequest) {
    const account = readsTraditional(request) ? world.senderOf(request) : undefined;
    if (!account) return [];
    return textsIn(request.body)
      .map((own) => ({ account, own, converted: asRead(request, own) }))
      .filter(({ own, converted }) => own !== converted);
  }

  app.addHook("preHandler", async (request) => {
    for (const { account, own, converted } of typed(request)) ownTextsOf(account)[converted] = own;
  });
  app.addHook("onSend", async (request, _reply, body) => {
    if (typeof body !== "string" || !needsConversion(request, body)) return body;
    const reader = world.senderOf(request);
    return world.accounts
      .flatMap((account) =>
        Object.entries(ownTextsOf(account)).filter(
          ([, own]) => account === reader || isSeenByOthers(world, account, own),
        ),
      )
      .reduce(
        (answer, [converted, own]) => answer.replaceAll(JSON.stringify(converted), () => JSON.stringify(own)),
        asRead(request, body),
      );
  });
  // What was only looked up or asked is nobody's own.
  app.addHook("onResponse", async (request) => {
    for (const { account, own, converted } of typed(request))
      if (!isSeenByOthers(world, account, own) && !isKept(account, own))
        delete ownTextsOf(account)[converted];
  });
}
