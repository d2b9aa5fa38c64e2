import { useQuery, useQueryClient } from "@tanstack/react-query";
import { directClient } from "@/data/http";

export interface DevAccess {
  enabled: boolean;
  role: string;
  gated: boolean;
}

const NO_ACCESS: DevAccess = { enabled: false, role: "", gated: true };
const QUERY_KEY = ["devAccess"];

type Answer = { data?: Partial<Record<keyof DevAccess, unknown>> | null };

const read = ({ data }: Answer): DevAccess => ({
  enabled: Boolean(data?.enabled),
  role: String(data?.role ?? ""),
  gated: Boolean(data?.gated),
});

/** Never fails: an account that cannot be asked about has no access. */
export const getDevAccess = (): Promise<DevAccess> =>
  directClient.get("/dev/access").then(read, () => NO_ACCESS);

/** Exchanges the code that the developers' command line shows for access. */
export const pairDev = async (code: string): Promise<DevAccess> =>
  read(await directClient.post("/dev/pair", { code: code.trim() }));

/** Whether the signed-in account is offered the developer tools; asked once a session. */
export function useDevAccess() {
  const queryClient = useQueryClient();
  const {
    data = NO_ACCESS,
    isFetching,
    refetch,
  } = useQuery({
    queryKey: QUERY_KEY,
    queryFn: getDevAccess,
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: Number.POSITIVE_INFINITY,
  });

  async function pair(code: string): Promise<DevAccess> {
    const access = await pairDev(code);
    queryClient.setQueryData(QUERY_KEY, access);
    return access;
  }

  return { ...data, loading: isFetching, refresh: refetch, pair };
}
