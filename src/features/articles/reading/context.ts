import { tokenizeArticleContent } from "./tokens";

const CONTEXT_ABBREVIATIONS = new Set(
  (
    "dr mr mrs ms prof sr jr vs etc inc ltd co e.g i.e cf viz u.s u.k u.n jan feb mar apr jun jul aug sep oct " +
    "nov dec mon tue wed thu fri sat sun st rd nd th no vol pp ed rev approx est min max avg"
  ).split(" "),
);
const LINE_BREAK = /[\r\n]/;
const SENTENCE_END = /[.!?。！？]/;
const LETTERS_AND_DOTS = /[A-Za-z.]/;

/**
 * The sentence around a token, cleaned, for the look-up of that word. It keeps to the line, and rather ends too soon
 * than too late: a dictionary needs the words nearby, not the whole sentence.
 */
export function extractContextFromArticle(content: string, index: number, learningLanguage?: string): string {
  const tokens = tokenizeArticleContent(content, learningLanguage);
  const token = tokens[index]?.token;
  if (!content || token === undefined) return "";
  const start = tokens.slice(0, index).reduce((length, one) => length + one.token.length, 0);
  const sentence = content.slice(
    findSentenceStart(content, start),
    findSentenceEnd(content, start + token.length),
  );
  return sentence.replace(/\s+/g, " ").trim();
}

function findSentenceStart(content: string, from: number): number {
  for (let at = from - 1; at >= 0; at -= 1) {
    if (LINE_BREAK.test(content.charAt(at)) || endsSentence(content, at)) return at + 1;
  }
  return 0;
}

function findSentenceEnd(content: string, from: number): number {
  for (let at = from; at < content.length; at += 1) {
    if (LINE_BREAK.test(content.charAt(at))) return at;
    if (endsSentence(content, at)) return at + 1;
  }
  return content.length;
}

function endsSentence(content: string, at: number): boolean {
  const character = content.charAt(at);
  return SENTENCE_END.test(character) && !(character === "." && isAbbreviation(content, at));
}

/** Also a very short word before a small letter counts: "in gr. one". */
function isAbbreviation(content: string, dot: number): boolean {
  let start = dot;
  while (start > 0 && LETTERS_AND_DOTS.test(content.charAt(start - 1))) start -= 1;
  const word = content.slice(start, dot).toLowerCase();
  if (CONTEXT_ABBREVIATIONS.has(word)) return true;
  let next = dot + 1;
  while (/\s/.test(content.charAt(next))) next += 1;
  return word.length <= 2 && /[a-z]/.test(content.charAt(next));
}
