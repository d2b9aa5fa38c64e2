/** Larger times are milliseconds, smaller ones seconds. */
const FIRST_MS = 10 ** 12;

/** When a voice token ends. The server may tell it in seconds or milliseconds, or not at all. */
export function tokenExpiryMs(expiresAt: number, now: number, untoldLifeMs: number): number {
  if (expiresAt <= 0) return now + untoldLifeMs;
  return expiresAt < FIRST_MS ? expiresAt * 1000 : expiresAt;
}
