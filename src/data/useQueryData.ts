import type { QueryKey } from "@tanstack/react-query";
import { useCallback, useSyncExternalStore } from "react";
import { queryClient } from "./queryClient";

/** What the cache holds under a key, followed live and never asked for. */
export function useQueryData<T>(queryKey: QueryKey): T | undefined {
  const key = JSON.stringify(queryKey);
  const subscribe = useCallback(
    (onChange: () => void) =>
      queryClient.getQueryCache().subscribe(({ query }) => {
        if (query.queryHash === key || JSON.stringify(query.queryKey) === key) onChange();
      }),
    [key],
  );
  return useSyncExternalStore(subscribe, () => queryClient.getQueryData<T>(queryKey));
}
