/*
 * Tests how the region follows from the device's signals and how a developer's override changes
 * it, is stored and is loaded. The mocked device has the region code CN but a time zone in Berlin,
 * so "cn" can only come from the code.
 */
import { keyValueStore } from "@/platform/storage/keyValueStore";
import {
  getRegion,
  getRegionOverride,
  loadRegionOverride,
  resolveRegionFromSignals,
  setRegionOverride,
} from "./region";

jest.mock("@/platform/device", () => ({
  deviceLocales: () => [{ languageTag: "zh-Hans-CN", regionCode: "CN" }],
  deviceTimeZone: () => "Europe/Berlin",
}));

const KEY = "selvano_dev_region_override";

// Codes are trimmed and compared without case, and a blank one counts as absent. "HK" gives
// "global" although its zone is Shanghai, since a present code decides alone.
test.each([
  ["cn ", "Europe/Berlin", "cn"],
  ["HK", "Asia/Shanghai", "global"],
  [null, " Asia/Urumqi ", "cn"],
  ["  ", "Asia/Chongqing", "global"],
  [undefined, undefined, "global"],
])("region code %p and time zone %p give %p", (regionCode, timeZone, region) => {
  expect(resolveRegionFromSignals(regionCode, timeZone)).toBe(region);
});

test("a developer's override holds at once, outlives the run and can be taken back", async () => {
  expect(getRegion()).toBe("cn");
  setRegionOverride("global");
  expect(getRegion()).toBe("global");
  expect(await keyValueStore.getItem(KEY)).toBe("global");
  setRegionOverride(null);
  expect(getRegion()).toBe("cn");
  expect(await keyValueStore.getItem(KEY)).toBeNull();

  await keyValueStore.setItem(KEY, "global");
  expect(await loadRegionOverride()).toBe(true);
  await keyValueStore.setItem(KEY, "xyz");
  // The unknown word becomes no override, so the region goes from "global" back to "cn": a change.
  expect(await loadRegionOverride()).toBe(true);
  expect(getRegionOverride()).toBeNull();
  await keyValueStore.setItem(KEY, "cn");
  // The override is now "cn", but so was the device's region, hence no change.
  expect(await loadRegionOverride()).toBe(false);
  expect(getRegionOverride()).toBe("cn");
});

test("a production build keeps the device's region", async () => {
  await keyValueStore.setItem(KEY, "global");
  // A fresh copy of the module is needed, because the one imported above already holds its
  // environment.
  await jest.isolateModulesAsync(async () => {
    jest.doMock("@/platform/environment", () => ({ IS_PRODUCTION: true }));
    const production = require("./region") as typeof import("./region");
    expect(await production.loadRegionOverride()).toBe(false);
    production.setRegionOverride("global");
    expect(production.getRegion()).toBe("cn");
  });
});
