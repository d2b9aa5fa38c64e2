/*
 * Passes small texts by key to AsyncStorage, which works asynchronously; a failure there reaches
 * the caller as a rejected promise.
 */
import AsyncStorage from "@react-native-async-storage/async-storage";
import type { KeyValueStore } from "@/platform/types";

export type { KeyValueStore };

export const keyValueStore: KeyValueStore = {
  getItem: (key) => AsyncStorage.getItem(key),
  setItem: (key, text) => AsyncStorage.setItem(key, text),
  removeItem: (key) => AsyncStorage.removeItem(key),
};

export const storedKeys = async (): Promise<readonly string[]> => AsyncStorage.getAllKeys();
