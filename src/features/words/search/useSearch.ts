/*
 * Ties the search machine to a screen: it supplies the api, clock and keyboard, rerenders on each
 * new state, and turns failures into automatic reports.
 */
import { useEffect, useState } from "react";
import { systemClock } from "@/platform/clock";
import { dismissKeyboard } from "@/platform/touch/keyboard";
import {
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import * as api from "./api";
import { createSearch, NOTHING_SEARCHED, type SearchServices } from "./searchMachine";

/**
 * The keys are the request names that the machine passes to its watcher, so each request finds its
 * entry.
 */
const REPORTS = {
  lookup: { errorCode: "SEARCH_LOOKUP_FAILED", operation: "search_word_lookup" },
  ai: { errorCode: "SEARCH_AI_QUERY_FAILED", operation: "search_ai_query" },
} as const;

const watchFailures: SearchServices["watchFailures"] = () => {
  // Captured when the request begins, not when it fails, since the screen may have moved on by
  // then.
  const reporting = captureAutomaticErrorContext();
  return (request, error, intent) => {
    void reportAutomaticError({
      ...reporting,
      ...REPORTS[request],
      category: "api",
      screen: "Search",
      error,
      finalFailure: true,
      context: intent && { component: intent },
    });
  };
};

/** The search of a screen, for as long as the screen is there. */
export function useSearch() {
  const [state, setState] = useState(NOTHING_SEARCHED);
  // Made in the initializer of useState, so that one machine with its numbering lasts across
  // renders.
  const [search] = useState(() =>
    createSearch({ ...api, watchFailures, closeKeyboard: dismissKeyboard, clock: systemClock }, setState),
  );
  // Returned as the cleanup, so leave runs on unmount.
  useEffect(() => search.leave, [search]);
  return { ...state, search };
}
