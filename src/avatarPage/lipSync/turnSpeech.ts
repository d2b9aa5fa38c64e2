/*
 * Collects what becomes known of a turn while it is spoken, and derives mouth shapes and beats
 * from it. New words and shapes only mark the result as outdated; the next read of `visemes`,
 * `beats` or `end` works everything out again from all that was collected. Depending on `input`,
 * shapes are made from word times or taken as given and aligned with the words.
 */
import { clamp, createChance } from "../maths";
import { alignWordsToVisemes } from "./alignment";
import { murmur, visemesOfWords } from "./guessing";
import { finishPhonedVisemes, type TimedWord, type VisemeEvent } from "./lipSync";
import { VISEME_RIG } from "./mouthShapes";
import { stressOf } from "./phones";
import type { PronunciationDictionary } from "./pronunciation";

/** A stressed syllable, with which head, brows and hand fall in. */
export interface Beat {
  t: number;
  /** from 0 to 1 */
  force: number;
  side: -1 | 1;
}

export interface SpokenSentence {
  t: number;
  text: string;
}

export type LipSyncInput = "visemes" | "wordTimings" | "none";

/** Head and hands do not fall in with every syllable. */
const BEAT_GAP_MS = 420;
const LONG_VOWEL_MS = 100;
const MURMURS_AHEAD_MS = 300;
const SHORT_WORD = 3;

/** What the tutor says in one turn, as far as it is known. Times are in ms of its sound. */
export class TurnSpeech {
  /**
   * Changing this does not mark the result as outdated, so it belongs before the data of a turn.
   * `reset` leaves it as it is.
   */
  input: LipSyncInput = "visemes";
  sentences: SpokenSentence[] = [];
  private words: TimedWord[] = [];
  private given: VisemeEvent[] = [];
  private shapes: VisemeEvent[] = [];
  private beatList: Beat[] = [];
  private isOutdated = false;

  constructor(private readonly dictionary?: PronunciationDictionary) {}

  reset(): void {
    this.sentences = [];
    this.words = [];
    this.given = [];
    this.isOutdated = true;
  }

  /**
   * Sentences have no part in shapes or beats, so nothing becomes outdated.
   */
  addSentence(t: number, text: string): void {
    this.sentences.push({ t, text });
  }

  addWord(word: TimedWord): void {
    this.words.push(word);
    this.isOutdated = true;
  }

  /**
   * Shapes have to come in order of time: `end`, the lengths of vowels and the search for the
   * current shape rely on it.
   */
  addViseme(viseme: VisemeEvent): void {
    this.given.push(viseme);
    this.isOutdated = true;
  }

  /** Of a voice that says nothing about itself: it speaks up to now. */
  hearUpTo(ms: number): void {
    if (this.input !== "none") return;
    const last = this.given.at(-1)?.t ?? ms;
    // Goes on after the last murmur, so repeated calls add no shape twice: with the last at 520, a
    // call for 400 adds just the one at 650.
    this.given.push(...murmur(last + 1, ms + MURMURS_AHEAD_MS));
    this.isOutdated = true;
  }

  get visemes(): readonly VisemeEvent[] {
    this.update();
    return this.shapes;
  }

  get beats(): readonly Beat[] {
    this.update();
    return this.beatList;
  }

  get end(): number {
    return this.visemes.at(-1)?.t ?? -1;
  }

  private update() {
    if (!this.isOutdated) return;
    this.isOutdated = false;
    // Murmurs take the second way too; without words they pass through nearly unchanged.
    const isSpelled = this.input === "wordTimings";
    const { visemes, owners } = isSpelled
      ? finishPhonedVisemes(visemesOfWords(this.words, this.dictionary), this.words)
      : alignWordsToVisemes(this.given, this.words, this.dictionary);
    this.shapes = visemes;
    this.beatList = this.findBeats(owners);
  }

  private findBeats(owners: number[]): Beat[] {
    const beats: Beat[] = [];
    this.shapes.forEach(({ id, t, phone }, index) => {
      // The last shape has length 0 until another follows, so without a sound it is no beat yet.
      const length = (this.shapes[index + 1]?.t ?? t) - t;
      const word = this.words[owners[index] ?? -1]?.text ?? "";
      // A known sound needs main stress in a word of four letters or more. Otherwise a long vowel
      // will do, as among murmurs, which are 130 ms apart.
      const isStressed = phone
        ? stressOf(phone) === "1" && word.length > SHORT_WORD
        : VISEME_RIG.classes[id] === "vowel" && length > LONG_VOWEL_MS;
      // The gap counts from the last beat that was kept, not from the last stressed syllable.
      if (!isStressed || t - (beats.at(-1)?.t ?? Number.NEGATIVE_INFINITY) < BEAT_GAP_MS) return;
      const chance = createChance(t);
      beats.push({ t, force: clamp(0.45 + chance(1) * 0.7), side: chance(2) > 0.5 ? 1 : -1 });
    });
    return beats;
  }
}
