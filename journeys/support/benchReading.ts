import type { Browser } from "playwright-core";
import { allArticles } from "../../backend/library";
import { countFrames } from "./lateFrames";
import { median } from "./median";
import type { Person } from "./person";
import { Stage } from "./stage";

const RUNS = 9;
const LENGTHS = [1000, 10_000];

const longest = () =>
  allArticles().reduce((one, next) => (next.content.length > one.content.length ? next : one));

/** From the press to the first picture with the text, in ms. */
const open = (person: Person, title: string, content: string) =>
  person.page.evaluate(
    ([title, content]) =>
      new Promise<number>((done) => {
        const start = performance.now();
        const { navigationRef } = globalThis as unknown as {
          navigationRef: { navigate(route: string, params: object): void };
        };
        navigationRef.navigate("Reading", { title, content });
        const look = () => {
          const isDrawn = document.body.textContent?.includes(title);
          requestAnimationFrame(isDrawn ? () => done(performance.now() - start) : look);
        };
        look();
      }),
    [title, content] as const,
  );

/** Scrolls to the end, and counts the frames that were left out on the way. */
async function scroll(person: Person): Promise<number> {
  const counting = countFrames(person.page, 3000);
  for (let swipe = 0; swipe < 6; swipe += 1) await person.swipe([0.5, 0.85], [0.5, 0.15]);
  return (await counting).late;
}

/** The same text as a page without an app. */
const showPlainly = (person: Person, content: string) =>
  person.page.evaluate((text) => {
    const page = document.createElement("div");
    page.style.cssText =
      "position: fixed; inset: 0; overflow: auto; font: 17px/30px sans-serif; white-space: pre-wrap";
    page.textContent = text;
    document.body.replaceChildren(page);
  }, content);

/** Long articles are to open as quickly as short ones, and to scroll like a page of text. */
export async function benchReading(browser: Browser, slowdown: number) {
  const stage = new Stage(browser);
  await stage.begin();
  const person = await stage.open({ as: "demo", slowdown });
  const { content } = longest();
  const text = content.slice(0, Math.max(...LENGTHS));

  // The first time also loads the reader's code.
  await person.open("Reading", { title: "Warming up", content: "One. Two." });
  await person.sees("Warming");
  const times = LENGTHS.map((length) => ({ length, ms: [] as number[] }));
  for (let run = 0; run < RUNS; run += 1) {
    for (const { length, ms } of times) {
      await person.goBack();
      await person.page.waitForTimeout(800);
      ms.push(await open(person, `Run${run}of${length}`, text.slice(0, length)));
      await person.page.waitForTimeout(800);
    }
  }
  const [short, long] = times.map(({ ms }) => median(ms)) as [number, number];
  console.log(
    `An article of ${LENGTHS[0]} characters opens in ${short.toFixed(0)} ms, ` +
      `one of ${LENGTHS[1]} in ${long.toFixed(0)} ms, ${(long / short).toFixed(2)} times as long`,
  );

  const late = await scroll(person);
  await showPlainly(person, text);
  console.log(
    `Scrolling through it leaves out ${late} frames, a plain page of the text ${await scroll(person)}`,
  );
  await stage.end();
}
