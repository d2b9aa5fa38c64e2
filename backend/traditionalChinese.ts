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
  ["公交車", "公車"],
  ["補籤卡", "補卡券"],
  ["補籤", "補打卡"],
  ["干嗎", "幹嘛"],
  ["賣面", "賣麵"],
  ["了只貓", "了隻貓"],
  ["了只螃蟹", "了隻螃蟹"],
  ["了只青蛙", "了隻青蛙"],
  ["了只蜘蛛", "了隻蜘蛛"],
  ["好幾只", "好幾隻"],
  ["第幾只", "第幾隻"],
  ["牛隻是", "牛只是"],
  ["開啟", "打開"],
  ["視窗", "窗口"],
  ["好訊息", "好消息"],
  ["不準下床", "不准下床"],
  ["不準狗", "不准狗"],
  ["乾得很", "幹得很"],
  ["幾分鍾", "幾分鐘"],
  ["地球后", "地球後"],
  ["學生髮現", "學生發現"],
  ["摺騰", "折騰"],
  ["籤了名", "簽了名"],
  ["子籤的", "子簽的"],
  ["誰籤的", "誰簽的"],
  ["遊走了", "游走了"],
  ["海遊過", "海游過"],
  ["德伯裡", "德伯里"],
  ["克·裡德", "克·里德"],
  ["選單", "菜單"],
  ["壞訊息", "壞消息"],
  ["支援的", "支持的"],
  ["連線著", "連接著"],
  ["指標在抖", "指針在抖"],
  ["指標是畫", "指針是畫"],
  ["小陳的物件", "小陳的對象"],
  ["計程車的寧", "的士的寧"],
  ["默預設定", "默默認定"],
  ["在重新整理的一層", "在刷新的一層"],
  ["觸控畫", "觸摸畫"],
  ["聯合宣告", "聯合聲明"],
  ["裝置經費", "設備經費"],
  ["電報裝置", "電報設備"],
  ["按程式來", "按程序來"],
  ["儲存體力", "保存體力"],
  ["能儲存四到六個小時", "能保存四到六個小時"],
  ["乾燥處儲存", "乾燥處保存"],
  ["檢視郵件", "查看郵件"],
  ["檢視十二號", "查看十二號"],
  ["明顯的聯絡", "明顯的聯繫"],
  ["是隻是", "是只是"],
  ["床單隻要", "床單只要"],
  ["“萬”字", "“万”字"],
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
