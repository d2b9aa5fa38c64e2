/**
 * Holds one record in memory for readers that cannot wait for the device store every time. Concurrent reads share
 * one load, and a load that was overtaken by `set` is ignored.
 */
export function createRequestSettingsCache<T>(load: () => Promise<T | null>) {
  let value: T | null = null;
  let loaded = false;
  let generation = 0;
  let loading: Promise<T | null> | null = null;

  return {
    snapshot: (): T | null => value,
    set(next: T | null): void {
      generation += 1;
      value = next;
      loaded = next !== null;
      loading = null;
    },
    async read(): Promise<T | null> {
      if (loaded) return value;
      if (loading) return loading;
      const startedAt = generation;
      const mine = load()
        .then((result) => {
          if (generation === startedAt) {
            value = result;
            loaded = true;
          }
          return value;
        })
        .finally(() => {
          if (loading === mine) loading = null;
        });
      loading = mine;
      return mine;
    },
  };
}
