/** Whoever asks while a task runs shares its result; their own task is not run. */
export function createSingleFlight<T>() {
  let running: Promise<T> | undefined;
  return {
    run(task: () => T | Promise<T>): Promise<T> {
      if (running) return running;
      const flight = Promise.resolve()
        .then(task)
        .finally(() => {
          if (running === flight) running = undefined;
        });
      running = flight;
      return flight;
    },
    /** The next task starts at once; the running one goes on by itself. */
    reset() {
      running = undefined;
    },
  };
}
