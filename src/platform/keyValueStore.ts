import AsyncStorage from "@react-native-async-storage/async-storage";

/** Small texts and JSON documents that may be read by anyone with the device in hand. */
export const keyValueStore = {
  getItem: (key: string): Promise<string | null> => AsyncStorage.getItem(key),
  setItem: (key: string, value: string): Promise<void> => AsyncStorage.setItem(key, value),
  removeItem: (key: string): Promise<void> => AsyncStorage.removeItem(key),
  getAllKeys: async (): Promise<string[]> => [...(await AsyncStorage.getAllKeys())],
};

export type KeyValueStore = Pick<typeof keyValueStore, "getItem" | "setItem" | "removeItem">;
