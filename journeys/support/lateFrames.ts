import type { Page } from "playwright-core";

/** A frame that took longer than this left out the next one. */
const LATE_MS = 25;

/** How many frames a page draws from now on, and how many of them come late. */
export const countFrames = (page: Page, ms: number) =>
  page.evaluate(
    ([lateMs, watchedMs]) =>
      new Promise<{ late: number; all: number }>((done) => {
        const frames = { late: 0, all: 0 };
        let before = performance.now();
        const end = before + watchedMs;
        const tick = () => {
          const now = performance.now();
          frames.all += 1;
          if (now - before > lateMs) frames.late += 1;
          before = now;
          if (now < end) requestAnimationFrame(tick);
          else done(frames);
        };
        requestAnimationFrame(tick);
      }),
    [LATE_MS, ms] as const,
  );
