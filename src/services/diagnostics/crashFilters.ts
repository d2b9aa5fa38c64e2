/*
 * Decides whether a client failure deserves a report and rewrites the ones that do so that their
 * own message is left out. shouldReportClientFailure walks the error and its causes, looking for
 * signs of the server or of normal use. prepareClientFailure then builds a new error, tags and a
 * context from listed keys, and clientFailureDedupKey turns that result into a string. Preparing
 * does not filter by itself, so a caller has to ask shouldReportClientFailure first. Nothing here
 * keeps state between calls.
 */
import type { AutomaticErrorReport } from "./errorReporter";
import { errorField, scrubText, withoutQuery } from "./scrub";

/**
 * Counts causes beyond the error itself, so a chain holds at most three items.
 */
const MAX_CAUSES = 2;
const MAX_FRAMES = 80;
export const MAX_CORRELATION_TEXT = 256;

/** What categories, codes and names look like, as opposed to anything a person wrote. */
export const IDENTIFIER = /^[A-Za-z0-9_.:-]{1,100}$/;
/**
 * Covers 400 to 599 only: HTTP_404 matches and HTTP_302 does not.
 */
const HTTP_FAILURE_CODE = /^HTTP_[45]\d{2}$/;
/**
 * The ending must be a whole word of the code, so MIC_PERMISSION_DENIED matches and UNCANCELLED
 * does not.
 */
const ENDED_BY_USER = /(?:^|_)(?:CANCELLED|CANCELED|PERMISSION_DENIED)$/;
/**
 * Engines write frames either as "at save (...)" or as "run@...". In the second form no blank may
 * stand before the @, which keeps out sentences that merely contain one.
 */
const STACK_FRAME = /^\s*at\s|^[^@\s]*@/;
/**
 * Anchored at both ends, so a longer message that quotes one of these phrases is still reported.
 */
const BENIGN_MESSAGE =
  /^(?:extension context invalidated\.?|the message port closed before a response was received\.?|could not establish connection\. receiving end does not exist\.?|microphone permission denied|microphone access denied)$/i;

/**
 * Used twice: on an error these codes mark it as remote, and as the report's own code they make it
 * benign.
 */
const SERVER_CODES = new Set([
  "INTERNAL",
  "SERVICE_UNAVAILABLE",
  "STT_UNAVAILABLE",
  "TTS_UNAVAILABLE",
  "TTS_ERROR",
  "AT_CAPACITY",
]);

/** Failures that belong to normal use: nobody has to look into them. */
const EXPECTED_CODES = new Set([
  "ABORT_ERR",
  "ABORTED",
  "ERR_CANCELED",
  "CANCELLED",
  "CANCELED",
  "USER_CANCELLED",
  "USER_CANCELED",
  "PERMISSION_DENIED",
  "PERMISSION_NOT_GRANTED",
  "AUTH_DENIED",
  "ACCESS_DENIED",
  "UNAUTHORIZED",
  "FORBIDDEN",
  "BAD_REQUEST",
  "VALIDATION_FAILED",
  "NOT_FOUND",
  "CONFLICT",
  "RATE_LIMITED",
  "INVALID_PASSWORD",
  "INVALID_CREDENTIALS",
  "INVALID_VERIFICATION_CODE",
  "SESSION_REPLACED",
  "PERSONA_DELETED",
]);

const BENIGN_NAMES = new Set([
  "AbortError",
  "CanceledError",
  "CancelledError",
  "NotAllowedError",
  "StaleAsyncOperationError",
]);

/**
 * The context is built from this list alone, so a field that is not named here never gets into it.
 */
const CORRELATION_KEYS = [
  "requestId",
  "traceId",
  "sessionId",
  "voiceSessionId",
  "turnId",
  "streamId",
  "diagnosticId",
  "httpStatus",
  "method",
  "route",
  "component",
  "state",
  "reason",
  "phase",
  "attempt",
  "online",
] as const;

type ClientFailureContext = Partial<Record<(typeof CORRELATION_KEYS)[number], string | number | boolean>>;

/** What a failure needs to be told apart by; the rest of a report belongs to its sender. */
export type ClientFailure = Pick<
  AutomaticErrorReport,
  "category" | "errorCode" | "operation" | "error" | "finalFailure" | "expected" | "origin" | "context"
>;

export type PreparedClientFailure = {
  error: Error;
  tags: { category: string; errorCode: string; operation: string; error_origin: "client" };
  context: ClientFailureContext;
  fingerprint: string[];
};

const isFailureStatus = (value: unknown) => typeof value === "number" && value >= 400 && value < 600;

const isMissing = (value: unknown): value is null | undefined => value === null || value === undefined;

/** The error and what caused it, as far as we look. */
function errorChain(error: unknown): unknown[] {
  const chain: unknown[] = [];
  // The limit also ends the walk when an error is its own cause.
  for (let current = error; !isMissing(current) && chain.length <= MAX_CAUSES; ) {
    chain.push(current);
    current = errorField(current, "cause");
  }
  return chain;
}

