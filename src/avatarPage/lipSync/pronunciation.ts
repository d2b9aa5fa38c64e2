/** One sign for each sound, so that a dictionary stays small. */
export const PHONE_CODES: Record<string, string> = Object.fromEntries(
  (
    "AA a AE @ AH ^ AO c AW W AY Y EH e ER R EY A IH I IY i OW o OY O UH U UW u B b CH C D d DH D F f G g HH h " +
    "JH J K k L l M m N n NG G P p R r S s SH S T t TH T V v W w Y y Z z ZH Z"
  )
    .match(/\w+ \S/g)
    ?.map((pair) => pair.split(" ")) ?? [],
);

const PHONES = new Map(Object.entries(PHONE_CODES).map(([phone, code]) => [code, phone]));

export function decodePronunciation(code: string): string[] | null {
  const phones: string[] = [];
  for (let at = 0; at < code.length; at += 1) {
    const phone = PHONES.get(code.charAt(at));
    if (!phone) return null;
    const stress = code.charAt(at + 1);
    if (/^[012]$/.test(stress)) at += 1;
    phones.push(/^[012]$/.test(stress) ? phone + stress : phone);
  }
  return phones;
}

export interface PronunciationDictionary {
  get(word: string): string[] | null;
  variants?(word: string): string[][];
  size: number;
}

/** A line has a word, a tab and how it is said. Words that can be said in several ways have several lines. */
export function parsePronunciationDictionary(text: string): PronunciationDictionary {
  const codes = new Map<string, string[]>();
  for (const line of text.split("\n")) {
    const tab = line.indexOf("\t");
    if (tab <= 0) continue;
    const word = line.slice(0, tab);
    codes.set(word, [...(codes.get(word) ?? []), line.slice(tab + 1)]);
  }
  const variants = (word: string) =>
    (codes.get(word) ?? []).flatMap((code) => {
      const phones = decodePronunciation(code);
      return phones ? [phones] : [];
    });
  return { get: (word) => variants(word)[0] ?? null, variants, size: codes.size };
}

/** A word as the dictionary has it. */
export const normalizeLookupWord = (text = ""): string =>
  text
    .toLowerCase()
    .replace(/[\u2018\u2019`]/g, "'")
    .replace(/^[^a-z']+|[^a-z']+$/g, "");

/** All the ways to say a word; one that is put together of known words is said like these. */
export function lookUp(text: string, dictionary?: PronunciationDictionary): string[][] {
  if (!dictionary) return [];
  const word = normalizeLookupWord(text);
  const first = dictionary.get(word);
  const variants = dictionary.variants?.(word) ?? (first ? [first] : []);
  const parts = word.split(/[-. ]+/).filter(Boolean);
  if (variants.length > 0 || parts.length < 2) return variants;
  const said = parts.map((part) => dictionary.get(part));
  return said.every((phones) => phones !== null) ? [said.flat()] : [];
}
