import type { Browser } from "playwright-core";
import { readContent } from "../../backend/library";
import { DEMO_EMAIL } from "../../backend/seed";
import { knownWords } from "../../backend/words/wordShelf";
import type { World } from "../../backend/world";
import { tellTimes, timeToOpen } from "./opening";
import type { Person } from "./person";
import { Stage } from "./stage";

const SIZES = [50, 5000];

const allWords = () =>
  readContent("otherWords.txt")
    .split("\n")
    .flatMap((line) => /^([a-z]{4,12}): /.exec(line)?.[1] ?? []);

/** Gives the demo learner a wordbook of so many words, in place of her own. */
export function fillWordbook(world: World, size: number) {
  const account = world.findAccount(`email:${DEMO_EMAIL}`);
  if (!account) return [];
  world.onArrival(account);
  const known = knownWords(world, account);
  const words = allWords().slice(0, size);
  known.splice(0, known.length, ...words.map((word, place) => newWord(world, word, place)));
  return known;
}

const newWord = (world: World, word: string, place: number) => ({
  id: world.nextId(),
  word,
  forms: [],
  status: "learning" as const,
  isOwn: true,
  createdAt: new Date(world.now() - place * 60_000).toISOString(),
  encounters: [],
});

/** Twice a second a word that is in sight is learned, and a new one arrives. */
export async function wordsComeAndGo(person: Person, world: World, seconds: number) {
  const account = world.findAccount(`email:${DEMO_EMAIL}`);
  const arriving = allWords().slice(-2 * seconds);
  for (const word of arriving) {
    if (account) knownWords(world, account).push(newWord(world, word, 0));
    await person.page.evaluate(() => {
      const buttons = [...document.querySelectorAll<HTMLElement>('[aria-label^="Learned: "][role="button"]')];
      buttons.find((one) => one.getBoundingClientRect().top > 300)?.click();
    });
    await person.page.waitForTimeout(500);
  }
}

/** A long wordbook is to open as fast as a short one. */
export async function benchWordbook(browser: Browser, slowdown: number) {
  const times: number[] = [];
  for (const size of SIZES) {
    const stage = new Stage(browser);
    await stage.begin();
    fillWordbook(stage.world, size);
    const person = await stage.open({ as: "demo", slowdown });
    times.push(await timeToOpen(person, "Wordbook", {}, "Difficulty: 0/5"));
    await person.finds(`Learning: ${size}`);
    await stage.end();
  }
  tellTimes([`A wordbook of ${SIZES[0]} words`, `one of ${SIZES[1]}`], times);
}
