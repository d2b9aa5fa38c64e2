import { keyValueStore } from "./keyValueStore";
import { startStore } from "./startStore";

/** Browsers have no secure store that outlives the page; the origin's own storage is the closest thing. */
export const secureStore = {
  getItem: keyValueStore.getItem,
  setItem: keyValueStore.setItem,
  removeItem: keyValueStore.removeItem,
  /** Another page of the browser has written it, or may have while this one was frozen. */
  onOutsideChange(key: string, listener: (text: string | null) => void): void {
    const tell = () => listener(startStore.getItem(key));
    window.addEventListener("storage", (event) => {
      // Without a key everything was removed.
      if (event.key === null || event.key === key) tell();
    });
    window.addEventListener("pageshow", ({ persisted }) => {
      if (persisted) tell();
    });
  },
};
