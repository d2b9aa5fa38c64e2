interface ResumeSteps {
  refreshHeaders(): Promise<void>;
  connect(): void;
  ensureSession(): Promise<void>;
  /** Throws when something newer has begun. */
  assertCurrent?(): void;
}

/** Brings a conversation back, in the one order that works. */
export async function resumePracticeSession(steps: ResumeSteps): Promise<void> {
  await steps.refreshHeaders();
  steps.assertCurrent?.();
  steps.connect();
  steps.assertCurrent?.();
  await steps.ensureSession();
  steps.assertCurrent?.();
}
