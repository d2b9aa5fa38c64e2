import * as SecureStore from "expo-secure-store";

/** For the session token alone. */
export const secureStore = {
  getItem: (key: string): Promise<string | null> => SecureStore.getItemAsync(key),
  /** Also to be read while the phone is locked: the tutor may call then. */
  setItem: (key: string, value: string): Promise<void> =>
    SecureStore.setItemAsync(key, value, { keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK }),
  removeItem: (key: string): Promise<void> => SecureStore.deleteItemAsync(key),
  /** Nobody else has access. */
  onOutsideChange(_key: string, _listener: (text: string | null) => void): void {},
};
