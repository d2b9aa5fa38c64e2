/*
 * Runs the hook against saved settings to check when a remembered level gives way to the learner's
 * own.
 */
import { act, renderHook, waitFor } from "@testing-library/react-native";
import { saveCachedUserSettings } from "@/services/userSettings";
import { useExpressOptions } from "./useExpressOptions";

async function open(expected: string) {
  const { result } = renderHook(useExpressOptions);
  await waitFor(() => expect(result.current.options.cefrLevel).toBe(expected));
  return result;
}

// The order stores c1 with own level a2, so c1 returns while a2 holds. Once it is b2, b2 wins, but
// the stored length stays.
test("the level of last time is offered again, until the learner's own has changed", async () => {
  await saveCachedUserSettings({ proficiencyLevel: "a2" });
  const first = await open("a2");
  act(() => first.current.change({ cefrLevel: "c1", lengthKey: "long" }));
  first.current.order("topic", {});
  await open("c1");
  await act(() => saveCachedUserSettings({ proficiencyLevel: "b2" }));
  const next = await open("b2");
  expect(next.current.options.lengthKey).toBe("long");
});
