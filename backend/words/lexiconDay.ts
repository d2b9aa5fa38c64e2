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
  const due = known.filter((one) => isDue(one, world.now()));
  // What was forgotten is still due.
  const done = known.filter(
    (one) => one.review && dayOf(account, one.review.last) === day && !due.includes(one),
  );
  return {
    day,
    waiting: isNew ? words.filter((one) => !one.known) : [],
    due,
    done,
    /** what there was to repeat, without the words that are new today */
    repeated: done.filter((one) => !released.includes(one)),
    toRepeat: due.filter((one) => !released.includes(one)),
    released,
    /** the new ones that are not due any more */
    learned: released.filter((one) => !due.includes(one)),
    left: isNew ? Math.max(0, setting.newWordsADay - released.length) : 0,
    total: words.length,
    /** Nothing of it will come again. */
    isFinished: words.length > 0 && words.every((one) => one.known && one.known.status !== "learning"),
  };
}
