/**
 * Options of a query that is asked anew at each visit, and not in between: what no screen shows any more is forgotten,
 * and an answer that comes late reaches nobody. Its failure is the screen's to tell.
 */
export const AT_EACH_VISIT = {
  staleTime: Number.POSITIVE_INFINITY,
  refetchOnMount: "always",
  gcTime: 0,
  meta: { automaticError: false },
} as const;
