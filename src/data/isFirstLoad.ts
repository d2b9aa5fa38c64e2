import type { UseQueryResult } from "@tanstack/react-query";

/**
 * Whether nothing can be said yet. After a failure something was: what a screen shows then stays while it is asked again.
 * A screen that opens later waits for its own answer.
 */
export const isFirstLoad = ({
  isLoading,
  isFetchedAfterMount,
}: Pick<UseQueryResult, "isLoading" | "isFetchedAfterMount">) => isLoading && !isFetchedAfterMount;
