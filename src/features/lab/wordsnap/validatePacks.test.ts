/*
 * Feeds the two validators with one small valid pack and with variations of it. The refusals come
 * first, each with its exact message, then the limits and defaults, the order of answers, and the
 * older form with a single answer. The helpers copy the valid pack and change one item or its
 * answers, so the shared objects should stay valid themselves.
 */
import { validateWordSnapDetail, validateWordSnapList } from "./validatePacks";

const answer = { answerKey: "apple", text: "apple", ipa: "/ˈæpəl/", speechLocale: "en-US", aliases: [] };
const item = {
  itemKey: "apple",
  visualType: "emoji",
  visualValue: " 🍎 ",
  hint: "苹果",
  answers: [{ ...answer, isPrimary: true }],
};
const option = { difficulty: "easy", count: 25 };
/**
 * The same object serves as a detail, as a card in a list and, with packs added, as the list
 * itself. Its itemCount of 90 is the highest that passes.
 */
const pack = {
  learningSpaceId: 7,
  learningLanguage: "en",
  supportLocale: "zh-CN",
  packId: 1,
  versionId: 1,
  slug: "fruit",
  title: "Fruit",
  itemCount: 90,
  preview: [],
  difficulties: [option],
  items: [item],
};

const withItem = (change: object) => ({ ...pack, items: [{ ...item, ...change }] });
/**
 * The first answer is the primary one unless the change says otherwise. Each starts with the key
 * and text "apple", so a second answer needs both changed to be accepted.
 */
const withAnswers = (...changes: object[]) =>
  withItem({ answers: changes.map((change, at) => ({ ...answer, isPrimary: at === 0, ...change })) });
const alias = (value: string) => [{ value, kind: "other" }];

// Several rows break more than one rule, and the message shows which check comes first. The 91
// equal items fail on their number before their keys are compared, the six equal answers likewise,
// and "pomme" fails on its repeated key although its text is new. The full-width alias counts as
// "apple" again.
test.each<[string, unknown]>([
  ["Invalid WordSnap learning space id", { ...pack, learningSpaceId: null }],
  ["Learning space changed while loading WordSnap", { ...pack, learningSpaceId: 12 }],
  ["Invalid WordSnap title", { ...pack, title: " " }],
  ["Invalid WordSnap difficulty", { ...pack, difficulties: [{ ...option, difficulty: "random" }] }],
  ["Invalid WordSnap difficulty count", { ...pack, difficulties: [{ ...option, count: 0 }] }],
  ["Invalid WordSnap random option", { ...pack, random: option }],
  ["Invalid WordSnap difficulty", { ...pack, difficulty: "deadly" }],
  ["Unsupported WordSnap item count", { ...pack, items: Array(91).fill(item) }],
  ["Duplicate WordSnap item key", { ...pack, items: [item, item] }],
  ["Unsupported WordSnap visual type", withItem({ visualType: "film" })],
  ["Invalid WordSnap accepted answer", withItem({ accepts: ["apples", " "] })],
  ["Invalid WordSnap answer", withItem({ answers: [], ipa: "/x/" })],
  ["Unsupported WordSnap answer count", withAnswers({}, {}, {}, {}, {}, {})],
  ["Invalid WordSnap answer key", withAnswers({ answerKey: "red__apple" })],
  ["Invalid WordSnap answer key", withAnswers({}, { text: "pomme" })],
  ["Duplicate WordSnap answer", withAnswers({ text: "Colour" }, { answerKey: "b", text: "colour" })],
  ["Duplicate WordSnap answer", withAnswers({ aliases: alias("pomes") }, { answerKey: "b", text: "Pomes" })],
  [
    "Duplicate WordSnap answer alias",
    withAnswers({}, { answerKey: "b", text: "b", aliases: alias("ＡＰＰＬＥ") }),
  ],
  ["Unsupported WordSnap speech locale", withAnswers({ speechLocale: "en-us" })],
  ["Invalid WordSnap aliases", withAnswers({ aliases: undefined })],
  ["WordSnap item must contain exactly one primary answer", withAnswers({ isPrimary: false })],
])("refuses a whole pack: %s", (message, payload) => {
  // An Error object compares the whole message. A plain string would accept a part of it, and
  // "Invalid WordSnap difficulty" is also the beginning of the message about the count.
  expect(() => validateWordSnapDetail(payload, 7)).toThrow(new Error(message));
});

test("a list has no more than 90 words a pack, and says for which learning space it is", () => {
  const list = { ...pack, packs: [pack] };
  // Without a round size of its own, an option of 25 words gets the smaller of 10 and 25.
  expect(validateWordSnapList(list, 7).packs[0]?.difficulties).toEqual([{ ...option, roundSize: 10 }]);
  const tooLong = { ...list, packs: [pack, { ...pack, itemCount: 91 }] };
  expect(() => validateWordSnapList(tooLong)).toThrow("Unsupported WordSnap item count");
  for (const nothing of [undefined, null, "", "<html>"]) {
    expect(() => validateWordSnapList(nothing)).toThrow();
  }
});

test("what is missing has a default, and an address bar may name the learning space", () => {
  // 2.5 is no whole number, so the round size comes from the single item: the smaller of 10 and 1.
  // The expected id "7" is a text and still equals 7.
  const read = validateWordSnapDetail({ ...pack, random: null, roundSize: 2.5 }, "7");
  expect(read).toMatchObject({ difficulty: "", availableCount: 1, roundSize: 1, random: undefined });
  expect(read.items[0]).toMatchObject({ id: "apple", emoji: "🍎", imageUrl: undefined, zhHint: "苹果" });
  // With no items the smaller of 10 and 0 would be 0, which is raised to 1. No id is expected
  // here, so the learning space is not compared.
  expect(validateWordSnapDetail({ ...pack, items: [] })).toMatchObject({ availableCount: 0, roundSize: 1 });
});

test("answers are put in order; what is right beside the first is listed in that order too", () => {
  const read = validateWordSnapDetail(
    withAnswers(
      { answerKey: "c", text: "apple", aliases: alias("apples"), sortOrder: null },
      { answerKey: "b", text: "an apple", aliases: alias("an apples"), sortOrder: 1 },
      { answerKey: "a", text: "pome", sortOrder: 1 },
    ),
  );
  const [first] = read.items;
  // "c" has no order and takes its position, 0. The other two share 1, so their keys decide: "a"
  // before "b".
  expect(first?.answers.map(({ answerKey }) => answerKey)).toEqual(["c", "a", "b"]);
  expect(first).toMatchObject({ answer: "apple", accepts: ["apples", "pome", "an apple", "an apples"] });
});

test("an item of the older form has one answer", () => {
  const old = { answers: undefined, answer: " apple ", ipa: "/x/", accepts: ["apples"] };
  const [read] = validateWordSnapDetail(withItem(old)).items;
  expect(read).toMatchObject({ answer: "apple", accepts: ["apples"] });
  expect(read?.answers).toMatchObject([{ answerKey: "primary", speechLocale: "en-US", isPrimary: true }]);
});
