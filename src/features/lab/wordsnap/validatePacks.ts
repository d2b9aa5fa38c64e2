/*
 * Turns unknown server data into the types of the game, or throws at the first thing that is
 * wrong. A list is checked card by card and handed back with its difficulties read anew. A detail
 * goes further: its items and answers are rebuilt, gaps such as a round size are filled, and keys
 * and texts are compared for duplicates. Small helpers do the checking, and each takes the words
 * for the message it throws.
 */
import { anyRecord } from "@/data/answer";
import { asRecord } from "@/services/isRecord";
import type {
  WordSnapAnswer,
  WordSnapDifficulty,
  WordSnapDifficultyOption,
  WordSnapItem,
  WordSnapPackDetail,
  WordSnapPackList,
} from "./packs";

// A pack is played as a whole or not at all: unlike other answers of the server, nothing broken is left out. The
// messages go to the error report, and no learner sees them.

const MAX_ITEMS = 90;
const MAX_ANSWERS = 5;
const MAX_ALIASES = 10;
const DEFAULT_ROUND_SIZE = 10;

const DIFFICULTIES = ["easy", "medium", "hard"];
const SPEECH_LOCALES = ["en-AU", "en-CA", "en-GB", "en-IE", "en-IN", "en-NZ", "en-US", "en-ZA"];
const ALIAS_KINDS = ["inflection", "spelling", "other"];
/**
 * Groups of small letters and digits, joined by single underscores: "red_apple" passes,
 * "red__apple" and "_apple" do not.
 */
const ANSWER_KEY = /^[a-z0-9]+(?:_[a-z0-9]+)*$/;

type Fields = Record<string, unknown>;

/**
 * The assertion type lets the lines after a call use the narrowed value without a cast.
 */
function check(isRight: boolean, message: string): asserts isRight {
  if (!isRight) throw new Error(message);
}

/**
 * Converts nothing: the text "5" is no count here, whereas positiveInteger accepts it.
 */
const isCount = (value: unknown, least = 1): value is number =>
  Number.isInteger(value) && (value as number) >= least;

/**
 * Converts before it checks, so "7" becomes 7, while null and an empty text become 0 and are
 * refused.
 */
function positiveInteger(value: unknown, label: string): number {
  const number = Number(value);
  check(isCount(number), `Invalid WordSnap ${label}`);
  return number;
}

/**
 * Gives back the trimmed text. Null and undefined count as empty, and a number passes as its
 * digits.
 */
function requiredText(value: unknown, label: string): string {
  const text = String(value ?? "").trim();
  check(text !== "", `Invalid WordSnap ${label}`);
  return text;
}

/** A list, or none of the right length. */
function listOf(value: unknown, message: string, most = Number.POSITIVE_INFINITY): unknown[] {
  check(Array.isArray(value) && value.length <= most, message);
  return value;
}

/** An address bar makes a text of the expected id. */
function validateSpace({ learningSpaceId }: Fields, expected?: number | string) {
  const space = positiveInteger(learningSpaceId, "learning space id");
  const wanted = Number(expected ?? 0);
  // No expected id, or 0, means that any space will do. A text that is no number becomes NaN,
  // which equals nothing, so it is refused rather than ignored.
  check(wanted === 0 || space === wanted, "Learning space changed while loading WordSnap");
}

export function validateWordSnapList(payload: unknown, expectedSpaceId?: number): WordSnapPackList {
  const list = anyRecord(payload);
  validateSpace(list, expectedSpaceId);
  requiredText(list.learningLanguage, "learning language");
  requiredText(list.supportLocale, "support locale");
  listOf(list.packs, "Invalid WordSnap pack list").forEach(validateCard);
  // This is the payload itself, not a copy: what validateCard writes into a card has to show up
  // here.
  return payload as WordSnapPackList;
}

