import type { Clock } from "@/platform/clock";

/** One after the other, each whatever becomes of the others. The first failure is thrown at the end. */
export async function runAll(...steps: (() => unknown)[]): Promise<void> {
  const failures: unknown[] = [];
  for (const step of steps) {
    try {
      await step();
    } catch (error) {
      failures.push(error);
    }
  }
  if (failures.length > 0) throw failures[0];
}

/** Fails when the work takes longer. It is not broken off. */
export function inTime<T>(clock: Clock, ms: number, work: Promise<T>, message: string): Promise<T> {
  return new Promise((resolve, reject) => {
    const cancel = clock.after(ms, () => reject(new Error(message)));
    work.then(resolve, reject).finally(cancel);
  });
}
