/** A result that comes after something newer has begun. Whoever gets it drops it without a word. */
export class StaleAsyncOperationError extends Error {
  override readonly name = "StaleAsyncOperationError";

  constructor() {
    super("async operation superseded");
  }
}

/** Numbers the attempts at one thing, so that a late answer can be told from a current one. */
export class AsyncGeneration {
  private value = 0;

  capture(): number {
    return this.value;
  }

  /** Makes everything captured before stale. */
  invalidate(): void {
    this.value += 1;
  }

  isCurrent(captured: number): boolean {
    return captured === this.value;
  }

  assertCurrent(captured: number): void {
    if (!this.isCurrent(captured)) throw new StaleAsyncOperationError();
  }
}

export const isStaleAsyncOperation = (error: unknown): boolean => error instanceof StaleAsyncOperationError;

/** What a promise brings, unless something newer has begun meanwhile. Its own failure counts first. */
export async function awaitCurrentGeneration<T>(
  generation: AsyncGeneration,
  captured: number,
  promise: Promise<T>,
): Promise<T> {
  const result = await promise;
  generation.assertCurrent(captured);
  return result;
}
