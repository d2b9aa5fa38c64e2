/*
 * Loads rounds page by page from the server into the practice store, mirrors them in a copy on the
 * device, and falls back to that copy when the newest page cannot be had. Each request remembers
 * the options it started with, and its answer is dropped if the session token or persona has
 * changed by then. The newest page is merged with what is on screen; an older page is added only
 * while the round it was asked from is still listed.
 */
import type { Round } from "@/features/talk/conversation/round";
import { normalizeVoiceRoundFields } from "@/features/tutors/voiceRecords";
import { isRecord } from "@/services/isRecord";
import { buildVoiceHistoryCacheKey } from "@/voice/rounds";
import { isSameRound, isTransientTip, mergePracticeHistory } from "./practiceRounds";
import type { PracticeOptions, PracticeServices } from "./practiceServices";
import type { PracticeStore } from "./practiceStore";

const PAGE = 20;
const SUMMARIES = 50;
/** The device keeps the latest rounds: a text that grows with each page would slow down the way back to the first. */
const MOST_COPIED = 200;

const countTips = (rounds: readonly Round[]) => rounds.filter(isTransientTip).length;

/** The tutor has greeted, and the voice to it is still being made. */
function isSilentGreeting(page: readonly Round[]): boolean {
  const [greeting, ...others] = page;
  return (
    greeting !== undefined &&
    others.length === 0 &&
    !greeting.userText.trim() &&
    greeting.aiText.trim() !== "" &&
    !greeting.audioUrl &&
    !greeting.audioBase64
  );
}

/**
 * No text, or a text without a list of rounds, gives undefined. Broken JSON throws, which the
 * catch in restoreCopy turns into undefined as well.
 */
function readCopy(text: string | null): { rounds: Round[]; hasMore: boolean } | undefined {
  const copy: unknown = JSON.parse(text ?? "null");
  if (!isRecord(copy) || !Array.isArray(copy.rounds)) return undefined;
  const rounds = copy.rounds.map((round, index) => normalizeVoiceRoundFields(round, index + 1));
  return { rounds: rounds.filter(({ systemTip }) => !systemTip), hasMore: copy.hasMore === true };
}

