import { rootsIn } from "../articles/articleRoots";
import { dayFrom, dayOf } from "../days";
import { meaningsOf } from "../dictionary/headwords";
import { linesWith } from "../dictionary/lines";
import { entriesOf } from "../dictionary/wordMeanings";
import { allArticles } from "../library";
import { type Moment, pastOf, readPast } from "../past";
import { learnFrom } from "../review/reviews";
import type { Account, World } from "../world";
import { addEncounter, readEncounter } from "./encounters";
import { changeLexicon, IN_USE, type Lexicon, lexiconsOf } from "./lexiconShelf";
import { keepWord, knownWords } from "./wordShelf";

interface MetWord {
  word: string;
  daysAgo: number;
  articleId?: number;
  context?: string;
  remembered: number[];
  forgotten: number[];
}

const KNOWN_AT_SCHOOL = "water bread music street summer animal teacher island river winter";

/** Words of three weeks: looked up in articles and reviewed since, and all those that nobody had to look up. */
export function seedWords(world: World, account: Account) {
  const { at, moment } = pastOf(world, account);
  const { words, read }: { words: MetWord[]; read: (Moment & { articleId: number })[] } = readPast("reading");
  const reviews: (Moment & { eventType: string })[] = readPast("days").ledger;
  const timeOfReview = (daysAgo: number) =>
    reviews.find((one) => one.daysAgo === daysAgo && one.eventType === "gam_review_word_done")?.time ??
    "20:00";

  for (const { word, daysAgo, articleId, context, remembered, forgotten } of words) {
    const kept = keepWord(world, account, word, "learning", { sentence: context });
    if (!kept) continue;
    const reading = read.find((one) => one.articleId === articleId && one.daysAgo === daysAgo);
    const met = { daysAgo, time: reading?.time ?? timeOfReview(daysAgo) };
    kept.createdAt = at(met);
    const title = allArticles().find(({ id }) => id === articleId)?.title;
    const line = context ? { context, title, articleId } : lineWith(word);
    const context_meaning = entriesOf(word)[0]?.meanings[0]?.chinese;
    const encounter = { ...line, context_meaning, articleKind: "curated", domain: "mobile" };
    addEncounter(kept.encounters, readEncounter(encounter, moment(met)));
    for (const day of [...remembered, ...forgotten].sort((a, b) => b - a)) {
      learnFrom(kept, remembered.includes(day), moment({ daysAgo: day, time: timeOfReview(day) }));
    }
  }

  for (const word of KNOWN_AT_SCHOOL.split(" ")) {
    const kept = keepWord(world, account, word, "familiar");
    if (kept) kept.createdAt = account.createdAt;
  }
  const known = new Set(knownWords(world, account).map(({ word }) => word));
  for (const { articleId, ...when } of read) {
    const article = allArticles().find(({ id }) => id === articleId);
    for (const word of article ? rootsIn(article) : []) {
      // What no dictionary explains is nothing that one knows.
      if (known.has(word) || meaningsOf(word).length === 0) continue;
      known.add(word);
      const id = world.nextId();
      const createdAt = at(when);
      knownWords(world, account).push({
        id,
        word,
        forms: [],
        status: "familiar",
        isOwn: true,
        createdAt,
        encounters: [],
      });
    }
  }
  seedWordbooks(world, account);
}

function lineWith(word: string) {
  const [line] = linesWith(word);
  return line && { context: line.text.english, title: line.title.english, articleId: line.articleId };
}

const GRANDMAS_WORDS =
  "dumpling ginger vinegar steam stir slice peel chop pinch simmer bamboo chopstick broth tender";

/** One with words to repeat, one that waits for new ones, one only lit up, and one that the learner has made. */
function seedWordbooks(world: World, account: Account) {
  const { all, own } = lexiconsOf(world, account);
  const [, everyday, travel, office] = all;
  if (!everyday || !travel || !office) return;
  const learning = { ...IN_USE, countsForCheckin: false };
  changeLexicon(world, account, everyday.id, learning);
  changeLexicon(world, account, office.id, learning);
  changeLexicon(world, account, travel.id, { ...learning, reviewed: false });
  const day = dayFrom(dayOf(account, world.now()), -2);
  for (const { word } of everyday.words.slice(0, 8)) {
    keepWord(world, account, word, "learning", { released: { lexiconId: everyday.id, day } });
  }

  const kitchen: Lexicon = {
    id: world.nextId(),
    code: "custom-kitchen",
    owner: "user",
    name: { english: "Grandma's Kitchen", chinese: "外婆的厨房" },
    description: { english: "Her recipes, in English at last.", chinese: "外婆的菜谱，终于有英文的了。" },
    colour: "#EF4444",
    level: "",
    vocabulary: 0,
    mark: "Mei",
    words: GRANDMAS_WORDS.split(" ").map((word) => ({ id: world.nextId(), word })),
  };
  own.push(kitchen);
  changeLexicon(world, account, kitchen.id, { enabled: true });
}
