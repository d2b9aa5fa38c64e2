export interface WordToken {
  text: string;
  isWord: boolean;
}

/** Latin letters, with single apostrophes and hyphens between them: "don't", "well-known", "café". */
const WORD = /[A-Za-zÀ-ÖØ-öø-ɏ]+(?:['’-][A-Za-zÀ-ÖØ-öø-ɏ]+)*/g;

/** Cuts a text into words and what stands between them. Together the tokens are the text again. */
export function splitWordTokens(text: string): WordToken[] {
  const tokens: WordToken[] = [];
  let end = 0;
  for (const { 0: word, index } of text.matchAll(WORD)) {
    if (index > end) tokens.push({ text: text.slice(end, index), isWord: false });
    tokens.push({ text: word, isWord: true });
    end = index + word.length;
  }
  if (end < text.length) tokens.push({ text: text.slice(end), isWord: false });
  return tokens;
}
