import { keyValueStore } from "@/platform/storage/keyValueStore";
import { useAuthStore } from "./authStore";
import { accountMark, signedInAccount } from "./signedInAccount";
import { onSignOutCleanUp } from "./signOut";
import { createStoredRecord } from "./storedRecord";

/**
 * What a learner is in the middle of, on the device. It outlives a closed app and a session that the server ended, and
 * goes when they sign out by hand or somebody else signs in. Import it where the app starts, so that it always goes.
 */
export function createUnfinished<T>(key: string, isEntry: (value: unknown) => value is T) {
  const kept = createStoredRecord(keyValueStore, key, isEntry);
  void kept.load();
  // Two pages of a browser may have had two accounts, and one store.
  const owned = (name: string) => `${accountMark()} ${name}`;

  onSignOutCleanUp(async ({ isByHand }) => {
    if (!isByHand && !useAuthStore.getState().token) return;
    // A token that does not tell whose it is may be anybody's.
    if (isByHand || !signedInAccount()) return kept.clear();
    const own = owned("");
    await kept.load();
    for (const [name] of kept.all()) if (!name.startsWith(own)) kept.remove(name);
  });

  return {
    load: kept.load,
    get: (name: string): T | undefined => kept.get(owned(name)),
    /** Their names, the oldest first. */
    names: (): string[] =>
      kept
        .all()
        .map(([name]) => name)
        .filter((name) => name.startsWith(owned("")))
        .map((name) => name.slice(owned("").length)),
    set: (name: string, entry: T) => kept.set(owned(name), entry),
    remove: (name: string) => kept.remove(owned(name)),
  };
}
