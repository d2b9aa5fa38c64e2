/** Words compare without regard to case and to white space around them. */
export const normalizeWordKey = (word?: string): string => (word ?? "").trim().toLowerCase();

interface KnownWord {
  word?: string;
  status?: unknown;
}

/** The words that the wordbook holds, from the server's answer about some of them. */
export function buildWordbookKeySet(entries: readonly (KnownWord | null | undefined)[]): Set<string> {
  const held = entries.flatMap((entry) =>
    entry && entry.status !== "" ? [normalizeWordKey(entry.word)] : [],
  );
  return new Set(held.filter(Boolean));
}

export const isWordInWordbook = (keys: ReadonlySet<string>, word?: string): boolean =>
  keys.has(normalizeWordKey(word));