/** Whether the failure comes from the server, which keeps its own records. */
export const isRemoteFailure = (error: unknown): boolean =>
  errorChain(error).some((current) => {
    // The first status that is not null decides: with a response status of 302 and an httpStatus
    // of 500, the failure does not count as remote by status.
    const status =
      errorField(errorField(current, "response"), "status") ??
      errorField(current, "status") ??
      errorField(current, "httpStatus");
    const code = errorField(current, "code") ?? errorField(current, "errorCode");
    // One sign is enough. A numeric code such as 503 is judged like a status, a string code by its
    // pattern or the list.
    return (
      errorField(current, "origin") === "server" ||
      isFailureStatus(status) ||
      isFailureStatus(code) ||
      (typeof code === "string" && (HTTP_FAILURE_CODE.test(code) || SERVER_CODES.has(code)))
    );
  });

const isBenignCode = (code: unknown): boolean =>
  typeof code === "string" &&
  (EXPECTED_CODES.has(code) ||
    SERVER_CODES.has(code) ||
    HTTP_FAILURE_CODE.test(code) ||
    ENDED_BY_USER.test(code));

function isBenign(error: unknown): boolean {
  const name = errorField(error, "name");
  const message = typeof error === "string" ? error : errorField(error, "message");
  if (typeof name === "string" && BENIGN_NAMES.has(name)) return true;
  // A cause with a benign code makes the whole failure benign, because the caller asks about each
  // item of the chain.
  if (isBenignCode(errorField(error, "code") ?? errorField(error, "errorCode"))) return true;
  if (typeof message !== "string") return false;
  // Only a message of capitals and underscores is looked up as a code; other text must equal one
  // of the fixed phrases, apart from case and outer blanks.
  return (/^[A-Z_]+$/.test(message) && isBenignCode(message)) || BENIGN_MESSAGE.test(message.trim());
}

/** Whether a failure is one that somebody should look into. */
export function shouldReportClientFailure(report: ClientFailure): boolean {
  const { category, errorCode, operation, error } = report;
  // finalFailure must be exactly true, so a report that leaves it out is dropped.
  if (report.finalFailure !== true || report.expected === true || report.origin === "server") return false;
  // Checks the type at run time as well, since these three values later go into tags and the
  // fingerprint unchanged.
  if (![category, errorCode, operation].every((name) => typeof name === "string" && IDENTIFIER.test(name))) {
    return false;
  }
  // The status can also sit in the report's context, where the walk along the error would not see
  // it.
  if (isRemoteFailure(error) || isFailureStatus(errorField(report.context, "httpStatus"))) return false;
  if (!error) return true;
  return !isBenignCode(errorCode) && !errorChain(error).some(isBenign);
}

export function clientFailureContext(report: ClientFailure): ClientFailureContext {
  const context: ClientFailureContext = {};
  for (const key of CORRELATION_KEYS) {
    // A null or missing value falls back to the error, while false and 0 of the report stand.
    const value = errorField(report.context, key) ?? errorField(report.error, key);
    if (typeof value === "boolean" || (typeof value === "number" && Number.isFinite(value))) {
      context[key] = value;
    } else if (typeof value === "string" && value.length <= MAX_CORRELATION_TEXT) {
      // A text over the limit is left out whole, not cut, and the length is measured before
      // scrubbing.
      context[key] = scrubText(key === "route" ? withoutQuery(value) : value);
    }
  }
  return context;
}

/** Says where something failed, never what the failure itself said. */
export function fixedError(
  cause: unknown,
  {
    name,
    errorCode,
    frame,
    maxFrames,
  }: { name: string; errorCode: string; frame: RegExp; maxFrames: number },
): Error {
  const error = new Error(errorCode);
  error.name = name;
  const stack = errorField(cause, "stack");
  // Without a stack to copy, the new error keeps the one from its own construction. The same
  // happens below when no line passes as a frame.
  if (typeof stack !== "string") return error;
  // The first line holds the name and message, so it goes. Further message lines fall to the frame
  // pattern, and the limit is applied after that, so they use up none of it.
  const frames = stack
    .split("\n")
    .slice(1)
    .filter((line) => frame.test(line))
    .slice(0, maxFrames);
  if (frames.length > 0) error.stack = [`${name}: ${errorCode}`, ...frames.map(scrubText)].join("\n");
  return error;
}

/** The failure in fixed words: its code, where it happened and what it belongs to, never its own message. */
export function prepareClientFailure(report: ClientFailure): PreparedClientFailure {
  const { category, errorCode, operation } = report;
  const givenName = errorField(report.error, "name");
  // The name is set by whoever threw the error, so it is kept only if it looks like an identifier.
  const name = typeof givenName === "string" && IDENTIFIER.test(givenName) ? givenName : "ClientError";
  return {
    error: fixedError(report.error, { name, errorCode, frame: STACK_FRAME, maxFrames: MAX_FRAMES }),
    tags: { category, errorCode, operation, error_origin: "client" },
    context: clientFailureContext(report),
    fingerprint: ["{{ default }}", category, errorCode, operation],
  };
}

/** Stored between runs, so its form must stay. */
export function clientFailureDedupKey({ error, context, fingerprint }: PreparedClientFailure): string {
  const frames = error.stack?.split("\n").slice(1, 4) ?? null;
  // Missing values become null to keep the four positions fixed.
  return JSON.stringify([fingerprint, frames, context.component ?? null, context.route ?? null]);
}
