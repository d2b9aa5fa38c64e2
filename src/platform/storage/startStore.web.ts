/**
 * Reads and writes `localStorage` synchronously; a missing key gives null.
 */
export const startStore = {
  getItem: (key: string): string | null => localStorage.getItem(key),
  setItem: (key: string, text: string): void => localStorage.setItem(key, text),
  removeItem: (key: string): void => localStorage.removeItem(key),
};
