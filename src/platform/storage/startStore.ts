import { File, Paths } from "expo-file-system";

const fileOf = (key: string) => new File(Paths.document, key);

/** For the few small texts that must be known before anything else happens: read and written in one step. */
export const startStore = {
  getItem(key: string): string | null {
    const file = fileOf(key);
    return file.exists ? file.textSync() : null;
  },
  setItem(key: string, text: string): void {
    const file = fileOf(key);
    if (!file.exists) file.create();
    file.write(text);
  },
  removeItem(key: string): void {
    const file = fileOf(key);
    if (file.exists) file.delete();
  },
};
