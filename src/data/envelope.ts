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

  constructor(message: string, code: number, errorCode?: string) {
    super(message);
    this.name = "CompatApiError";
    this.code = code;
    this.errorCode = errorCode;
  }
}

/** The failure that a refused envelope becomes: the server's own words, else the fallback. */
export const compatEnvelopeError = (envelope: CompatEnvelope, fallback: string): CompatApiError =>
  new CompatApiError(envelope.message || fallback, envelope.code, envelope.errorCode);

type CompatAnswer<T> = { data: CompatEnvelope<T | null | undefined> };

/** What the server answered. A refusal, or an answer that lacks its data, fails. */
export function answeredData<T>({ data: envelope }: CompatAnswer<T>, fallback: string): T {
  if (envelope.code !== 0 || !envelope.data) throw compatEnvelopeError(envelope, fallback);
  return envelope.data;
}

/** For an answer that may lack data, or never has any. */
export function acceptedData<T>({ data: envelope }: CompatAnswer<T>, fallback: string): T | undefined {
  if (envelope.code !== 0) throw compatEnvelopeError(envelope, fallback);
  return envelope.data ?? undefined;
}
