import { asWritten } from "../dictionary/asWritten";
import { definitionOf } from "../dictionary/dictionary";
import { phoneticsOf } from "../dictionary/phonetics";
import { encounterAnswer } from "./encounters";
import type { KnownWord } from "./wordShelf";

/** A word in a list; one of a wordbook may have no record yet. */
export interface ListedWord {
  id: number;
  word: string;
  known?: KnownWord;
}

type Order = (a: ListedWord, b: ListedWord) => number;

const easiest: Order = (a, b) => (a.known?.review?.difficulty ?? 0) - (b.known?.review?.difficulty ?? 0);
const oldest: Order = (a, b) => (a.known?.createdAt ?? "").localeCompare(b.known?.createdAt ?? "");
const alphabetical: Order = (a, b) => a.word.localeCompare(b.word);
const reversed =
  (order: Order): Order =>
  (a, b) =>
    order(b, a);

/** The learner's own words are sorted by number, those of the other wordbooks by name. */
const ORDERS: [name: string, order: Order][] = [
  ["", reversed(oldest)],
  ["date_asc", oldest],
  ["difficulty_desc", reversed(easiest)],
  ["difficulty_asc", easiest],
  ["alpha_asc", alphabetical],
  ["alpha_desc", reversed(alphabetical)],
];

/** A page of a list, as the query of a request asks for it. A limit of 0 only counts. */
export function pageOf<Word extends ListedWord>(words: Word[], query: unknown) {
  const { status, sort = "", offset = 0, limit = 50 } = query as Record<string, string | undefined>;
  const wanted = words.filter(({ known }) => !status || (known?.status ?? "not_started") === status);
  const [, order] = ORDERS.find(([name], place) => sort === name || sort === String(place)) ?? [];
  const list = order ? wanted.toSorted(order) : wanted;
  return { total: wanted.length, list: list.slice(Number(offset), Number(offset) + Number(limit)) };
}

/** What every list tells of a word. */
export function wordAnswer({ word, known }: ListedWord, locale: string) {
  const { progress = 0, difficulty = 0, streak = 0, last = "", next = "" } = known?.review ?? {};
  return {
    word: asWritten(word),
    definition: definitionOf(word, locale),
    status: known?.status ?? "not_started",
    progress,
    memory_difficulty: difficulty,
    streak,
    next_review_at: next,
    last_reviewed_at: last,
    created_at: known?.createdAt ?? "",
  };
}

export function ownWordAnswer(known: KnownWord, locale: string) {
  const [latest] = known.encounters.slice(-1);
  const example = latest && { sentence: latest.context, context_meaning: latest.contextMeaning };
  return {
    id: known.id,
    ...wordAnswer({ ...known, known }, locale),
    phonetics: phoneticsOf(known.word),
    example: example?.sentence ? JSON.stringify(example) : "",
    encounters: known.encounters.toReversed().map(encounterAnswer),
  };
}
