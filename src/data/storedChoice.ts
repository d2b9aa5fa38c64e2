import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import type { Read } from "./answer";

type StoredChoice<Value> = ReturnType<typeof storedChoice<Value>>;

/**
 * A choice that the device remembers. It counts at once and everywhere, also when it cannot be kept. It is read when
 * the code of its screen arrives: known before the screen is drawn, it moves nothing there. What cannot be read leaves
 * the first value; where nothing was kept, the reader gets null.
 */
export function storedChoice<Value>(
  key: string,
  first: Value,
  read: Read<Value>,
  write: (value: Value) => string = String,
) {
  const store = createStore(() => ({ value: first, isRead: false }));
  let isChosen = false;
  keyValueStore
    .getItem(key)
    .then(read)
    .then(
      (value) => store.setState({ ...(!isChosen && { value }), isRead: true }),
      () => store.setState({ isRead: true }),
    );

  /** Counts, and is not kept yet. */
  function show(value: Value) {
    isChosen = true;
    store.setState({ value });
  }

  return {
    store,
    get: () => store.getState().value,
    show,
    choose(value: Value) {
      show(value);
      keyValueStore.setItem(key, write(value)).catch(() => {});
    },
  };
}

/** A yes or no; undefined until it has been read. */
export const storedFlag = (key: string) =>
  storedChoice<boolean | undefined>(
    key,
    undefined,
    (kept) => kept === "1",
    (value) => (value ? "1" : "0"),
  );

export function useStoredChoice<Value>({ store, choose }: StoredChoice<Value>) {
  const { value, isRead } = useStore(store);
  return [value, choose, isRead] as const;
}
