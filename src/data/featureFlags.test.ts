import { getFeatureFlags, isFeatureEnabled, toLabFeatureFlagMap } from "./featureFlags";
import { scriptServer } from "./scriptedServer";

const flag = (key: string, enabled: boolean) => ({ key, enabled, beta: false });

test.each([
  ["no list yet", undefined, true],
  ["an empty list", [], true],
  ["another feature switched off", [flag("league", false)], true],
  ["switched off", [flag("guide", false)], false],
  ["named twice, the later entry holds", [flag("guide", false), flag("guide", true)], true],
])("the guide with %s", (_name, flags, enabled) => {
  expect(isFeatureEnabled(toLabFeatureFlagMap(flags), "guide")).toBe(enabled);
});

test.each([
  ["without a list for this app", {}, []],
  ["with a broken entry", { mobile: [null, { key: "guide", enabled: false }] }, [flag("guide", false)]],
])("an answer %s is read as far as it goes", async (_name, data, flags) => {
  jest.spyOn(console, "log").mockImplementation(() => {});
  scriptServer(() => ({ data }));
  expect(await getFeatureFlags()).toEqual(flags);
});
