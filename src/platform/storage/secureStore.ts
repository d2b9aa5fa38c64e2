import * as SecureStore from "expo-secure-store";

/** For the session token alone. */
export const secureStore = {
  getItem: (key: string): Promise<string | null> => SecureStore.getItemAsync(key),
  setItem: (key: string, value: string): Promise<void> => SecureStore.setItemAsync(key, value),
  removeItem: (key: string): Promise<void> => SecureStore.deleteItemAsync(key),
  /** Nobody else has access. */
  onOutsideChange(_key: string, _listener: (text: string | null) => void): void {},
};
