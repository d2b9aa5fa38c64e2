import type { Browser } from "playwright-core";
import { readContent } from "../../backend/library";
import { DEMO_EMAIL } from "../../backend/seed";
import { knownWords } from "../../backend/words/wordShelf";
import type { World } from "../../backend/world";
import { median } from "./median";
import type { Person } from "./person";
import { Stage } from "./stage";

const RUNS = 5;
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

/** From the press to the first picture with words, in ms. */
const open = ({ page }: Person) =>
  page.evaluate(
    () =>
      new Promise<number>((done) => {
        const start = performance.now();
        const { navigationRef } = globalThis as unknown as {
          navigationRef: { navigate(route: string): void };
        };
        navigationRef.navigate("Wordbook");
        const look = () => {
          const isDrawn = document.querySelector('[aria-label^="Difficulty: 0/5"]') !== null;
          requestAnimationFrame(isDrawn ? () => done(performance.now() - start) : look);
        };
        look();
      }),
  );

/** A long wordbook is to open as fast as a short one. */
export async function benchWordbook(browser: Browser, slowdown: number) {
  const times: number[] = [];
  for (const size of SIZES) {
    const stage = new Stage(browser);
    await stage.begin();
    fillWordbook(stage.world, size);
    const person = await stage.open({ as: "demo", slowdown });
    const runs: number[] = [];
    for (let run = 0; run < RUNS; run += 1) {
      // An app that has just been opened knows no words yet. Its code comes ahead.
      await person.restart();
      await person.finds("Today");
      await person.page.waitForLoadState("networkidle");
      await person.page.waitForTimeout(4000);
      runs.push(await open(person));
      await person.finds(`Learning: ${size}`);
    }
    times.push(median(runs));
    await stage.end();
  }
  const [short = 0, long = 0] = times;
  console.log(
    `A wordbook of ${SIZES[0]} words opens in ${short.toFixed(0)} ms, ` +
      `one of ${SIZES[1]} in ${long.toFixed(0)} ms, ${(long / short).toFixed(2)} times as long`,
  );
}
