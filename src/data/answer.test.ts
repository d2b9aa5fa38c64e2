import {
  flag,
  listByPlace,
  listOf,
  number,
  oneOf,
  optional,
  orElse,
  record,
  recordInEitherCase,
  required,
  text,
  UnreadableAnswerError,
} from "./answer";

const readWord = record({
  word: required(text),
  id: required(number),
  meaning: text,
  isNew: flag,
  status: orElse(oneOf("learning", "mastered"), "learning"),
  example: optional(record({ sentence: required(text) })),
});

const good = { word: "sea", id: 7, meaning: "海", isNew: true, status: "mastered" };

test("broken entries are left out, broken fields have their empty value, and nothing unknown stays", () => {
  const list = [
    null,
    "sea",
    [],
    { word: "" },
    { ...good, id: null },
    { ...good, extra: 1 },
    { word: "sky", id: 0 },
  ];
  expect(listOf(readWord)(list)).toEqual([
    { ...good, example: undefined },
    { word: "sky", id: 0, meaning: "", isNew: false, status: "learning", example: undefined },
  ]);
  expect(listOf(readWord)(null)).toEqual([]);
  expect(listOf(readWord)({ 0: good })).toEqual([]);
});

test.each([
  [{ ...good, status: "lost" }, { status: "learning" }],
  [{ ...good, id: "12" }, { id: 12 }],
  [{ ...good, meaning: { en: "x" } }, { meaning: "" }],
  [{ ...good, example: { sentence: null } }, { example: undefined }],
  [{ ...good, example: { sentence: "The sea." } }, { example: { sentence: "The sea." } }],
])("%j reads as %j", (sent, read) => expect(readWord(sent)).toMatchObject(read));

test.each(["<html>Log in</html>", null, undefined, [], 4])("%j is no answer", (body) =>
  expect(() => readWord(body)).toThrow(UnreadableAnswerError),
);

test("where a place has a meaning, a broken entry keeps it", () =>
  expect(listByPlace(record({ words: number }))([null, { words: 5 }])).toEqual([{ words: 0 }, { words: 5 }]));

test("a field is found by either name", () =>
  expect(recordInEitherCase({ xpTotal: number })({ xp_total: 5 })).toEqual({ xpTotal: 5 }));
