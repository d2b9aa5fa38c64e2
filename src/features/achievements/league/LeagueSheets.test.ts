import { act, renderHook } from "@testing-library/react-native";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { useLeagueSheets } from "./LeagueSheets";

test("receipts wait until it is known whether the rules come first", async () => {
  const first = renderHook(useLeagueSheets);
  expect(first.result.current.isReading).toBe(true);
  await act(async () => {});
  expect(first.result.current).toMatchObject({ rules: "firstVisit", isReading: true });
  await act(async () => first.result.current.closeRules());
  expect(await keyValueStore.getItem("selvano_league_onboard_seen")).toBe("1");

  const second = renderHook(useLeagueSheets);
  expect(second.result.current.isReading).toBe(true);
  await act(async () => {});
  expect(second.result.current).toMatchObject({ rules: undefined, isReading: false });
});
