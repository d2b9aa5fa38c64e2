import { speakingLevel } from "../assessment/firstPlan";
import { currentSpace } from "../settings/learningSpaces";
import { comfortInChinese, questionInChinese, type Reply, talksOf } from "../talks/saying";
import type { Account, World } from "../world";

/**
 * What whoever reads Chinese finds below the tutor's words; it is not said. In danger and grief that is everybody. What the
 * tutor asks is for those who only begin, have not told their level yet or write only Chinese.
 */
export function helpInChinese(
  world: World,
  account: Account,
  tutor: string,
  reply: Reply,
  userText = "",
): string {
  const { proficiency_level, support_locale } = currentSpace(world, account);
  const talk = talksOf(account)[tutor];
  const hasNoEnglish =
    /\p{Script=Han}/u.test(userText) && !/[a-z\p{Script=Hiragana}\p{Script=Katakana}]/iu.test(userText);
  // Whoever signs up on a phone that speaks English has English as their own language, unless they change it.
  const readsChinese = support_locale.startsWith("zh") || (support_locale.startsWith("en") && hasNoEnglish);
  if (!talk || !readsChinese) return "";
  const isBeginner = proficiency_level === "a1" || (speakingLevel(world, account) ?? 1) === 1;
  return comfortInChinese(talk, reply) + (isBeginner || hasNoEnglish ? questionInChinese(talk, reply) : "");
}
