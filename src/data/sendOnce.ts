import { CompatApiError } from "./envelope";
import { createIdempotencyKey, isHttpClientFailure } from "./http";
import { onSignOutCleanUp } from "./signOut";

/** Whether the server has looked at the request and will not do it: sent again, it would be refused again. */
export function isRefusal(failure: unknown): boolean {
  const status =
    failure instanceof CompatApiError
      ? failure.code
      : isHttpClientFailure(failure)
        ? (failure.response?.status ?? 0)
        : 0;
  // It was too slow or too busy, or it failed.
  return status !== 0 && status !== 408 && status !== 429 && !(status >= 500 && status < 600);
}

/** The keys of what may have arrived although no answer came. */
const openKeys = new Map<string, string>();
onSignOutCleanUp(() => openKeys.clear());

/**
 * Sends something that the learner made. While nobody knows what became of it, each further attempt has the key of the
 * first one, so that the server makes one thing of them all.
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
