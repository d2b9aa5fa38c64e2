import { ownProcess } from "./ownProcess";

/** A word of the text, and when it is heard. */
export interface SpokenWord {
  /** its first letter in the text */
  start: number;
  ms: number;
  endMs: number;
}

export interface Speech {
  /** 16-bit little-endian mono */
  samples: Buffer;
  sampleRate: number;
  /** ascending in both the text and the sound */
  words: SpokenWord[];
  /** English only: the shapes of the mouth, by the ids of the voice protocol. */
  visemes: { ms: number; id: number }[];
}

/** How somebody sounds who speaks English. */
export interface EnglishVoice {
  /** "slt" is a woman; the others are men. */
  name: "slt" | "rms" | "awb" | "kal16";
  /** Hz; without it, the voice's own */
  pitch?: number;
  /** 1 is the voice's own, 1.2 takes a fifth longer. */
  pace?: number;
}

interface Sound {
  name: string;
  endMs: number;
}

interface FliteRequest extends Omit<EnglishVoice, "name"> {
  words: string[];
  voice: string;
}

const askFlite = ownProcess<
  FliteRequest,
  { samples: Uint8Array; sounds: Sound[]; soundsOfWords: string[][] }
>("fliteProcess.mjs");

const SAMPLE_RATE = 16_000;
/** What the voice would spell out letter by letter. */
const SAID_AS: Record<string, string> = {
  Ahh: "Ah",
  Aww: "Aw",
  Hm: "Hum",
  Hmm: "Hum",
  Llanfairpwll: "Lanvairpooll",
  Mm: "Um",
  Mmm: "Yum",
  Ms: "Miz",
  Ohh: "Oh",
  Ohhh: "Oh",
  Rjukan: "Rookan",
  Shh: "Shush",
  hmm: "hum",
};

/** The sounds of each shape of the mouth, from shape 1 on. */
const MOUTHS =
  "ae ax ah|aa|ao|ey eh uh|er|y iy ih|w uw|ow|aw|oy|ay|hh|r|l|s z|sh ch jh zh|th dh|f v|d t n|k g ng|p b m";
const VISEMES: Record<string, number> = Object.fromEntries(
  MOUTHS.split("|").flatMap((sounds, index) => sounds.split(" ").map((sound) => [sound, index + 1])),
);

export async function speakEnglish(text: string, { name, ...manner }: EnglishVoice): Promise<Speech> {
  const words = wordsToSay(text);
  if (words.length === 0) {
    return { samples: Buffer.alloc(SAMPLE_RATE / 5), sampleRate: SAMPLE_RATE, words: [], visemes: [] };
  }
  const { samples, sounds, soundsOfWords } = await askFlite({
    ...manner,
    pace: manner.pace ?? 1,
    words: words.map(({ said }) => said),
    voice: name,
  });
  const startOf = (index: number) => sounds[index - 1]?.endMs ?? 0;
  const places = findWords(
    sounds.map((sound) => sound.name),
    soundsOfWords,
  );
  return {
    samples: Buffer.from(samples),
    sampleRate: SAMPLE_RATE,
    words: words.flatMap(({ start }, index): SpokenWord[] => {
      const place = places[index];
      return place ? [{ start, ms: startOf(place.from), endMs: startOf(place.to) }] : [];
    }),
    visemes: sounds.map((sound, index) => ({ ms: startOf(index), id: VISEMES[sound.name] ?? 0 })),
  };
}

/** In letters that the voice can read, each with the place of its first letter in the text. */
function wordsToSay(text: string) {
  const words: { start: number; said: string }[] = [];
  let end = 0;
  for (const { 0: word, index } of text.matchAll(/[^\s\p{Pd}]+/gu)) {
    const letter = word.search(/[\p{L}\p{N}]/u);
    const said = word
      .replace(/Å/g, "O")
      .normalize("NFD")
      .replace(/[‘’]/g, "'")
      .replace(/[“”]/g, '"')
      .replace(/…/g, "...")
      .replace(/[^\x20-\x7e]/g, "")
      .replace(/[A-Za-z]+/, (letters) => SAID_AS[letters] ?? letters);
    const before = words.at(-1);
    // A dash is a pause.
    if (before && /[–—]/.test(text.slice(end, index))) before.said += ",";
    end = index + word.length;
    if (letter >= 0 && /[A-Za-z\d]/.test(said)) words.push({ start: index + letter, said });
  }
  return words;
}

/** How far a word may be from where it is expected: "50%" has more sounds than "50". */
const REACH = [0, 1, 2, 3, -1, -2, 4, 5, 6, 7, 8, 9, 10];

/** Finds each word, of which the sounds on its own are known, among the sounds of the whole text. */
function findWords(sounds: string[], soundsOfWords: string[][]) {
  const spoken = sounds.map((name, index) => ({ name, index })).filter(({ name }) => name !== "pau");
  let expected = 0;
  let last = -1;
  return soundsOfWords.map((word) => {
    const beginning = word.slice(0, 3);
    const fits = (offset: number) => {
      // The one sound of "a" is in many words.
      if (Math.abs(offset) > 2 * word.length) return false;
      const from = expected + offset;
      const same = beginning.filter((name, index) => spoken[from + index]?.name === name).length;
      return from > last && same >= Math.min(2, beginning.length);
    };
    const from = Math.max(last + 1, expected + (REACH.find(fits) ?? 0));
    const [first, end] = [spoken[from], spoken[from + word.length - 1]];
    if (!first) return undefined;
    last = from;
    expected = from + word.length;
    return { from: first.index, to: (end ?? first).index + 1 };
  });
}
