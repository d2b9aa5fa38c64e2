import { buildWordbookKeySet, isWordInWordbook } from "./wordbookKeys";

test("what the wordbook holds is found in any spelling", () => {
  const keys = buildWordbookKeySet([
    { word: "Hello ", status: "learning" },
    { word: "tea", status: "" },
    { word: "soup" },
    { status: "learning" },
    null,
  ]);
  expect(
    ["hello", " HELLO", "tea", "soup", "", undefined].map((word) => isWordInWordbook(keys, word)),
  ).toEqual([true, true, false, true, false, false]);
});
