import { scriptedClock } from "@/platform/scriptedClock";
import { createHeroSnapScheduler } from "./heroSnap";

function open() {
  const clock = scriptedClock();
  const snap = jest.fn();
  return { clock, snap, scheduler: createHeroSnapScheduler(snap, clock) };
}

test("a page that is let go at rest snaps at once, one that flies on when it has come to rest", async () => {
  const { clock, snap, scheduler } = open();
  scheduler.endDrag(50, -0.05);
  expect(snap).toHaveBeenLastCalledWith(50);
  scheduler.endDrag(60, 0.06);
  for (const offset of [70, 80, 90, 95]) {
    await clock.pass(100);
    scheduler.onScroll(offset);
  }
  await clock.pass(299);
  expect(snap).toHaveBeenCalledTimes(1);
  await clock.pass(1);
  expect(snap).toHaveBeenLastCalledWith(95);
});

test("the end of the flight, another finger and leaving end the wait", async () => {
  const { clock, snap, scheduler } = open();
  scheduler.endDrag(10, 2);
  scheduler.momentumEnd(40);
  expect(snap.mock.calls).toEqual([[40]]);
  scheduler.endDrag(10, 2);
  scheduler.beginDrag();
  scheduler.endDrag(10, 2);
  scheduler.dispose();
  await clock.pass(1000);
  expect(snap).toHaveBeenCalledTimes(1);
});
