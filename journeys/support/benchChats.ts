import type { Browser } from "playwright-core";
import { DEMO_EMAIL } from "../../backend/seed";
import { beginConversation, beginRound, endConversation } from "../../backend/tutors/conversations";
import type { World } from "../../backend/world";
import { median } from "./median";
import type { Person } from "./person";
import { Stage } from "./stage";

const RUNS = 5;
const SIZES = [20, 2000];
const TUTOR = "jasmine";

/** Gives the demo learner so many rounds with a tutor, in conversations of forty. */
function fillChat(world: World, size: number) {
  const account = world.findAccount(`email:${DEMO_EMAIL}`);
  if (!account) return;
  let conversation = beginConversation(world, account, TUTOR, "practice");
  for (let count = 1; count <= size; count += 1) {
    const aiText = `Reply ${count}. ${"And then we went on to the next harbour. ".repeat(count % 5)}`;
    beginRound(world, account, conversation, { turnId: "", userText: `Message ${count}`, aiText });
    if (count % 40 > 0 || count === size) continue;
    endConversation(world, account, conversation);
    conversation = beginConversation(world, account, TUTOR, "practice");
  }
  endConversation(world, account, conversation);
}

/** From the press to the first picture with the newest round, in ms. */
const open = ({ page }: Person, newest: string) =>
  page.evaluate(
    ([route, personaKey, text]) =>
      new Promise<number>((done) => {
        const start = performance.now();
        const { navigationRef } = globalThis as unknown as {
          navigationRef: { navigate(route: string, params: object): void };
        };
        navigationRef.navigate(route, { personaKey });
        const look = () => {
          const isDrawn = document.body.textContent?.includes(text);
          requestAnimationFrame(isDrawn ? () => done(performance.now() - start) : look);
        };
        look();
      }),
    ["VoicePractice", TUTOR, newest] as const,
  );

/** Reads up to the very first round. Gives how far, at most, what was read moved when older rounds came above it. */
const readToTheFirst = ({ page }: Person) =>
  page.evaluate(async () => {
    const frame = () => new Promise((resolve) => requestAnimationFrame(resolve));
    const bubbles = () => [...document.querySelectorAll<HTMLElement>("[dir=auto]")];
    const numberOf = (bubble: Element) => Number(/^Message (\d+)$/.exec(bubble.textContent ?? "")?.[1]);
    const first = bubbles().find(numberOf);
    let list = first?.parentElement;
    while (list && getComputedStyle(list).overflowY !== "auto") list = list.parentElement;
    if (!list) throw new Error("There is no list.");
    const view = list;

    let farthest = 0;
    for (let oldest = Number.POSITIVE_INFINITY; oldest > 1; ) {
      view.scrollTop = 200;
      await frame();
      await frame();
      view.scrollTop = 70;
      const edge = view.getBoundingClientRect().top;
      const read = bubbles().find((one) => numberOf(one) && one.getBoundingClientRect().top > edge);
      if (!read) throw new Error("There is nothing to read.");
      const [top, height] = [read.getBoundingClientRect().top, view.scrollHeight];
      oldest = Math.min(...bubbles().map(numberOf).filter(Boolean));
      for (let waited = 0; oldest > 1 && view.scrollHeight === height && waited < 600; waited += 1)
        await frame();
      for (let settled = 0; settled < 6; settled += 1) await frame();
      farthest = Math.max(farthest, Math.abs(read.getBoundingClientRect().top - top));
    }
    return farthest;
  });

/** A chat of years is to open as fast as one of yesterday, and to stand still while one reads back through it. */
export async function benchChats(browser: Browser, slowdown: number) {
  const times: number[] = [];
  for (const size of SIZES) {
    const stage = new Stage(browser);
    await stage.begin();
    fillChat(stage.world, size);
    const person = await stage.open({ as: "demo", slowdown });
    const runs: number[] = [];
    for (let run = 0; run < RUNS; run += 1) {
      await person.restart();
      await person.finds("Today");
      await person.page.waitForLoadState("networkidle");
      runs.push(await open(person, `Message ${size}`));
    }
    times.push(median(runs));
    if (size === SIZES.at(-1)) {
      const started = performance.now();
      const moved = await readToTheFirst(person);
      const seconds = ((performance.now() - started) / 1000).toFixed(0);
      console.log(
        `Reading back through ${size} rounds took ${seconds} s; what was read moved ${moved.toFixed(1)} px at most`,
      );
    }
    await stage.end();
  }
  const [short = 0, long = 0] = times;
  console.log(
    `A chat of ${SIZES[0]} rounds opens in ${short.toFixed(0)} ms, ` +
      `one of ${SIZES[1]} in ${long.toFixed(0)} ms, ${(long / short).toFixed(2)} times as long`,
  );
}
