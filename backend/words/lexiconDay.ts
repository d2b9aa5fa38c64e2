import { dayOf } from "../days";
import type { Account, World } from "../world";
import { type Lexicon, type LexiconSettings, MY_WORDS, wordsIn } from "./lexiconShelf";
import { isDue } from "./wordShelf";

/** How a lexicon stands today. */
export function lexiconToday(world: World, account: Account, lexicon: Lexicon, setting: LexiconSettings) {
  const day = dayOf(account, world.now());
  const words = wordsIn(world, account, lexicon);
  const known = words.flatMap((one) => one.known ?? []);
  const isNew = lexicon.id !== MY_WORDS;
  const released = known.filter((one) => one.released?.lexiconId === lexicon.id && one.released.day === day);
  return {
    day,
    waiting: isNew ? words.filter((one) => !one.known) : [],
    due: known.filter((one) => isDue(one, world.now())),
    // What was forgotten is still due.
    done: known.filter(
      (one) => one.review && dayOf(account, one.review.last) === day && !isDue(one, world.now()),
    ),
    released,
    left: isNew ? Math.max(0, setting.newWordsADay - released.length) : 0,
  };
}
