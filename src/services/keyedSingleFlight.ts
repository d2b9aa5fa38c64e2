/** One task at a time: who asks for the same thing shares its result, who asks for another waits. */
export class KeyedSingleFlight<T> {
  private current: { key: unknown; promise: Promise<T> } | undefined;

  run(key: unknown, task: () => T | Promise<T>): Promise<T> {
    const { current } = this;
    if (current) {
      if (Object.is(current.key, key)) return current.promise;
      const next = () => this.run(key, task);
      return current.promise.then(next, next);
    }
    const promise = Promise.resolve().then(task);
    const land = () => {
      if (this.current?.promise === promise) this.current = undefined;
    };
    this.current = { key, promise };
    promise.then(land, land);
    return promise;
  }
}
