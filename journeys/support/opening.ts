import { median } from "./median";
import type { Person } from "./person";

const RUNS = 5;

/** From the press to the first picture with a text or a label that begins so, in ms. */
const open = ({ page }: Person, route: string, params: object, sign: string) =>
  page.evaluate(
    ([wanted, given, begin]) =>
      new Promise<number>((done) => {
        const start = performance.now();
        const { navigationRef } = globalThis as unknown as {
          navigationRef: { navigate(route: string, params: object): void };
        };
        navigationRef.navigate(wanted, given);
        const look = () => {
          const isDrawn =
            document.body.textContent?.includes(begin) ||
            document.querySelector(`[aria-label^="${begin}"]`) !== null;
          requestAnimationFrame(isDrawn ? () => done(performance.now() - start) : look);
        };
        look();
      }),
    [route, params, sign] as const,
  );

/** How long a screen takes in an app that has just been opened and knows nothing of it yet. Its code comes ahead. */
export async function timeToOpen(person: Person, route: string, params: object, sign: string) {
  const runs: number[] = [];
  for (let run = 0; run < RUNS; run += 1) {
    await person.restart();
    await person.finds("Today");
    await person.page.waitForLoadState("networkidle");
    await person.page.waitForTimeout(4000);
    runs.push(await open(person, route, params, sign));
  }
  return median(runs);
}

/** `things` such as "A chat of 20 rounds", the small one first. */
export function tellTimes(things: [string, string], [short = 0, long = 0]: number[]) {
  console.log(
    `${things[0]} opens in ${short.toFixed(0)} ms, ${things[1]} in ${long.toFixed(0)} ms, ` +
      `${(long / short).toFixed(2)} times as long`,
  );
}
