import type { Browser } from "playwright-core";
import { countFrames } from "./lateFrames";
import { Stage } from "./stage";

const ROUNDS = 7;
/** From the touch until the last drop has gone. */
const BURST_MS = 2600;

/** The biggest celebration of production is to leave out hardly more frames than a page on which nothing happens. */
export async function benchCelebrations(browser: Browser, slowdown: number) {
  const slow = await measureBursts(browser, slowdown);
  const { wave, still } = await measureBursts(browser, 1);
  console.log(
    `Of 100 frames of a great wave ${slow.wave.late.toFixed(1)} are late, of a still page ` +
      `${slow.still.late.toFixed(1)}; it gives the page ${(wave.work - still.work).toFixed(0)} ms of work`,
  );
}

async function measureBursts(browser: Browser, slowdown: number) {
  const stage = new Stage(browser);
  await stage.begin();
  const person = await stage.open({ gallery: "celebrations", slowdown });
  const devtools = await person.page.context().newCDPSession(person.page);
  // Of the thread itself: however busy the machine is, this hardly changes.
  await devtools.send("Performance.enable", { timeDomain: "threadTicks" });
  const work = async () => {
    const { metrics } = await devtools.send("Performance.getMetrics");
    return (metrics.find(({ name }) => name === "TaskDuration")?.value ?? 0) * 1000;
  };
  // The level of production; touched again, it changes nothing.
  const subjects = ["S", "A great wave"].map((control) => ({ control, late: 0, all: 0, work: 0 }));
  for (const { control } of subjects) {
    await person.tap(control);
    await person.page.waitForTimeout(BURST_MS);
  }
  for (let round = 0; round < ROUNDS; round += 1) {
    for (const subject of subjects) {
      const before = await work();
      const counting = countFrames(person.page, BURST_MS);
      await person.tap(subject.control);
      const { late, all } = await counting;
      subject.late += late;
      subject.all += all;
      subject.work += (await work()) - before;
    }
  }
  await stage.end();
  const [still, wave] = subjects.map((subject) => ({
    late: (100 * subject.late) / subject.all,
    work: subject.work / ROUNDS,
  })) as [Measured, Measured];
  return { still, wave };
}

interface Measured {
  /** of 100 frames */
  late: number;
  /** milliseconds of the page's own thread, for a burst */
  work: number;
}
