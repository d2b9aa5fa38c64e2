/*
 * Decides whether a transcript names an item: both sides are reduced to plain words and must then
 * be equal, and the match tells which answer was meant.
 */
import type { WordSnapItem } from "@/features/lab/wordsnap/packs";

export interface WordSnapAnswerMatch {
  answerKey: string;
  /** the answer's own, also where one of its aliases was said */
  text: string;
}

const PHRASES = [["it's"], ["it", "is"], ["this", "is"], ["that", "is"]];
const ARTICLES = ["a", "an", "the"];

/** "That is an Ice-cream!" is "ice cream". */
export function normalizeWordSnapText(text: string): string {
  // Curly quotes have to become straight before everything but letters and apostrophes turns into
  // gaps, or "don’t" would fall into two words. Digits go too: "7-Up" leaves "up".
  let words = text
    .normalize("NFKC")
    .toLocaleLowerCase("en-US")
    .replace(/[\u2019\u2018`]/g, "'")
    .replace(/[^\p{L}']+/gu, " ")
    .split(" ")
    .filter(Boolean);
  // Taken off once and only at the start; the article is looked for after it, so "it's the" leaves
  // nothing.
  const phrase = PHRASES.find((one) => one.every((word, at) => words[at] === word));
  words = words.slice(phrase?.length ?? 0);
  if (ARTICLES.includes(words[0] ?? "")) words = words.slice(1);
  return words.join(" ");
}

type Answers = Pick<WordSnapItem, "answer" | "accepts" | "answers">;

/** What was said has to be an answer, and nothing else. */
export function findExactWordSnapAnswer(
  transcript: string,
  { answer, accepts, answers }: Answers,
): WordSnapAnswerMatch | undefined {
  const said = normalizeWordSnapText(transcript);
  // Without this stop, silence or a lone "the" would match an answer that is itself reduced to
  // nothing, such as one made of digits.
  if (said === "") return undefined;
  const isSaid = (text: string) => normalizeWordSnapText(text) === said;
  if (!answers?.length) {
    return [answer, ...accepts].some(isSaid) ? { answerKey: "primary", text: answer } : undefined;
  }
  // The first answer in the item's order wins, by its text or by an alias.
  const match = answers.find(
    ({ text, aliases }) => isSaid(text) || aliases.some(({ value }) => isSaid(value)),
  );
  return match && { answerKey: match.answerKey, text: match.text };
}

export const matchesWordSnapItemExactly = (transcript: string, item: Answers): boolean =>
  findExactWordSnapAnswer(transcript, item) !== undefined;

/** Nothing looser counts. */
export const matchesWordSnapItem = matchesWordSnapItemExactly;
