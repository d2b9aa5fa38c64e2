import { QueryClient, QueryClientProvider } from "@tanstack/react-query";
import { type PropsWithChildren, useState } from "react";

/** For tests of what asks the server: a cache of its own, in which a failure shows at once. */
export function CacheForTests({ children }: PropsWithChildren) {
  const [client] = useState(
    () =>
      new QueryClient({
        defaultOptions: { queries: { retry: false }, mutations: { gcTime: Number.POSITIVE_INFINITY } },
      }),
  );
  return <QueryClientProvider client={client}>{children}</QueryClientProvider>;
}
