import { DAY } from "../days";
import { linesWith } from "../dictionary/lines";
import { entriesOf } from "../dictionary/wordMeanings";
import { learnFrom } from "../review/reviews";
import type { Account, World } from "../world";
import { addEncounter, readEncounter } from "./encounters";
import { changeLexicon, lexiconsOf } from "./lexiconShelf";
import { keepWord, type Status } from "./wordShelf";

const WORDS: [status: Status, words: string][] = [
  ["learning", "whisper ferry curious invention harbour mend stranger queue dumpling bark melt fog scold"],
  ["mastered", "octopus orchestra snail umbrella lighthouse"],
  ["familiar", "water bread music street summer animal teacher island river winter"],
];
/** How often each word was remembered so far, and whether it was forgotten once. */
const PRACTICE = [0, 2, 1, 0, 3, 1, 0, 2];

/** Wordbooks as they look after a week: one with words to repeat, one that waits for new ones, one only lit up. */
export function seedWords(world: World, account: Account) {
  const now = world.now();
  for (const [status, words] of WORDS) {
    words.split(" ").forEach((word, place) => {
      const [line] = linesWith(word);
      const kept = keepWord(world, account, word, status);
      if (!kept) return;
      const met = now - (place + 1) * (DAY / 2);
      kept.createdAt = new Date(met).toISOString();
      if (line && status !== "familiar") {
        const { title, text, articleId } = line;
        const context_meaning = entriesOf(word)[0]?.meanings[0]?.chinese;
        const encounter = {
          context: text.english,
          context_meaning,
          title: title.english,
          articleId,
          articleKind: "curated",
        };
        addEncounter(kept.encounters, readEncounter({ ...encounter, domain: "mobile" }, met));
      }
      const times =
        status === "mastered" ? 6 : status === "learning" ? (PRACTICE[place % PRACTICE.length] ?? 0) : 0;
      for (let time = 0; time < times; time += 1) learnFrom(kept, time !== 1, met + (time * DAY) / 4);
      kept.status = status;
    });
  }

  const [, everyday, travel, office] = lexiconsOf(world, account).all;
  if (!everyday || !travel || !office) return;
  const learning = { enabled: true, highlighted: true, reviewed: true };
  changeLexicon(world, account, everyday.id, learning);
  changeLexicon(world, account, office.id, learning);
  changeLexicon(world, account, travel.id, { enabled: true, highlighted: true });
  const day = new Date(now - 2 * DAY).toISOString().slice(0, 10);
  for (const { word } of everyday.words.slice(0, 8)) {
    keepWord(world, account, word, "learning", { released: { lexiconId: everyday.id, day } });
  }
}
