/*
 * Finds the mood that fits a moment of a turn by matching the latest sentence begun by then
 * against a list of word patterns.
 */
import type { SpokenSentence } from "./lipSync/turnSpeech";
import type { MoodName } from "./moods";

/** What a tutor shows while saying such a thing. */
const SAID: [words: RegExp, mood: MoodName][] = [
  [/^\W*(hi|hello|hey|good (morning|afternoon|evening)|welcome|bye|goodbye|see you)\b|你好|再见/i, "greet"],
  [
    /\b(sorry|don't worry|no worries|take your time|it's ok(ay)?|that's hard|tired)\b|别担心|没关系/i,
    "comforting",
  ],
  [
    /\b(great|wonderful|perfect|well done|excellent|love it|congratulations|exactly|brilliant)\b|太棒|真棒/i,
    "happy",
  ],
  [/\b(careful|not quite|almost|remember|instead of|we say)\b|注意|应该说/i, "correcting"],
];

const GESTURE_MS = 2600;

/** Times are in ms of the turn. */
export function gestureAt(sentences: readonly SpokenSentence[], ms: number) {
  const sentence = sentences.findLast(({ t }) => t <= ms);
  // Nothing is shown before the first sentence or more than 2600 ms into one, however long it is.
  if (!sentence || ms - sentence.t > GESTURE_MS) return undefined;
  // The first row that matches wins: "Hello, sorry" greets.
  return SAID.find(([words]) => words.test(sentence.text))?.[1];
}
