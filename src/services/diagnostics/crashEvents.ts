/*
 * Decides which events and steps may leave and strips them of private content. `beforeSendMobile`
 * first drops cancellations and remote failures, then lets `scrubClientEvent` change the event in
 * place, sanitizes its texts once more and cuts down user and request. `beforeBreadcrumbMobile`
 * treats a single step and returns a copy.
 */
import type { Breadcrumb, ErrorEvent } from "@sentry/react-native";
import { isRemoteFailure } from "./crashFilters";
import { sanitizeDiagnosticValue } from "./sanitize";
import { errorField, scrubText, scrubValue, withoutQuery } from "./scrub";

type EventHint = { originalException?: unknown };

/**
 * A list of what may stay: a key of a breadcrumb's data that is missing here is dropped.
 */
const BREADCRUMB_DATA = [
  "url",
  "from",
  "to",
  "method",
  "status_code",
  "requestId",
  "errorCode",
  "operation",
] as const;

/**
 * Written in lower case, since names are lowered before the lookup.
 */
const FILTERED_HEADERS = new Set(["authorization", "cookie", "set-cookie", "x-api-key", "x-auth-token"]);
const CANCELLATION_NAMES = new Set<unknown>(["AbortError", "CanceledError", "CancelledError"]);
/**
 * Anchored, so that a longer message which merely mentions an aborted operation is still sent.
 * "AbortError: x" matches, "AbortErrors are fine" does not.
 */
const CANCELLATION_TEXT =
  /^(?:(?:aborterror|cancell?ederror)(?::|$)|(?:the user |the |this )?operation was aborted\.?$|the user aborted a request\.?$)/i;

/** Credentials under a longer or a quoted name, as in `access_token=…` and `{"token":"…"}`. */
const NAMED_CREDENTIALS =
  /(?:token|password|secret|authorization|cookie|api[_-]?key)["']?\s*[:=]\s*["']?[^\s,;"'}]+/gi;

/**
 * Changes the breadcrumb it is given and returns the same object; null means that it is to be
 * dropped.
 */
export function scrubClientBreadcrumb(breadcrumb: Breadcrumb | null | undefined): Breadcrumb | null {
  if (!breadcrumb || breadcrumb.category === "console") return null;
  const data: Record<string, unknown> = {};
  for (const key of BREADCRUMB_DATA) {
    const value = breadcrumb.data?.[key];
    if (value === undefined) continue;
    // Strings lose their query first: "/a?b=1" becomes "/a".
    data[key] = scrubValue(typeof value === "string" ? withoutQuery(value) : value, key);
  }
  const { category, message } = breadcrumb;
  // The message of a UI step can quote what stood on the screen, so the category takes its place.
  breadcrumb.message = category?.startsWith("ui.")
    ? category
    : typeof message === "string"
      ? scrubText(message)
      : undefined;
  breadcrumb.data = data;
  return breadcrumb;
}

export function scrubClientEvent(event: Partial<ErrorEvent>): void {
  // Guards against values that the type rules out; they are left as they are.
  if (typeof event !== "object" || event === null) return;
  if (typeof event.message === "string") event.message = scrubText(event.message);
  if (event.extra) event.extra = scrubValue(event.extra) as ErrorEvent["extra"];
  if (event.contexts) event.contexts = scrubValue(event.contexts) as ErrorEvent["contexts"];
  if (Array.isArray(event.breadcrumbs)) {
    // The filter does two jobs: it removes what gives null and scrubs the others in place.
    event.breadcrumbs = event.breadcrumbs.filter((breadcrumb) => scrubClientBreadcrumb(breadcrumb) !== null);
  }
  for (const exception of event.exception?.values ?? []) {
    if (typeof exception.value === "string") exception.value = scrubText(exception.value);
    for (const frame of exception.stacktrace?.frames ?? []) {
      if (typeof frame.filename === "string") frame.filename = scrubText(frame.filename);
      if (typeof frame.abs_path === "string") frame.abs_path = scrubText(frame.abs_path);
      // Holds the values of local variables, which are removed whole and not scrubbed.
      delete frame.vars;
    }
  }
}

/**
 * Takes the exception's type as well as its value, so a bare type of "AbortError" is enough to
 * match.
 */
const eventTexts = ({ message, exception }: ErrorEvent): string[] =>
  [message, ...(exception?.values ?? []).flatMap(({ type, value }) => [type, value])].filter(
    (text) => typeof text === "string",
  );

/** Somebody stopped waiting: that is no failure. */
export function shouldDropMobileEvent(event: ErrorEvent, hint?: EventHint): boolean {
  const error = hint?.originalException;
  if (CANCELLATION_NAMES.has(errorField(error, "name")) || errorField(error, "code") === "ERR_CANCELED") {
    return true;
  }
  return eventTexts(event).some((text) => CANCELLATION_TEXT.test(text.trim()));
}

/**
 * Named credentials go first, together with the end of their name: "access_token=abc" becomes
 * "access_[Filtered credential]".
 */
const sanitizeText = (text: string) =>
  String(sanitizeDiagnosticValue(text.replace(NAMED_CREDENTIALS, "[Filtered credential]")));

/** The last door before an event leaves: cancellations and the server's failures stay, and so does what is private. */
export function beforeSendMobile(event: ErrorEvent, hint?: EventHint): ErrorEvent | null {
  // Judged before any scrubbing, which could change the very text that the cancellation pattern
  // looks for.
  if (shouldDropMobileEvent(event, hint) || isRemoteFailure(hint?.originalException)) return null;

  scrubClientEvent(event);
  event.tags = { ...event.tags, runtime: "mobile" };
  // Only the id stays, as a string: 7 becomes "7". A user without one is removed.
  event.user = event.user?.id ? { id: String(event.user.id) } : undefined;
  if (event.extra) event.extra = sanitizeDiagnosticValue(event.extra) as ErrorEvent["extra"];
  if (event.message) event.message = sanitizeText(event.message);
  for (const exception of event.exception?.values ?? []) {
    if (exception.value) exception.value = sanitizeText(exception.value);
  }
  const { request } = event;
  if (request) {
    for (const name of Object.keys(request.headers ?? {})) {
      // Only the value is replaced, so the event still shows that the header was sent.
      if (request.headers && FILTERED_HEADERS.has(name.toLowerCase())) request.headers[name] = "[Filtered]";
    }
    if (request.url) request.url = withoutQuery(request.url);
    delete request.data;
    delete request.cookies;
    // The query is cut from the URL above as well; removing it in one place would leave it in the
    // other.
    delete request.query_string;
  }
  return event;
}

export function beforeBreadcrumbMobile(breadcrumb: Breadcrumb): Breadcrumb | null {
  if (breadcrumb.category === "console") return null;
  const { message, data } = breadcrumb;
  // A new object, so the caller's step stays unchanged, unlike in `scrubClientBreadcrumb`.
  return {
    ...breadcrumb,
    message: message ? String(sanitizeDiagnosticValue(message)) : undefined,
    data: data && (sanitizeDiagnosticValue(data) as Breadcrumb["data"]),
  };
}
