import { CompatApiError } from "./envelope";
import { createIdempotencyKey, isCancelled, isHttpClientFailure } from "./http";
import { onSignOutCleanUp } from "./signOut";

/** Whether the server has looked at the request and will not do it: sent again, it would be refused again. */
export function isRefusal(failure: unknown): boolean {
  const status =
    failure instanceof CompatApiError
      ? failure.code
      : isHttpClientFailure(failure)
        ? (failure.response?.status ?? 0)
        : 0;
  // It was too slow or too busy, it failed, or the session has ended.
  const isOpen =
    [0, 401, 408, 429].includes(status) || (status >= 500 && status < 600) || isCancelled(failure);
  return !isOpen;
}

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
