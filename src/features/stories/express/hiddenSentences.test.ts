/*
 * Runs the hook against the key-value store with three kinds of stored text: a list with foreign
 * entries, valid JSON that is no list, and broken JSON. Each case also expects the cleaned list to
 * be written back.
 */
import { act, renderHook, waitFor } from "@testing-library/react-native";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import type { ExpressMaterial } from "./api";
import { useHiddenSentences } from "./hiddenSentences";

const material = (id: number) =>
  ({ id, sentences: [1, 2].map((index) => ({ index })) }) as unknown as ExpressMaterial;
const KEY = "selvano:express:hidden:";

// Of the first list only 2 stays: sentence 9 does not exist, and the string "1" is not the number
// 1.
test.each([
  [1, '[2, 9, "1"]', [2]],
  [2, '{"2": true}', []],
  [3, "[2", []],
])("text %i with %s stored covers %j, and keeps what it can use", async (id, stored, hidden) => {
  jest.spyOn(console, "warn").mockImplementation(() => {});
  await keyValueStore.setItem(KEY + id, stored);
  const text = material(id);
  const { result } = renderHook(() => useHiddenSentences(text));
  await waitFor(async () => expect(await keyValueStore.getItem(KEY + id)).toBe(JSON.stringify(hidden)));
  expect(result.current.hidden).toEqual(hidden);
  act(() => result.current.toggle(1));
  expect(result.current.hidden).toEqual([...hidden, 1]);
  expect(await keyValueStore.getItem(KEY + id)).toBe(JSON.stringify([...hidden, 1]));
});
