/*
 * Tests who shares a running task and when the next may start. Each task notes its name on
 * starting and is ended by hand through `ends`, in the order of the starts.
 */
import { settled } from "@/platform/scriptedClock";
import { createSingleFlight } from "./singleFlight";

test("callers share the running task, also its failure; after it, or a reset, the next one runs", async () => {
  const flight = createSingleFlight<string>();
  const steps: string[] = [];
  const ends: ((failure?: Error) => void)[] = [];
  const task = (name: string) => () =>
    new Promise<string>((resolve, reject) => {
      steps.push(name);
      ends.push((failure) => (failure ? reject(failure) : resolve(name)));
    });
  const first = flight.run(task("first"));
  // The task starts in a microtask, not inside `run`.
  expect(steps).toEqual([]);
  expect(flight.run(task("shared"))).toBe(first);
  await settled();
  ends[0]?.(new Error("no network"));
  await expect(first).rejects.toThrow("no network");

  const second = flight.run(task("second"));
  await settled();
  flight.reset();
  const third = flight.run(task("third"));
  await settled();
  // The second task ends after the reset and must not clear the third, which the next `run` still
  // joins.
  ends[1]?.();
  expect(await second).toBe("second");
  expect(flight.run(task("shared"))).toBe(third);
  ends[2]?.();
  expect(await third).toBe("third");
  expect(steps).toEqual(["first", "second", "third"]);
});
