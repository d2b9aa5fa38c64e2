import { refineViseme } from "./phones";

/** Times are in ms of the turn. */
export interface TimedWord {
  text: string;
  t: number;
  d?: number;
}

export interface VisemeEvent {
  id: number;
  t: number;
  phone?: string;
  /** the place of the word that it belongs to */
  owner?: number;
  /** The sound was guessed from the letters. */
  guess?: true;
}

export interface LipSyncResult {
  visemes: VisemeEvent[];
  report: { words: number; recognized: number };
  /** for each shape the place of its word, or -1 */
  owners: number[];
}

/** Chinese syllables have the shapes that they came with. */
export const CHINESE_PHONE = "zh:";

/** For shapes that were made out of sounds. */
export function finishPhonedVisemes(
  given: readonly VisemeEvent[],
  words?: readonly TimedWord[],
): LipSyncResult {
  const visemes = given.map((viseme) => {
    const { phone, id } = viseme;
    return phone && !phone.startsWith(CHINESE_PHONE)
      ? { ...viseme, id: refineViseme(id, phone) }
      : { ...viseme };
  });
  const owners = given.map(({ phone, guess, owner = -1 }) => (phone && !guess ? owner : -1));
  const countWords = (places: number[]) => new Set(places.filter((place) => place >= 0)).size;
  const spoken = words?.length ?? countWords(given.map(({ owner = -1 }) => owner));
  return { visemes, report: { words: spoken, recognized: countWords(owners) }, owners };
}
