import { isRefusal } from "./failureMessage";
import { createIdempotencyKey } from "./http";
import { onSignOutCleanUp } from "./signOut";

/** The keys of what may have arrived although no answer came. */
const openKeys = new Map<string, string>();
onSignOutCleanUp(() => openKeys.clear());

/**
 * Sends something that the learner made and waits for; what nobody waits for goes through `createOutbox`. While nobody
 * knows what became of it, each further attempt has the key of the first one, so that the server makes one thing of
 * them all.
 */
export async function sendOnce<T>(
  thing: unknown,
  send: (headers: { "Idempotency-Key": string }) => Promise<T>,
  firstKey: string = createIdempotencyKey(),
): Promise<T> {
  const name = JSON.stringify(thing);
  const key = openKeys.get(name) ?? firstKey;
  openKeys.set(name, key);
  try {
    const answer = await send({ "Idempotency-Key": key });
    openKeys.delete(name);
    return answer;
  } catch (failure) {
    if (isRefusal(failure)) openKeys.delete(name);
    throw failure;
  }
}
