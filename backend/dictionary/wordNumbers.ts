import { once } from "../library";
import { allWords } from "./wordMeanings";

/** The numbers begin here, so that none is that of a word which a learner keeps. */
const FIRST_NUMBER = 10_000_000;

const words = once(() => [...allWords()]);
const places = once(() => new Map(words().map((word, place) => [word, place])));

/** Every word of the dictionary has one number, in whatever list it stands. */
export function numberOf(word: string): number {
  let place = places().get(word);
  if (place === undefined) {
    place = words().push(word) - 1;
    places().set(word, place);
  }
  return FIRST_NUMBER + place;
}

export const wordOfNumber = (number: number): string | undefined => words()[number - FIRST_NUMBER];