function validateCard(value: unknown) {
  const card = asRecord(value);
  positiveInteger(card.packId, "pack id");
  positiveInteger(card.versionId, "version id");
  const itemCount = positiveInteger(card.itemCount, "item count");
  check(itemCount <= MAX_ITEMS, "Unsupported WordSnap item count");
  requiredText(card.slug, "slug");
  requiredText(card.learningLanguage, "learning language");
  requiredText(card.title, "title");
  listOf(card.preview, "Invalid WordSnap preview");
  // Replaces the raw options within the card, so that a list also carries converted counts and
  // filled round sizes. It relies on asRecord handing back the entry itself.
  card.difficulties = validateDifficulties(card.difficulties);
}

function readOption(option: Fields, countMessage: string): WordSnapDifficultyOption {
  // A count may come as text, "25" for 25, but the round size below has to be a number already.
  // Otherwise it is the smaller of 10 and the count: 10 for 25 words, 4 for 4.
  const count = Number(option.count);
  check(isCount(count), countMessage);
  return {
    difficulty: String(option.difficulty) as WordSnapDifficulty,
    count,
    roundSize: isCount(option.roundSize) ? option.roundSize : Math.min(DEFAULT_ROUND_SIZE, count),
    progress: option.progress as WordSnapDifficultyOption["progress"],
  };
}

function validateDifficulties(value: unknown): WordSnapDifficultyOption[] {
  return listOf(value, "Invalid WordSnap difficulties").map((entry) => {
    const option = asRecord(entry);
    // "random" is refused in this list; it has a field of its own, read by validateRandom.
    check(DIFFICULTIES.includes(String(option.difficulty)), "Invalid WordSnap difficulty");
    return readOption(option, "Invalid WordSnap difficulty count");
  });
}

function validateRandom(value: unknown): WordSnapDifficultyOption | undefined {
  if (value === undefined || value === null) return undefined;
  const option = asRecord(value);
  check(option.difficulty === "random", "Invalid WordSnap random option");
  return readOption(option, "Invalid WordSnap random count");
}

export function validateWordSnapDetail(
  payload: unknown,
  expectedSpaceId?: number | string,
): WordSnapPackDetail {
  const pack = anyRecord(payload);
  validateSpace(pack, expectedSpaceId);
  positiveInteger(pack.versionId, "version id");
  positiveInteger(pack.packId, "pack id");
  requiredText(pack.slug, "slug");
  requiredText(pack.title, "title");
  requiredText(pack.learningLanguage, "learning language");
  const difficulties = validateDifficulties(pack.difficulties);
  // The length is checked before an item is read. There is no least number: an empty list passes.
  const items = listOf(pack.items, "Unsupported WordSnap item count", MAX_ITEMS).map(playableItem);
  // The ids are the trimmed keys, so two keys that differ only in outer spaces are duplicates as
  // well.
  check(new Set(items.map(({ id }) => id)).size === items.length, "Duplicate WordSnap item key");
  const random = validateRandom(pack.random);
  const difficulty = String(pack.difficulty ?? "");
  // The empty text stands for a pack that came without a difficulty, and is passed on as such.
  check(["", "random", ...DIFFICULTIES].includes(difficulty), "Invalid WordSnap difficulty");
  // The raw pack is spread first so that the values read above replace its own; the other fields
  // go through as they came. The available count may be 0, but the round size is at least 1.
  return {
    ...(pack as unknown as WordSnapPackDetail),
    difficulties,
    random,
    difficulty: difficulty as WordSnapPackDetail["difficulty"],
    items,
    availableCount: isCount(pack.availableCount, 0) ? pack.availableCount : items.length,
    roundSize: isCount(pack.roundSize)
      ? pack.roundSize
      : Math.max(1, Math.min(DEFAULT_ROUND_SIZE, items.length)),
  };
}

