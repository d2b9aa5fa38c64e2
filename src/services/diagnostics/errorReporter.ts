/** Who and what reporting stood for when an operation began. */
export interface AutomaticErrorContext {
  userId?: string;
  accountSegmentId: string;
  reportingEpoch: string;
  capturedAt: number;
}

export interface AutomaticErrorReport extends Partial<AutomaticErrorContext> {
  category: string;
  errorCode: string;
  operation: string;
  screen: string;
  error?: unknown;
  /** True when no retry follows; nothing else is ever sent. */
  finalFailure: boolean;
  expected?: boolean;
  origin?: string;
  context?: Record<string, unknown>;
}
