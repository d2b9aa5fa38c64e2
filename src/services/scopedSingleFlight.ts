import { StaleAsyncOperationError } from "./asyncGeneration";
import { createSingleFlight } from "./singleFlight";

/** One task at a time for whoever asks within one scope. What comes for a scope that has been left is stale. */
export class ScopedSingleFlight<T> {
  private scope = "";
  private generation = 0;
  private flight = createSingleFlight<T>();

  setScope(scope: string): void {
    if (scope === this.scope) return;
    this.scope = scope;
    this.generation += 1;
    this.flight = createSingleFlight<T>();
  }

  isScopeCurrent(scope: string): boolean {
    return scope === this.scope;
  }

  assertScopeCurrent(scope: string): void {
    if (!this.isScopeCurrent(scope)) throw new StaleAsyncOperationError();
  }

  run(scope: string, task: () => Promise<T>): Promise<T> {
    this.setScope(scope);
    const own = this.generation;
    return this.flight.run(async () => {
      const result = await task();
      if (own !== this.generation) throw new StaleAsyncOperationError();
      return result;
    });
  }
}
