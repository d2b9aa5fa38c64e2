/*
 * Wraps the synchronous `startStore` in promises, so that an error such as full storage rejects
 * instead of being thrown at once.
 */
import type { KeyValueStore } from "@/platform/types";
import { startStore } from "./startStore";

export type { KeyValueStore };

export const keyValueStore: KeyValueStore = {
  getItem: async (key) => startStore.getItem(key),
  setItem: async (key, text) => startStore.setItem(key, text),
  removeItem: async (key) => startStore.removeItem(key),
};

export const storedKeys = async (): Promise<readonly string[]> => Object.keys(localStorage);
