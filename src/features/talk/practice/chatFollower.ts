import type { Round } from "@/features/talk/conversation/round";
import { getRoundStableKey, getRoundTailKey } from "./roundKeys";

/** Nearer than this counts as being there. */
const EDGE = 80;
const TIP_SETTLED_MS = 300;

export interface ScrollMetrics {
  offset: number;
  contentHeight: number;
  layoutHeight: number;
}

export interface FollowerServices {
  scrollToEnd(animated: boolean): void;
  /** Calls back with the next frame; gives the way to call it off. */
  nextFrame(work: () => void): () => void;
  after(ms: number, work: () => void): () => void;
  loadOlder(reason: "scroll"): void;
  showUnread(count: number): void;
  log(event: string, data: Record<string, unknown>): void;
}

export type ChatFollower = ReturnType<typeof createChatFollower>;

/** Keeps the newest round in view, unless the learner reads further up: then it counts what comes. */
export function createChatFollower(services: FollowerServices) {
  const { log } = services;
  let isAtBottom = true;
  let wasAtBottomWithLiveTurn = true;
  let hasLiveTurn = false;
  let hasShown = false;
  let tailKey = "";
  let unread = 0;
  let metrics: ScrollMetrics = { offset: 0, contentHeight: 0, layoutHeight: 0 };
  let cancelFrame: (() => void) | undefined;
  let cancelTipLog = () => {};

  function countUnread(count: number) {
    if (count === unread) return;
    unread = count;
    services.showUnread(count);
  }

  function logMetrics(reason: string) {
    const { offset, contentHeight, layoutHeight } = metrics;
    if (contentHeight === 0 && layoutHeight === 0) {
      return log("practice_scroll_metrics_unavailable", { reason });
    }
    const maxOffset = Math.max(0, contentHeight - layoutHeight);
    log("practice_scroll_metrics", {
      reason,
      offset: Math.round(offset),
      contentHeight: Math.round(contentHeight),
      layoutHeight: Math.round(layoutHeight),
      maxOffset: Math.round(maxOffset),
      distanceFromBottom: Math.round(maxOffset - offset),
      atMaxOffset: Math.abs(maxOffset - offset) < 4,
    });
  }

  function scrollToLatest(animated: boolean) {
    if (cancelFrame) return;
    cancelFrame = services.nextFrame(() => {
      cancelFrame = undefined;
      log("practice_scroll_to_latest_execute", { animated });
      services.scrollToEnd(animated);
      // The content may have grown since the way to its end was measured.
      services.after(0, () => services.scrollToEnd(false));
      services.nextFrame(() => logMetrics("after_scroll_to_end"));
    });
  }

  function logTips(rounds: readonly Round[]) {
    cancelTipLog();
    const tips = rounds.flatMap(({ systemTip, localId = "" }, idx) =>
      systemTip ? [{ idx, code: systemTip, localId }] : [],
    );
    if (tips.length === 0) return;
    log("practice_rounds_systemtip_snapshot", { roundsLen: rounds.length, tipCount: tips.length, tips });
    cancelTipLog = services.after(TIP_SETTLED_MS, () => logMetrics("after_tip_mount"));
  }

  return {
    scrolled(next: ScrollMetrics, canLoadOlder: boolean) {
      const { offset: previous, contentHeight } = metrics;
      metrics = { ...next, offset: Math.max(0, next.offset) };
      const wasAtBottom = isAtBottom;
      const isNear = next.contentHeight - next.layoutHeight - metrics.offset <= EDGE;
      // A board that opens takes room from the list, and a list that has become shorter moves by itself; only who
      // scrolls up has left the newest round.
      const isMovedUp = metrics.offset < previous && next.contentHeight >= contentHeight;
      isAtBottom = isNear || (wasAtBottom && !isMovedUp);
      if (hasLiveTurn) wasAtBottomWithLiveTurn = isAtBottom;
      if (isAtBottom && !wasAtBottom) countUnread(0);
      if (previous >= EDGE && metrics.offset < EDGE && canLoadOlder) services.loadOlder("scroll");
    },
    roundsChanged(rounds: readonly Round[]) {
      const last = rounds.at(-1);
      const newTail = last ? getRoundTailKey(last) : "";
      const isInitial = !hasShown && last !== undefined;
      log("practice_rounds_tail_effect", {
        roundsLen: rounds.length,
        tailKey: newTail,
        previousTailKey: tailKey,
        isInitial,
        isAtBottom,
        lastSystemTip: last?.systemTip ?? "",
        lastLocalId: last?.localId ?? "",
        lastHasUserText: Boolean(last?.userText),
        lastHasAiText: Boolean(last?.aiText),
        lastStableKey: last ? getRoundStableKey(last, rounds.length - 1) : "",
      });
      logTips(rounds);
      const isNew = newTail !== "" && newTail !== tailKey;
      tailKey = newTail;
      const facts = { roundsLen: rounds.length, tailKey };
      if (isInitial) {
        hasShown = true;
        isAtBottom = true;
        scrollToLatest(false);
      } else if (!isNew) {
        const reason = newTail ? "same_tail_key" : "empty_tail_key";
        log("practice_rounds_tail_not_append", { ...facts, reason });
      } else if (isAtBottom) {
        log("practice_rounds_tail_scroll", facts);
        logMetrics("before_tail_scroll");
        scrollToLatest(true);
      } else {
        log("practice_rounds_tail_unread", facts);
        countUnread(unread + 1);
      }
    },
    /** The exchange under way has come below the rounds, or has left. */
    liveTurnShown(isShown: boolean) {
      if (isShown === hasLiveTurn) return;
      hasLiveTurn = isShown;
      if (isShown) wasAtBottomWithLiveTurn = isAtBottom;
      if (wasAtBottomWithLiveTurn) scrollToLatest(false);
    },
    contentResized() {
      log("practice_content_size_change", { isAtBottom });
      if (isAtBottom) scrollToLatest(false);
    },
    goToLatest() {
      isAtBottom = true;
      countUnread(0);
      scrollToLatest(true);
    },
    /** The screen is in front again. */
    returned() {
      isAtBottom = true;
      countUnread(0);
      scrollToLatest(false);
    },
    stop() {
      cancelFrame?.();
      cancelFrame = undefined;
      cancelTipLog();
    },
  };
}
