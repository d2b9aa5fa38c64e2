import type { KeyValueStore } from "@/platform/types";
import { createSerialQueue } from "@/services/serialQueue";

/**
 * A number that the learner has seen, kept on the device with the account it belongs to. What is known to be another
 * account's does not count; a number without an owner was kept before there were any.
 */
export function createSeenNumber(store: KeyValueStore, key: string, currentAccount: () => string) {
  const ownerKey = `${key}_account`;
  const inOrder = createSerialQueue();

  async function read(account: string): Promise<number | undefined> {
    const [stored, owner] = await Promise.all([store.getItem(key), store.getItem(ownerKey)]);
    const seen = Number.parseInt(stored ?? "", 10);
    return Number.isFinite(seen) && (owner === null || owner === account) ? seen : undefined;
  }

  async function write(account: string, seen: number): Promise<void> {
    // Between the two steps the number is at worst taken for somebody else's.
    await store.setItem(key, String(seen));
    await store.setItem(ownerKey, account);
  }

  return {
    /** Undefined when nothing was seen yet. */
    read: () => inOrder(() => read(currentAccount())),
    write: (seen: number) => inOrder(() => write(currentAccount(), seen)),
    /** Sees the next number, and tells the one before: however many come at once, each follows the last. */
    replace(seen: number, tellPrevious: (previous: number | undefined) => void): Promise<void> {
      const account = currentAccount();
      return inOrder(async () => {
        tellPrevious(await read(account));
        await write(account, seen);
      });
    },
  };
}
