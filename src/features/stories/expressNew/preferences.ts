/*
 * Keeps an account's express choices in the key-value store as JSON and reads them back. Loading
 * turns absent or unreadable data into undefined; saving drops invalid preferences and does not
 * wait for the write.
 */
import { accountMark } from "@/data/signedInAccount";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { areValidPreferences, type ExpressPreferences, readPreferences } from "./generationOptions";

/**
 * Built anew at each call, because the signed-in account may change.
 */
const key = () => `selvano:express:preferences:${accountMark()}`;

/** What this account chose last time. Never fails. */
export async function loadPreferences(): Promise<ExpressPreferences | undefined> {
  try {
    const stored = await keyValueStore.getItem(key());
    return stored ? readPreferences(stored) : undefined;
  } catch {
    return undefined;
  }
}

/** Nobody waits for it. */
export function savePreferences({ cefrLevel, lengthKey, register, ownLevel }: ExpressPreferences): void {
  // Copies just these four, so a wider object's other fields, such as rewriteMode, are not stored.
  const preferences = { cefrLevel, lengthKey, register, ownLevel };
  if (!areValidPreferences(preferences)) return;
  keyValueStore.setItem(key(), JSON.stringify(preferences)).catch(() => {});
}