/** The rounds of earlier days, with a copy on the device for when the server cannot be reached, and what was written of them. */
export function createPracticeHistory(
  services: Pick<
    PracticeServices,
    "fetchHistory" | "fetchSummaries" | "store" | "log" | "captureErrorContext" | "reportError"
  >,
  options: () => PracticeOptions,
  { getState, show, changeRounds }: PracticeStore,
) {
  const { log } = services;
  let greetingOnly = false;
  // Tells the latest load of the newest page from those it has overtaken.
  let newestPageRun = 0;
  // The key whose failure has been reported. Retries that fail for the same key stay quiet until a
  // page loads for it.
  let reportedKey: string | undefined;

  /** None before it is known whose conversations these are. */
  const copyKey = () => {
    const { ownerId, personaKey } = options();
    return ownerId && buildVoiceHistoryCacheKey("", ownerId, personaKey);
  };

  function isOf({ sessionToken, personaKey }: PracticeOptions) {
    return sessionToken === options().sessionToken && personaKey === options().personaKey;
  }

  function keepCopy(hasMore: boolean) {
    const key = copyKey();
    if (!key) return;
    const all = getState().rounds.filter((round) => !isTransientTip(round));
    // Audio frames stay out of the copy. Of 230 rounds the newest 200 are kept, and the 30 cut off
    // make hasMore true whatever the server said, so they can be fetched again.
    const rounds = all.slice(-MOST_COPIED).map(({ audioFrames: _, ...round }) => round);
    const copy = { rounds, hasMore: hasMore || rounds.length < all.length };
    // A copy that cannot be written is given up silently; the rounds on screen do not depend on
    // it.
    services.store.setItem(key, JSON.stringify(copy)).catch(() => {});
  }

  async function restoreCopy(): Promise<number | undefined> {
    const key = copyKey();
    if (!key) return undefined;
    const asked = options();
    const copy = await services.store
      .getItem(key)
      .then(readCopy)
      .catch(() => undefined);
    if (!copy || !isOf(asked)) return undefined;
    const facts = { cachedLen: copy.rounds.length, cachedLocalTipCount: countTips(copy.rounds) };
    log("practice_history_cache_restore", { ...facts, hasMore: copy.hasMore });
    changeRounds((rounds) =>
      rounds.length === 0
        ? copy.rounds
        : mergePracticeHistory(copy.rounds, rounds, { retainOlderRounds: true }),
    );
    // Unless older pages are on screen, what the copy knows of older rounds holds.
    const [first] = getState().rounds;
    const [oldest] = copy.rounds;
    if (!first || (oldest && isSameRound(first, oldest))) show({ historyHasMore: copy.hasMore });
    return copy.rounds.length;
  }

  async function loadPage(before: number): Promise<number> {
    const asked = options();
    // Holds the round objects themselves, not their ids: a round put in the list or replaced by a
    // new object during the request counts as said since.
    const known = new Set(getState().rounds);
    const { personaKey } = asked;
    const { list, hasMore } = await services.fetchHistory({
      limit: PAGE,
      before: before || undefined,
      personaKey: personaKey.trim() || undefined,
    });
    if (!isOf(asked)) return 0;
    log("practice_history_loaded", {
      isLoadMore: before > 0,
      beforeId: before,
      fetchedLen: list.length,
      hasMore,
      personaKey,
    });
    if (reportedKey === copyKey()) reportedKey = undefined;
    if (before > 0) return addOlderPage(list, hasMore, before);

    greetingOnly = isSilentGreeting(list);
    changeRounds((rounds) => {
      const merged = mergePracticeHistory(list, rounds);
      // What was said since the server was asked cannot be in its answer.
      const since = rounds.filter(
        (round) => !known.has(round) && !merged.some((other) => isSameRound(other, round) || other === round),
      );
      const facts = { prevLen: rounds.length, fetchedLen: list.length, mergedLen: merged.length };
      const tips = { prevLocalTipCount: countTips(rounds), mergedLocalTipCount: countTips(merged) };
      log("practice_history_replace_rounds", { ...facts, ...tips });
      return [...merged, ...since];
    });
    show({ historyHasMore: hasMore });
    // Comes after the change of rounds, because the copy is taken from the store.
    keepCopy(hasMore);
    return list.length;
  }

  function addOlderPage(list: Round[], hasMore: boolean, before: number): number {
    // The newest page may have been loaded anew meanwhile: this one would leave a gap behind it.
    if (!getState().rounds.some(({ id }) => id === before)) return 0;
    changeRounds((rounds) => {
      const merged = mergePracticeHistory(list, rounds, { retainOlderRounds: true });
      const facts = { prevLen: rounds.length, fetchedLen: list.length, mergedLen: merged.length };
      log("practice_history_merge_load_more", { ...facts, localTipCount: countTips(merged) });
      return merged;
    });
    show({ historyHasMore: hasMore });
    keepCopy(hasMore);
    return list.length;
  }

  async function loadNewestPage(): Promise<number> {
    newestPageRun += 1;
    const run = newestPageRun;
    // Taken before the request, so that a report describes the moment the load began and not the
    // moment it failed.
    const context = services.captureErrorContext();
    const asked = options();
    show({ isLoadingHistory: true });
    try {
      return await loadPage(0);
    } catch (error) {
      if (!isOf(asked)) return 0;
      const restored = await restoreCopy();
      // Reading the copy takes time too, so the options are compared again. A copy with no rounds
      // still counts as restored, and then nothing is reported.
      if (restored !== undefined || !isOf(asked)) return restored ?? 0;
      const key = copyKey();
      if (reportedKey !== key) {
        reportedKey = key;
        services.reportError({
          ...context,
          category: "voice",
          errorCode: "VOICE_HISTORY_LOAD_FAILED",
          operation: "practice_history",
          screen: "Voice",
          error,
          finalFailure: true,
        });
      }
      return 0;
    } finally {
      // An overtaken load leaves the flag alone: a newer one is responsible for it.
      if (run === newestPageRun) show({ isLoadingHistory: false });
    }
  }

  return {
    greetingOnly: () => greetingOnly,
    /** Never rejects. */
    async loadHistory(before = 0): Promise<number> {
      const { sessionToken, personaKey } = options();
      if (!sessionToken || !personaKey.trim()) return 0;
      // Zero stands for the newest page, as does no argument.
      if (!before) return loadNewestPage();
      show({ historyLoadingMore: true });
      // A failed older page resolves to 0, with neither the copy nor a report, and the rounds stay
      // as they are.
      return loadPage(before)
        .catch(() => 0)
        .finally(() => show({ historyLoadingMore: false }));
    },
    /** A failure leaves what is there. */
    async loadSummaries() {
      const asked = options();
      if (!asked.sessionToken || !asked.personaKey.trim()) return;
      const request = { limit: SUMMARIES, personaKey: asked.personaKey.trim() };
      const answer = await services.fetchSummaries(request).catch(() => undefined);
      if (!answer || !isOf(asked)) return;
      const { summaries } = answer;
      // A summary without a positive cursor_end stays in the list but gets no place in the map.
      // When two share a cursor_end, the later one wins.
      const placed = summaries.flatMap((summary) =>
        summary.cursor_end && summary.cursor_end > 0 ? [[summary.cursor_end, summary] as const] : [],
      );
      show({ summaries, roundSeqToSummaryMap: new Map(placed) });
    },
    /** Another tutor has other rounds. */
    forget() {
      // Keeps a load still in flight from clearing isLoadingHistory, which is set to true again
      // below.
      newestPageRun += 1;
      greetingOnly = false;
      show({
        rounds: [],
        summaries: [],
        roundSeqToSummaryMap: new Map(),
        historyHasMore: false,
        isLoadingHistory: true,
        currentSessionId: "",
      });
    },
  };
}
