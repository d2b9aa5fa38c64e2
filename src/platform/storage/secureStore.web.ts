import { keyValueStore } from "./keyValueStore";

/** Browsers have no secure store that outlives the page; the origin's own storage is the closest thing. */
export const secureStore = {
  getItem: keyValueStore.getItem,
  setItem: keyValueStore.setItem,
  removeItem: keyValueStore.removeItem,
};