function playableItem(value: unknown): WordSnapItem {
  const item = asRecord(value);
  const isEmoji = item.visualType === "emoji";
  check(isEmoji || item.visualType === "image", "Unsupported WordSnap visual type");
  // Read before the answers because the older form turns them into aliases. With a list of answers
  // they are not used further, yet a blank one still refuses the pack.
  const accepts = Array.isArray(item.accepts)
    ? item.accepts.map((accepted) => requiredText(accepted, "accepted answer"))
    : [];
  const answers = validateAnswers(item, accepts);
  const visual = requiredText(item.visualValue, "visual value");
  const id = requiredText(item.itemKey, "item key");
  const zhHint = requiredText(item.hint, "hint");
  // The cast holds because validateAnswers returns exactly one primary answer, in either form.
  const primary = answers.find(({ isPrimary }) => isPrimary) as WordSnapAnswer;
  return {
    id,
    emoji: isEmoji ? visual : "",
    imageUrl: isEmoji ? undefined : visual,
    zhHint,
    answer: primary.text,
    ipa: primary.ipa,
    accepts: answers.flatMap((answer) => {
      const aliases = answer.aliases.map((alias) => alias.value);
      // The primary text is already the item's answer, so only its aliases are listed; another
      // answer adds its text, then its aliases.
      return answer === primary ? aliases : [answer.text, ...aliases];
    }),
    answers,
  };
}

/** Older servers know one answer, and list what else is right beside it. */
function singleAnswer(item: Fields, accepts: string[]): WordSnapAnswer {
  return {
    answerKey: "primary",
    text: requiredText(item.answer, "answer"),
    ipa: requiredText(item.ipa, "ipa"),
    speechLocale: "en-US",
    isPrimary: true,
    sortOrder: 0,
    aliases: accepts.map((value) => ({ value, kind: "other" })),
  };
}

function validateAnswers(item: Fields, accepts: string[]): WordSnapAnswer[] {
  // An empty list is treated like a missing one: the item then needs an answer and ipa of its own.
  if (!Array.isArray(item.answers) || item.answers.length === 0) return [singleAnswer(item, accepts)];
  const received = listOf(item.answers, "Unsupported WordSnap answer count", MAX_ANSWERS);
  const keys = new Set<string>();
  const texts = new Set<string>();
  // Adds the text and tells whether it was new. The size on the left is read before add runs, the
  // one on the right after it: 0 < 1 for a first text, 1 < 1 for its repetition.
  const isNew = (known: Set<string>, text: string) => known.size < known.add(text).size;
  // Answers and aliases of an item share one set, so a phrase cannot stand for two answers. Width
  // and case make no difference: "Colour" and "colour" collide.
  const isNewText = (text: string) => isNew(texts, text.normalize("NFKC").toLocaleLowerCase("en-US"));

  const answers = received.map((entry, position): WordSnapAnswer => {
    const answer = asRecord(entry);
    const answerKey = requiredText(answer.answerKey, "answer key");
    check(ANSWER_KEY.test(answerKey) && isNew(keys, answerKey), "Invalid WordSnap answer key");
    const text = requiredText(answer.text, "answer text");
    check(isNewText(text), "Duplicate WordSnap answer");
    const speechLocale = answer.speechLocale as string;
    // Compared exactly, case included, so "en-us" is refused. A missing locale is not in the list
    // either, which makes the cast above hold.
    check(SPEECH_LOCALES.includes(speechLocale), "Unsupported WordSnap speech locale");
    const aliases = listOf(answer.aliases, "Invalid WordSnap aliases", MAX_ALIASES).map((one) => {
      const alias = asRecord(one);
      const value = requiredText(alias.value, "answer alias");
      check(isNewText(value), "Duplicate WordSnap answer alias");
      check(ALIAS_KINDS.includes(alias.kind as string), "Invalid WordSnap answer alias kind");
      return { value, kind: alias.kind as WordSnapAnswer["aliases"][number]["kind"] };
    });
    const ipa = requiredText(answer.ipa, "answer ipa");
    // An answer without a whole number as its order takes its place in the received list, counted
    // from 0.
    const sortOrder = Number.isInteger(answer.sortOrder) ? (answer.sortOrder as number) : position;
    return { answerKey, text, ipa, speechLocale, isPrimary: answer.isPrimary === true, sortOrder, aliases };
  });
  // Equal orders are settled by the key, so the result does not depend on how the server happened
  // to list them.
  answers.sort((a, b) => a.sortOrder - b.sortOrder || a.answerKey.localeCompare(b.answerKey));
  const primaries = answers.filter(({ isPrimary }) => isPrimary).length;
  check(primaries === 1, "WordSnap item must contain exactly one primary answer");
  return answers;
}
