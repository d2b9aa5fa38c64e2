import { CompatApiError } from "./envelope";
import { isCancelled, isHttpClientFailure } from "./http";

/**
 * What a failure tells a person: the server's own message where it sent one, else the friendly text given here.
 * The technical messages of the HTTP library never reach a screen.
 */
export function failureMessage(failure: unknown, fallback: string): string {
  if (failure instanceof CompatApiError) return failure.serverMessage || fallback;
  const body = (failure as { response?: { data?: { message?: unknown } } } | null)?.response?.data;
  const message = typeof body?.message === "string" ? body.message.trim() : "";
  return message || fallback;
}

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

/** The name under which the server refused, such as "QUOTA_EXCEEDED"; empty for all other failures. */
export function refusalCode(failure: unknown): string {
  const { response } = (failure ?? {}) as { response?: { data?: { code?: unknown; errorCode?: unknown } } };
  const codes = [response?.data?.code, response?.data?.errorCode].map((one) =>
    typeof one === "string" ? one.trim() : "",
  );
  // The HTTP library names its own failures like this.
  return codes.find((code) => code && !/^(ERR_|E[A-Z]{2})/.test(code)) ?? "";
}
