/**
 * Sorts typed text by script, length and punctuation into an intent, from which the history group
 * follows, and cleans queries for the dictionary. A single CJK character settles for the native
 * side before words are counted, so "苹果apple" is a native word.
 */
export type SearchIntent = "word" | "phrase" | "sentence" | "passage" | "native_word" | "native_sentence";
/** Empty: all of them. */
export type SearchHistoryGroup = "" | "word" | "native" | "sentence";

/**
 * Global, so that match returns each character and its length is the count; with test the pattern
 * would carry lastIndex from one call to the next.
 */
const CJK = /[\u3400-\u9fff\uf900-\ufaff]/g;
const SPACED_CJK = /[\u3400-\u9fff\uf900-\ufaff]\s+[\u3400-\u9fff\uf900-\ufaff]/;
const NATIVE_STOP = /[，。！？；、,.!?;:\n]/;
const PHRASE_STOP = /[.!?;,]/;
const TRAILING = /[.,!?;:]+$/;
const WORD = /^[A-Za-zÀ-ÖØ-öø-ÿ]+(?:[-'’][A-Za-zÀ-ÖØ-öø-ÿ]+)*$/;

/** What somebody is looking for, by what was typed; null for nothing. */
export function detectSearchIntent(text: string): SearchIntent | null {
  const query = text.trim();
  if (!query) return null;
  const native = query.match(CJK)?.length ?? 0;
  if (native > 0) {
    const isWord = !SPACED_CJK.test(query) && native <= 6 && !NATIVE_STOP.test(query);
    return isWord ? "native_word" : "native_sentence";
  }
  const words = query.split(/\s+/);
  if (words.length >= 40 || query.includes("\n")) return "passage";
  // Two to four words without a stop are a phrase: "ice cream" is one, "well, yes" is a sentence
  // for its comma. A colon does not count, so "note: this" stays a phrase.
  if (words.length > 1) return words.length <= 4 && !PHRASE_STOP.test(query) ? "phrase" : "sentence";
  return WORD.test(query.replace(TRAILING, "")) ? "word" : "phrase";
}

/** As the dictionary is asked. */
export const normalizeWordQuery = (text: string): string => text.trim().replace(TRAILING, "").toLowerCase();

export function historyGroupOfIntent(intent: string): SearchHistoryGroup {
  if (intent === "word") return "word";
  return intent === "native_word" || intent === "native_sentence" ? "native" : "sentence";
}

export const candidateWords = (text: string): string[] => text.match(/\p{L}+(?:[-'’]\p{L}+)*/gu) ?? [];
