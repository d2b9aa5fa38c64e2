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
