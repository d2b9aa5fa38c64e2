/*
 * Checks when a control counts as seen, with a fake clock and a world object that stands for the
 * window, the overlay and the measuring. The tracker reads that object anew at each look, so a
 * test changes its fields between two steps of the clock. The looks fall at 0, 300, 600
 * milliseconds and so on after resume.
 */
import { createExposureTracker } from "./exposure";

const seen = jest.fn();
const world = {
  hidden: false,
  frame: { x: 0, y: 0, width: 100, height: 100 },
  delay: 0,
};

function newTracker() {
  return createExposureTracker({
    isHidden: () => world.hidden,
    measure: (onFrame) => {
      // With a delay the frame arrives later, which leaves a look under way while the test does
      // something else.
      if (world.delay) setTimeout(() => onFrame(world.frame), world.delay);
      else onFrame(world.frame);
      return true;
    },
    windowSize: () => ({ width: 400, height: 800 }),
    onSeen: seen,
  });
}

beforeEach(() => {
  jest.useFakeTimers();
  seen.mockClear();
  Object.assign(world, { hidden: false, frame: { x: 0, y: 0, width: 100, height: 100 }, delay: 0 });
});
afterEach(() => {
  jest.useRealTimers();
});

test("a control counts as seen at the third look, once", () => {
  newTracker().resume();
  // The look at 300 finds too little time passed, the one at 600 is the first past the 500
  // milliseconds needed.
  jest.advanceTimersByTime(599);
  expect(seen).not.toHaveBeenCalled();
  jest.advanceTimersByTime(1);
  expect(seen).toHaveBeenCalledTimes(1);
  jest.advanceTimersByTime(10_000);
  expect(seen).toHaveBeenCalledTimes(1);
});

// The window is 400 by 800. At y 751 only 49 of 100 rows are inside; at 750 exactly half is, which
// is enough. At x -60 there are 40 of 100 columns left.
test.each([
  ["49 % inside", { x: 0, y: 751, width: 100, height: 100 }, 0],
  ["half inside", { x: 0, y: 750, width: 100, height: 100 }, 1],
  ["scrolled away to the left", { x: -60, y: 0, width: 100, height: 100 }, 0],
  ["without height", { x: 0, y: 0, width: 100, height: 0 }, 0],
])("%s", (_where, frame, times) => {
  world.frame = frame;
  newTracker().resume();
  jest.advanceTimersByTime(2000);
  expect(seen).toHaveBeenCalledTimes(times);
});

test("time spent under an overlay does not count, nor does a look that was under way when it opened", () => {
  const tracker = newTracker();
  tracker.resume();
  jest.advanceTimersByTime(400);
  world.hidden = true;
  jest.advanceTimersByTime(300);
  world.hidden = false;
  // The hidden look at 600 cleared the time. Counting starts again at 900, so 1200 is too early
  // and 1500 reports.
  jest.advanceTimersByTime(700);
  expect(seen).not.toHaveBeenCalled();
  jest.advanceTimersByTime(300);
  expect(seen).toHaveBeenCalledTimes(1);
});

test("a press counts at once; only a screen shown anew reports again", () => {
  const tracker = newTracker();
  tracker.resume();
  tracker.press();
  tracker.press();
  tracker.pause();
  // Pausing and resuming keeps the report on record, so no new polling starts; showAnew is what
  // clears it.
  tracker.resume();
  jest.advanceTimersByTime(2000);
  expect(seen).toHaveBeenCalledTimes(1);
  tracker.showAnew();
  jest.advanceTimersByTime(2000);
  expect(seen).toHaveBeenCalledTimes(2);
});

test("nothing is reported after the end, not even by a look that was under way", () => {
  world.delay = 100;
  const tracker = newTracker();
  tracker.resume();
  // The third look began at 600 and would answer at 700, late enough to report. The end falls
  // between the two.
  jest.advanceTimersByTime(650);
  tracker.end();
  tracker.press();
  jest.advanceTimersByTime(2000);
  expect(seen).not.toHaveBeenCalled();
});
