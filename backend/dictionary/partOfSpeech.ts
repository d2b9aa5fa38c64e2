/** A word as the reader of texts gives it, with all it holds it for. */
export interface ReadTerm {
  text: string;
  /** What stands behind the word: blanks and punctuation. */
  post: string;
  tags: string[];
  root?: string | null;
}

const PARTS = [
  ["Particle", "adv."],
  ["Modal", "aux."],
  ["Auxiliary", "aux."],
  ["Verb", "v."],
  ["Pronoun", "pron."],
  ["Noun", "n."],
  ["Adjective", "adj."],
  ["Adverb", "adv."],
  ["Preposition", "prep."],
  ["Conjunction", "conj."],
  ["Determiner", "art."],
] as const;

/** Verbs only where somebody does it: "I like it", but "grey like a sock". */
const SELDOM_VERBS: Record<string, string> = { like: "prep.", back: "adv." };
const DEGREES = ["too", "very", "more", "most"];

const tagged = ({ tags }: ReadTerm) => PARTS.find(([tag]) => tags.includes(tag))?.[1] ?? "";

const hasPause = ({ post }: ReadTerm) => post.trim() !== "";

/** As dictionaries write it: "n.", "v."; empty when it cannot be told. The words beside it set right what was misread. */
export function partOfSpeech(terms: ReadTerm[], place: number): string {
  const term = terms[place] as ReadTerm;
  const last = terms[place - 1];
  const before = last && !hasPause(last) ? last : undefined;
  const next = hasPause(term) ? undefined : terms[place + 1];
  const nextPos = next ? tagged(next) : "";
  const word = term.text.toLowerCase();
  const pos = tagged(term);
  if (word === "that") {
    return before && ["v.", "aux.", "pron.", "art."].includes(nextPos) ? "conj." : "pron.";
  }
  if (pos === "v." && SELDOM_VERBS[word]) {
    const isDone = before && (before.text === "to" || ["pron.", "aux."].includes(tagged(before)));
    return isDone && before.text !== "it" ? pos : SELDOM_VERBS[word];
  }
  if (pos === "v." && before && DEGREES.includes(before.text.toLowerCase())) return "adj.";
  if (pos === "n." && nextPos === "n." && /^\p{Lu}.*(an|ese|ish)$/u.test(term.text)) return "adj.";
  if (pos === "prep." && !next) return "adv.";
  const standsAlone = before && tagged(before) === "art." && ["", "v.", "aux.", "prep."].includes(nextPos);
  return pos === "adj." && standsAlone ? "n." : pos;
}
