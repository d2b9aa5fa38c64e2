import { getEnglishVariants, getRomanceStem } from "@/features/words/review/wordForms";

/** Everything else, also an apostrophe, separates words. */
const WORD_LETTER_CLASS = "[A-Za-z\\u00C0-\\u024F]";

interface HighlightSpec {
  /** Finds the forms as whole words, in one group, whatever their case. */
  pattern: string;
  /** Whether a piece of the sentence is such a form. */
  matches(piece: string): boolean;
}

export interface HighlightSplit {
  /** Joined, they are the sentence. */
  parts: string[];
  matches(piece: string): boolean;
}

const escapeRegex = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, "\\$&");

const wordBounded = (alternatives: string) =>
  `(?<!${WORD_LETTER_CLASS})(${alternatives})(?!${WORD_LETTER_CLASS})`;

function buildHighlightSpec(word: string, language: string, useVariants = false): HighlightSpec {
  const wanted = word.toLowerCase();
  const stem = useVariants ? getRomanceStem(wanted, language) : null;
  if (stem) {
    return {
      pattern: wordBounded(`${escapeRegex(stem)}${WORD_LETTER_CLASS}*`),
      matches: (piece) => piece.toLowerCase().startsWith(stem),
    };
  }
  const forms = useVariants && language === "en" ? getEnglishVariants(wanted) : [wanted];
  return {
    pattern: wordBounded(forms.map(escapeRegex).join("|")),
    matches: (piece) => forms.includes(piece.toLowerCase()),
  };
}

/** Cuts a sentence at a word: at the word as given, or else at its other forms. Null when it has neither. */
export function splitSentenceForHighlight(
  sentence: string,
  word: string,
  language: string,
): HighlightSplit | null {
  for (const useVariants of [false, true]) {
    const { pattern, matches } = buildHighlightSpec(word, language, useVariants);
    const parts = sentence.split(new RegExp(pattern, "i"));
    if (parts.some(matches)) return { parts, matches };
  }
  return null;
}
