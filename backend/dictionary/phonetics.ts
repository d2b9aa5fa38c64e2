import { readFileSync } from "node:fs";
import { once } from "../library";

/** "lighthouse" is "L AY1 T HH AW2 S": sounds, and behind each vowel its stress. */
const pronunciations = once(() => {
  const file = readFileSync(require.resolve("cmu-pronouncing-dictionary"), "utf8");
  const entries = file.matchAll(/^ *"?([a-z'-]+)"?: "([^"]+)"/gm);
  return new Map([...entries].map(([, word = "", sounds = ""]) => [word, sounds]));
});

const CONSONANTS: Record<string, string> = {
  B: "b",
  CH: "tʃ",
  D: "d",
  DH: "ð",
  F: "f",
  G: "ɡ",
  HH: "h",
  JH: "dʒ",
  K: "k",
  L: "l",
  M: "m",
  N: "n",
  NG: "ŋ",
  P: "p",
  R: "r",
  S: "s",
  SH: "ʃ",
  T: "t",
  TH: "θ",
  V: "v",
  W: "w",
  Y: "j",
  Z: "z",
  ZH: "ʒ",
};

/** American and British; behind a bar how it sounds without stress. */
const VOWELS: Record<string, [us: string, uk: string]> = {
  AA: ["ɑː", "ɒ"],
  AE: ["æ", "æ"],
  AH: ["ʌ|ə", "ʌ|ə"],
  AO: ["ɔː", "ɔː"],
  AW: ["aʊ", "aʊ"],
  AY: ["aɪ", "aɪ"],
  EH: ["e", "e"],
  ER: ["ɜːr|ər", "ɜː|ə"],
  EY: ["eɪ", "eɪ"],
  IH: ["ɪ", "ɪ"],
  IY: ["iː|i", "iː|i"],
  OW: ["oʊ", "əʊ"],
  OY: ["ɔɪ", "ɔɪ"],
  UH: ["ʊ", "ʊ"],
  UW: ["uː", "uː"],
};

/** Before an r that the British do not say. */
const BRITISH_BEFORE_R: Record<string, string> = { AA: "ɑː", EH: "eə", IH: "ɪə", UH: "ʊə" };

/** What may begin a syllable together. */
const ONSET = /^([A-Z]+|(S )?[PTK]( [LRWY])?|[BDGFV] [LRWY]|(TH|SH|HH|M|N) [RWY]|S [LWMN])$/;

interface Sound {
  name: string;
  /** of a vowel: "1" the main stress, "2" a lesser one, "0" none */
  stress?: string;
}

/** "SH", "IY", "P"; none for a word that nobody wrote down. */
export const soundsOf = (word: string): string[] =>
  pronunciations().get(word)?.replace(/\d/g, "").split(" ") ?? [];

/** How a word sounds in America and in Britain; neither is there for a word that nobody wrote down. */
export function phoneticsOf(word: string): { us?: string; uk?: string } {
  const written = pronunciations().get(word.toLowerCase());
  if (!written) return {};
  const sounds = written.split(" ").map((sound): Sound => {
    const [, name = "", stress] = /^([A-Z]+)(\d)?$/.exec(sound) ?? [];
    return { name, stress };
  });
  return { us: transcribe(sounds, "us"), uk: transcribe(sounds, "uk") };
}

function transcribe(sounds: Sound[], accent: "us" | "uk"): string {
  const marks = stressMarks(sounds);
  return sounds.map((_, place) => (marks.get(place) ?? "") + letters(sounds, place, accent)).join("");
}

function letters(sounds: Sound[], place: number, accent: "us" | "uk"): string {
  const { name, stress } = sounds[place] as Sound;
  const next = sounds[place + 1];
  const isSilentR = (at: number) =>
    accent === "uk" && sounds[at]?.name === "R" && sounds[at + 1]?.stress === undefined;
  if (stress === undefined) return isSilentR(place) ? "" : (CONSONANTS[name] ?? "");
  if (isSilentR(place + 1) && BRITISH_BEFORE_R[name]) return BRITISH_BEFORE_R[name];
  const [stressed = "", weak = stressed] = VOWELS[name]?.[accent === "us" ? 0 : 1].split("|") ?? [];
  const sound = stress === "0" ? weak : stressed;
  // "hurry": the r is heard before a vowel.
  return accent === "uk" && name === "ER" && next?.stress !== undefined ? `${sound}r` : sound;
}

/** Stress is marked before the syllable, and not in words of one. */
function stressMarks(sounds: Sound[]): Map<number, string> {
  const vowels = sounds.flatMap(({ stress }, place) => (stress === undefined ? [] : [place]));
  const marks = new Map<number, string>();
  if (vowels.length < 2) return marks;
  vowels.forEach((vowel, index) => {
    const stress = sounds[vowel]?.stress;
    if (stress === "0") return;
    const before = index === 0 ? -1 : (vowels[index - 1] ?? -1);
    let start = vowel;
    const onset = (from: number) =>
      sounds
        .slice(from, vowel)
        .map(({ name }) => name)
        .join(" ");
    while (start - 1 > before && ONSET.test(onset(start - 1))) start -= 1;
    marks.set(index === 0 ? 0 : start, stress === "1" ? "ˈ" : "ˌ");
  });
  return marks;
}
