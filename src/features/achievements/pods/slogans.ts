import type { MyPods } from "./records";

const DEFAULT_SLOGAN_ZH = [
  "一起游，谁也别掉队。",
  "今天的词没背完，不许上岸。",
  "每天五分钟，风雨都下水。",
  "你先背，我在后面起哄。",
  "单词很大，但我们鱼多。",
  "背不完的，匀我两个。",
  "谁偷懒，谁请大家喝奶茶。",
  "忘了没事，群里有人记得。",
  "再背一个就睡，真的。",
  "掌声已就位，就差你了。",
];

const DEFAULT_SLOGAN_EN = [
  "Nobody swims home before ten words.",
  "Five minutes a day, rain or shark.",
  "We clap for wrong answers, too.",
  "Last one to review buys the snacks.",
  "Small fish. Large vocabulary.",
  "Forgot it? Ask the next dolphin.",
  "One more word, then we sleep. Maybe.",
  "You learn, I cheer. Then we swap.",
];

/** The slogans to suggest: those of the server for the language, where it has some. */
export function effectiveSloganPool(pools: MyPods["sloganPools"], locale: string): string[] {
  const [language = ""] = locale.split("-");
  const own = pools.find((pool) => locale.startsWith(pool.locale) || pool.locale.startsWith(language));
  if (own?.slogans.length) return own.slogans;
  return locale.startsWith("zh") ? DEFAULT_SLOGAN_ZH : DEFAULT_SLOGAN_EN;
}

/** Another one than the current, if there is any. */
export function randomSloganFrom(pool: string[], current?: string): string {
  const others = pool.filter((slogan) => slogan !== current);
  return others[Math.floor(Math.random() * others.length)] ?? pool[0] ?? "";
}
