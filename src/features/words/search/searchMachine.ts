/*
 * Runs the search field as a small state machine: createSearch keeps one state in its closure and
 * hands every new one to show. An edit clears the result and sets a timer for suggestions, while
 * submissions go through ask, which shows loading and then a result or an error. Both take a
 * number from begin, and an answer counts only while its number is still the newest. Requests are
 * not cancelled; their late answers are dropped.
 */
import type { Clock } from "@/platform/clock";
import type {
  fetchSentenceExpressions,
  fetchWordCandidates,
  lookupWord,
  SentenceExpression,
  suggestWords,
  translateSentence,
  WordCandidate,
  WordLookupResult,
  WordSuggestion,
} from "./api";
import { detectSearchIntent, normalizeWordQuery, type SearchIntent } from "./intent";

export type SearchResultState =
  | { kind: "idle" | "loading" }
  /** `intent` is absent where a word was looked up. */
  | { kind: "error"; failure: unknown; intent?: SearchIntent }
  | { kind: "word"; data: WordLookupResult }
  | { kind: "notFound" | "invalidNative"; query: string }
  | { kind: "candidates"; query: string; items: WordCandidate[] }
  | { kind: "expressions"; query: string; items: SentenceExpression[] }
  | { kind: "translation"; query: string; text: string; passage: boolean };

export interface SearchState {
  text: string;
  intent: SearchIntent | null;
  result: SearchResultState;
  suggestions: WordSuggestion[];
  /** Since the last edit. */
  lastLookup: string;
}

export interface SearchServices {
  suggestWords: typeof suggestWords;
  lookupWord: typeof lookupWord;
  fetchWordCandidates: typeof fetchWordCandidates;
  fetchSentenceExpressions: typeof fetchSentenceExpressions;
  translateSentence: typeof translateSentence;
  /** Begins to watch a request; the result tells of its failure. */
  watchFailures(): (request: "lookup" | "ai", error: unknown, intent?: SearchIntent) => void;
  closeKeyboard(): void;
  clock: Clock;
}

/**
 * Can be shared as the start of every search, because set builds a new object and does not change
 * this one.
 */
export const NOTHING_SEARCHED: SearchState = {
  text: "",
  intent: null,
  result: { kind: "idle" },
  suggestions: [],
  lastLookup: "",
};

/** One field for everything. Whatever is typed or asked next makes older answers stale. */
export function createSearch(services: SearchServices, show: (state: SearchState) => void) {
  let state = NOTHING_SEARCHED;
  let newest = 0;
  let callOff = () => {};

  const set = (change: Partial<SearchState>) => {
    state = { ...state, ...change };
    show(state);
  };
  // Calls off the waiting timer and takes the next number. The check it returns holds until begin
  // runs again: once request 5 has begun, the answer to request 4 compares 4 with 5 and is
  // dropped.
  const begin = () => {
    callOff();
    newest += 1;
    const own = newest;
    return () => own === newest;
  };
  // Suggestions stay while the text is still a single word, so the old ones remain in sight until
  // the next arrive; any other intent clears them.
  function write(text: string) {
    const intent = detectSearchIntent(text);
    set({ text, intent, suggestions: intent === "word" ? state.suggestions : [] });
  }

  function suggest() {
    const query = normalizeWordQuery(state.text);
    // The length is that of the cleaned query, so "um!" counts as two letters: nothing is asked
    // and the old suggestions go at once.
    if (state.intent !== "word" || query.length < 3) return set({ suggestions: [] });
    const isNewest = begin();
    // Has to follow begin, which runs the previous callOff; the other way round the new timer
    // would be called off at once.
    callOff = services.clock.after(250, () => void suggestFor(query, isNewest));
  }

  async function suggestFor(query: string, isNewest: () => boolean) {
    // A failure becomes null and leaves the suggestions as they were, without an error in the
    // state.
    const suggestions = await services.suggestWords(query, 8).catch(() => null);
    if (suggestions && isNewest()) set({ suggestions });
  }

  function edit(text: string) {
    // The same text again must not drop a running request or wipe a result that is shown.
    if (text === state.text) return;
    begin();
    write(text);
    set({ result: { kind: "idle" }, lastLookup: "" });
    suggest();
  }

  // The common path of all submissions. A given intent marks a query to the AI, its absence a word
  // lookup, and that decides how a failure is reported.
  async function ask(find: () => Promise<SearchResultState>, intent?: SearchIntent) {
    // Comes before the request, so that the watcher can note the circumstances in which it was
    // started.
    const report = services.watchFailures();
    services.closeKeyboard();
    const isNewest = begin();
    set({ result: { kind: "loading" } });
    try {
      const result = await find();
      if (!isNewest()) return;
      // A missing word is shown as such first; the suggestions follow under the same number, so an
      // edit in between drops them.
      set({ result });
      // Whoever was quicker than the suggestions needs them now.
      if (result.kind === "notFound") await suggestFor(result.query, isNewest);
    } catch (failure) {
      // A failure that has been overtaken is neither shown nor reported.
      if (!isNewest()) return;
      report(intent ? "ai" : "lookup", failure, intent);
      set({ result: { kind: "error", failure, intent } });
    }
  }

  async function submitWordLookup(word: string) {
    const query = normalizeWordQuery(word);
    if (!query) return;
    // The field keeps its text if it means the same query: "Hello!" stays while "hello" is looked
    // up. Otherwise, as with a tapped suggestion, the query replaces it.
    if (normalizeWordQuery(state.text) !== query) write(query);
    // Set before the answer, so that it names the word also when the lookup fails.
    set({ lastLookup: query });
    await ask(async () => {
      const data = await services.lookupWord(query);
      return data.found ? { kind: "word", data } : { kind: "notFound", query };
    });
  }

  async function submitAiQuery(intent: SearchIntent, text: string) {
    const query = text.trim();
    if (!query) return;
    await ask(async () => {
      if (intent === "native_word") {
        const { isValid, items } = await services.fetchWordCandidates(query);
        // A valid answer without items is treated like an invalid one, so candidates are never
        // shown as an empty list.
        return isValid && items.length
          ? { kind: "candidates", query, items }
          : { kind: "invalidNative", query };
      }
      if (intent === "native_sentence") {
        const { isValid, items } = await services.fetchSentenceExpressions(query);
        return isValid && items.length
          ? { kind: "expressions", query, items }
          : { kind: "invalidNative", query };
      }
      const translation = await services.translateSentence(query, intent);
      return { kind: "translation", query, text: translation, passage: intent === "passage" };
    }, intent);
  }

  return {
    edit,
    submitWordLookup,
    submitAiQuery,
    async submit() {
      // Blank text has a null intent, and then nothing is sent.
      if (state.intent === "word") await submitWordLookup(state.text);
      else if (state.intent) await submitAiQuery(state.intent, state.text);
    },
    async reopen(intent: SearchIntent, query: string) {
      if (intent === "word") return submitWordLookup(query);
      // The field's intent is detected anew from the text, while the request below uses the intent
      // that was passed in.
      write(query);
      await submitAiQuery(intent, query);
    },
    // Takes a number that no request holds: the timer is called off and answers still under way
    // change nothing. The search can be used again afterwards.
    leave: () => void begin(),
  };
}
