import { isRecord } from "@/services/isRecord";
import { number, type Read, text, UnreadableAnswerError } from "./answer";

/** The body of every answer of a compat endpoint. */
export interface CompatEnvelope<T = unknown> {
  /** 0 on success, anything else is a refusal */
  code: number;
  message: string;
  data: T;
  errorCode?: string;
}

export class CompatApiError extends Error {
  readonly code: number;
  readonly errorCode?: string;
  /** What the server says to people; may be empty, while the message always tells the log something. */
  readonly serverMessage: string;

  constructor(envelope: Partial<CompatEnvelope>, fallback: string, cause?: unknown) {
    const code = number(envelope.code);
    // Beside a success stands no more than "ok".
    const serverMessage = code === 0 ? "" : text(envelope.message).trim();
    super(serverMessage || fallback, { cause });
    this.name = "CompatApiError";
    this.code = code;
    this.errorCode = text(envelope.errorCode) || undefined;
    this.serverMessage = serverMessage;
  }
}

/** The failure that a refused envelope becomes. */
export const compatEnvelopeError = (envelope: CompatEnvelope, fallback: string): CompatApiError =>
  new CompatApiError(envelope, fallback);

interface Answer {
  data: unknown;
}

/** What the server answered. A refusal, an answer that lacks its data and one that cannot be read fail. */
export function answeredData<T>(answer: Answer, fallback: string, read: Read<T> = asSent): T {
  const data = acceptedData(answer, fallback, read);
  if (data === undefined) throw new CompatApiError({}, fallback);
  return data;
}

/** For an answer that may lack data, or never has any. */
export function acceptedData<T>(
  { data: body }: Answer,
  fallback: string,
  read: Read<T> = asSent,
): T | undefined {
  try {
    const { code, data } = readEnvelope(body);
    if (code === 0) return data ? read(data) : undefined;
  } catch (cause) {
    throw new CompatApiError({}, fallback, cause);
  }
  throw compatEnvelopeError(body as CompatEnvelope, fallback);
}

const asSent = <T>(data: unknown) => data as T;

function readEnvelope(body: unknown): Pick<CompatEnvelope, "code" | "data"> {
  if (!isRecord(body) || !("code" in body)) throw new UnreadableAnswerError("an envelope", body);
  return { code: number(body.code), data: body.data };
}
