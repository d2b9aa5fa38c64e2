/** What a table has under a key from outside, which may be any word, also "constructor". */
export const entryOf = <T>(table: Partial<Record<string, T>>, key: string): T | undefined =>
  Object.hasOwn(table, key) ? table[key] : undefined;
