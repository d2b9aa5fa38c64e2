import { CompatApiError } from "./envelope";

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

/** The name under which the server refused, such as "QUOTA_EXCEEDED"; empty for all other failures. */
export function refusalCode(failure: unknown): string {
  const { response } = (failure ?? {}) as { response?: { data?: { code?: unknown; errorCode?: unknown } } };
  const codes = [response?.data?.code, response?.data?.errorCode].map((one) =>
    typeof one === "string" ? one.trim() : "",
  );
  // The HTTP library names its own failures like this.
  return codes.find((code) => code && !/^(ERR_|E[A-Z]{2})/.test(code)) ?? "";
}
