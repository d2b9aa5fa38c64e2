import {
  coerceStringOrJoin,
  dualKeyPair,
  pick,
  pickNumber,
  project,
  toCamelCase,
  toSnakeCase,
} from "./recordReader";

test("each key has a form for either kind of record", () => {
  expect(dualKeyPair("hardestWordsTop5")).toEqual({
    snake: "hardest_words_top5",
    camel: "hardestWordsTop5",
  });
  expect(dualKeyPair("session_id")).toEqual({ snake: "session_id", camel: "sessionId" });
  expect([toSnakeCase("Already_there"), toCamelCase("top_5")]).toEqual(["Already_there", "top5"]);
});

test.each([
  ["the preferred form", { a_b: 1, aB: 2 }, "snake", 1],
  ["the other one where the first is blank", { a_b: "  ", aB: "s1" }, "snake", "s1"],
  ["0 and false, which are there", { a_b: 0, aB: 2 }, "snake", 0],
  ["a blank text rather than nothing", { a_b: " ", aB: null }, "camel", " "],
  ["nothing in what is no record", "text", "camel", undefined],
] as const)("a field is found: %s", (_what, record, prefer, value) => {
  expect(pick(record, "aB", prefer)).toBe(value);
});

test("values become what was asked for", () => {
  const raw = {
    text: 5,
    none: "",
    count: " 12 ",
    hex: "0x10",
    bad: "12 rounds",
    yes: "false",
    no: 0,
    list: [1],
  };
  expect(
    project(raw, {
      text: "str",
      none: "str?",
      count: "num",
      hex: "num?",
      bad: "num?",
      yes: "bool",
      no: "bool",
      list: "raw",
    }),
  ).toEqual({ text: "5", count: 12, hex: 16, yes: true, no: false, list: [1] });
  expect(pickNumber({ flag: true }, "flag", "camel", 7)).toBe(7);
  expect(coerceStringOrJoin([" a ", "", null, 3])).toBe("a, 3");
});
