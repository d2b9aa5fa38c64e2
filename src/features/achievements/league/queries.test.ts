import { act, renderHook } from "@testing-library/react-native";
import { CacheForTests } from "@/data/cacheForTests";
import { queryClient } from "@/data/queryClient";
import { queryKeys } from "@/data/queryKeys";
import { scriptServer } from "@/data/scriptedServer";
import { useAckReceipt } from "./queries";

test("whoever comes back at once is not told again how the week ended", async () => {
  jest.spyOn(console, "log").mockImplementation(() => {});
  scriptServer(() => new Promise(() => {}));
  const season = { seasonId: "S0" };
  queryClient.setQueryData(queryKeys.league.overview, {
    lastSettlement: { weekKey: "2027-03-01" },
    lastSeasonResult: season,
  });
  const { result } = renderHook(useAckReceipt, { wrapper: CacheForTests });
  await act(async () => result.current.mutate({ weekKey: "2027-03-01" }));
  expect(queryClient.getQueryData(queryKeys.league.overview)).toEqual({ lastSeasonResult: season });
  queryClient.clear();
});
