/*
 * Tests two guards against late results: a single flight that is bound to a scope, and a
 * generation that can be invalidated. Tasks are held open and then ended by hand, so a scope or
 * generation can change while they run. In both, a late success turns into a stale error, while a
 * failure keeps its own.
 */
import { AsyncGeneration, awaitCurrentGeneration, StaleAsyncOperationError } from "./asyncGeneration";
import { ScopedSingleFlight } from "./scopedSingleFlight";

/** Tasks that answer when they are told to. */
function tasks() {
  const running: { name: string; answer(): void; fail(): void }[] = [];
  const task = (name: string) => () =>
    new Promise<string>((resolve, reject) => {
      running.push({ name, answer: () => resolve(name), fail: () => reject(new Error(name)) });
    });
  return { running, task };
}

test("whoever asks within a scope shares its task, and what a left scope brings is stale for good", async () => {
  const flight = new ScopedSingleFlight<string>();
  const { running, task } = tasks();
  const [first, second] = [flight.run("mei", task("one")), flight.run("mei", task("two"))];
  // Tasks start in a microtask; this lets "one" begin before the scope changes.
  await Promise.resolve();
  // Naming the current scope again changes nothing, so the running task stays valid.
  flight.setScope("mei");
  const other = flight.run("kai", task("three"));
  // Back in "mei", but under a new generation: "four" runs and "one" stays stale.
  const again = flight.run("mei", task("four"));
  await Promise.resolve();
  // "two" is missing because its caller joined "one".
  expect(running.map(({ name }) => name)).toEqual(["one", "three", "four"]);

  for (const { name, answer, fail } of running) name === "three" ? fail() : answer();
  await expect(first).rejects.toThrow(StaleAsyncOperationError);
  await expect(second).rejects.toThrow(StaleAsyncOperationError);
  await expect(again).resolves.toBe("four");
  await expect(other).rejects.toThrow("three");
});

test("a result counts only while nothing newer has begun", async () => {
  const generation = new AsyncGeneration();
  const own = generation.capture();
  await expect(awaitCurrentGeneration(generation, own, Promise.resolve("now"))).resolves.toBe("now");
  const late = awaitCurrentGeneration(generation, own, Promise.resolve("late"));
  const failed = awaitCurrentGeneration(generation, own, Promise.reject(new Error("no network")));
  // Runs before either waiting promise has been handled, so both settle under a newer generation.
  generation.invalidate();
  await expect(late).rejects.toThrow(StaleAsyncOperationError);
  await expect(failed).rejects.toThrow("no network");
});
