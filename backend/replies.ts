import { isIP } from "node:net";
import type { FastifyInstance, FastifyRequest } from "fastify";

export const isApiCall = (url = "") => /^\/(compat\/)?api\//.test(url);

/**
 * A page from elsewhere can have its own name lead to this machine, and would then read all that the learner has. It
 * cannot do so with an address.
 */
export function isOwnName(host = ""): boolean {
  const name = host.replace(/:\d+$/, "").replace(/^\[(.*)\]$/, "$1");
  return name === "localhost" || isIP(name) !== 0;
}

/** The envelope that every answer under /compat/api comes in; answers under /api are plain. */
export function ok(data: unknown = null) {
  return { code: 0, message: "", data };
}

/**
 * What the backend will not do, with a message for people in English and Chinese; for all others the app has words of
 * its own, and gets no more than the `fact` that it puts into them. Under /api it is answered by its status; under
 * /compat/api it is an envelope with a code, and only a lost session shows in the status.
 */
export class Refusal extends Error {
  readonly status: number;
  readonly errorCode?: string;
  readonly fact: string;

  constructor(
    readonly english: string,
    readonly chinese: string,
    { status = 400, errorCode, fact = "" }: { status?: number; errorCode?: string; fact?: string } = {},
  ) {
    super(english);
    this.status = status;
    this.errorCode = errorCode;
    this.fact = fact;
  }
}

export function answerFailures(app: FastifyInstance) {
  app.setErrorHandler((error, request, reply) => {
    const { status, message, errorCode } = describe(error, request);
    const inEnvelope = request.url.startsWith("/compat/api");
    reply.status(inEnvelope && error instanceof Refusal && status !== 401 ? 200 : status);
    return inEnvelope ? { code: status, message, data: null, errorCode } : { message, errorCode };
  });
}

function describe(error: unknown, request: FastifyRequest) {
  if (error instanceof Refusal) {
    const messages: Record<string, string> = { zh: error.chinese, en: error.english };
    return { ...error, message: messages[interfaceLanguage(request)] ?? error.fact };
  }
  const { statusCode: status = 500, message } = error as Error & { statusCode?: number };
  const isFault = status >= 500;
  if (isFault) console.error(`${request.method} ${request.url} failed.`, error);
  return { status, message: isFault ? "" : message, errorCode: undefined };
}

/** "de"; English for those who do not say. */
export const interfaceLanguage = ({ headers }: FastifyRequest) =>
  String(headers["x-corvane-ui-locale"] ?? "en").slice(0, 2);

/** The interface of the app is in Chinese. */
export const readsChinese = (request: FastifyRequest) => interfaceLanguage(request) === "zh";

/** The fields of a JSON body, each still to be read as what it should be. */
export function fields(request: FastifyRequest): Record<string, unknown> {
  return record(request.body);
}

/** An object; anything else counts as empty. */
export const record = (value: unknown): Record<string, unknown> =>
  value && typeof value === "object" && !Array.isArray(value) ? (value as Record<string, unknown>) : {};

/** A text field, trimmed; anything else counts as empty. */
export function text(value: unknown): string {
  return typeof value === "string" ? value.trim() : "";
}

/** The address under which the browser or phone reached the backend. */
export function origin({ protocol, host }: FastifyRequest) {
  return `${protocol}://${host}`;
}
