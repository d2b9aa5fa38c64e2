import { Refusal } from "../replies";
import { type EnglishVoice, type Speech, type SpokenWord, speakEnglish } from "./englishVoice";
import { ownProcess } from "./ownProcess";

const READER: EnglishVoice = { name: "slt", pace: 1.1 };
/** Words a minute; slower than people talk, for learners. */
const RATE = 150;
const VOICES: Record<string, string> = { zh: "cmn", pt: "pt-br" };

interface EspeakEvent {
  type: "sentence" | "word" | "phoneme" | "end" | "samplerate";
  /** in the text, counted in characters from 1 */
  text_position: number;
  /** ms */
  audio_position: number;
}

type EspeakAnswer =
  { hasVoice: false } | { hasVoice: true; samples: Buffer; sampleRate: number; events: EspeakEvent[] };

const askEspeak = ownProcess<{ text: string; voice: string; rate: number }, EspeakAnswer>(
  "espeakProcess.mjs",
);

/** Says a text in a language ("en", "zh-CN"); fails when there is no voice for it. */
export async function synthesize(text: string, language: string, voice = READER): Promise<Speech> {
  const [code = ""] = language.toLowerCase().split(/[-_]/);
  if (code === "en") return speakEnglish(text, voice);
  const answer = await askEspeak({ text, voice: VOICES[code] ?? code, rate: RATE });
  if (!answer.hasVoice) throw new Refusal("There is no voice for this language.", "没有这种语言的语音。");
  const { samples, sampleRate, events } = answer;
  return { samples, sampleRate, words: wordsOf(text, events), visemes: [] };
}

function wordsOf(text: string, events: EspeakEvent[]): SpokenWord[] {
  const segments = new Intl.Segmenter(undefined, { granularity: "word" }).segment(text);
  const characters = [...text];
  const words: SpokenWord[] = [];
  let character = 0;
  let start = 0;
  for (const { type, text_position, audio_position: ms } of events) {
    // The end of an abbreviation or of a number that is read in several words is no new word of the text.
    if (type !== "word" || text_position - 1 < character) continue;
    start += characters.slice(character, text_position - 1).join("").length;
    character = text_position - 1;
    const word = segments.containing(start);
    if (!word?.isWordLike || word.index !== start) continue;
    const before = words.at(-1);
    if (before?.start === start) continue;
    if (before) before.endMs = ms;
    words.push({ start, ms, endMs: ms });
  }
  return words;
}
