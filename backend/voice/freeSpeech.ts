import { allTaughtWords } from "../dictionary/taughtWords";
import { once } from "../library";
import { everySuggestion } from "../talks/scripts";
import { wordsOf } from "../talks/spokenWords";
import { startHearing, type WordRow } from "./hearing";

const EASY = ["a1", "a2"];

/** The sentences of a text, as examples of how people talk. */
export const rowsOf = (said: string, weight: number): WordRow[] =>
  said.split(/[.!?;:,—–]+/).flatMap((sentence) => {
    const words = wordsOf(sentence).filter((word) => /^[a-z']+$/.test(word));
    return words.length > 0 ? [{ words, weight }] : [];
  });

export const easySentences = once(() =>
  allTaughtWords()
    .filter(({ level }) => EASY.includes(level))
    .map(({ sentence }) => sentence.english),
);

/** Short answers, which stand in no book of examples. */
const SMALL_TALK =
  "I don't know. I don't think so. I think so. I'm not sure. It was great. It was fine. It was okay. Not much. Nothing special. Good, thanks. I'm tired. I'm fine, thank you. I like it. I don't like it. Yes, I do. No, I don't. Of course. Maybe tomorrow. I have no idea.";

const everydaySpeech = once(() => [
  ...rowsOf(SMALL_TALK, 4),
  ...everySuggestion().flatMap((said) => rowsOf(said, 2)),
  ...easySentences().flatMap((said) => rowsOf(said, 1)),
]);

/** What nobody could foresee is heard once more, as free speech; else words would be made of it that were expected. */
export async function hearAgain(
  heard: string,
  isForeseen: (text: string) => boolean,
  sound: Buffer,
): Promise<string> {
  if (!heard || isForeseen(heard)) return heard;
  const hearing = startHearing(everydaySpeech());
  await hearing.hear(sound);
  return (await hearing.finish()).text || heard;
}
