import { keyValueStore } from "@/platform/storage/keyValueStore";

const keyOf = (accountId: string, personaKey: string) =>
  `selvano_greeting_seen:${accountId || "guest"}:${personaKey}`;

/** Whether the learner has watched this tutor's first words appear. What cannot be read counts as not seen. */
export async function hasSeenGreeting(accountId: string, personaKey: string): Promise<boolean> {
  if (!personaKey) return false;
  return (await keyValueStore.getItem(keyOf(accountId, personaKey)).catch(() => null)) === "1";
}

export async function markGreetingSeen(accountId: string, personaKey: string): Promise<void> {
  if (personaKey) await keyValueStore.setItem(keyOf(accountId, personaKey), "1").catch(() => {});
}
