import type { UseQueryResult } from "@tanstack/react-query";

/** Whether nothing can be said yet. After a failure something was: what shows then stays while it is asked again. */
export const isFirstLoad = ({ isLoading, isFetched }: Pick<UseQueryResult, "isLoading" | "isFetched">) =>
  isLoading && !isFetched;
