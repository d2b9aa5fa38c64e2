/*
 * Turns ledger items into rows ready to show, in two passes: the first gathers neighbouring
 * reviews into runs, the second gives each run its label, sum and day. Nothing is sorted, so the
 * order of the items decides what merges.
 */
import type { XpLedgerItem } from "@/features/progress/api";
import type { MessageKey, Translator } from "@/i18n/messages";
import { entryOf } from "@/services/entryOf";

export interface LedgerRow {
  /**
   * The id of the first item in the run, so it stays the same while later pages lengthen the run.
   */
  id: number;
  label: string;
  delta: string;
  time: string;
}

const REVIEW = "gam_review_word_done";

/**
 * Two events may share a label and still keep rows of their own.
 */
const LABELS: Record<string, MessageKey> = {
  [REVIEW]: "cg_b_review",
  gam_word_marked: "cg_b_mark",
  gam_article_read_done: "cg_b_read",
  gam_article_listen_done: "cg_b_listen",
  gam_video_done: "cg_b_video",
  gam_voice_session_done: "cg_b_voice",
  gam_lesson_point_done: "cg_b_lesson",
  gam_express_used: "cg_b_express",
  checkin_xp_base: "cg_b_checkin",
  checkin_xp_bonus: "cg_b_checkin_streak",
  pod_encourage_send: "cg_b_pod",
  pod_encourage_claim: "cg_b_pod",
  task_xp_done: "cg_b_task_done",
  perfect_xp_day: "today_perfect_day",
};

/** One row for each thing that earned something; words that were learned in a row share one. */
export function ledgerRows(items: XpLedgerItem[], t: Translator, locale: string): LedgerRow[] {
  const runs: { first: XpLedgerItem; count: number; sum: number }[] = [];
  for (const item of items) {
    const last = runs.at(-1);
    // Only the run just before is looked at: review, check-in, review gives three rows, not two.
    if (last && item.eventType === REVIEW && last.first.eventType === REVIEW) {
      last.count += 1;
      last.sum += item.xpDelta;
    } else runs.push({ first: item, count: 1, sum: item.xpDelta });
  }
  return runs.map(({ first: { id, eventType, createdAt }, count, sum }) => {
    // An event without a label here shows its raw type.
    const label = entryOf(LABELS, eventType);
    return {
      id,
      label: count > 1 ? t("cg_b_review_merged", { count }) : label ? t(label) : eventType,
      delta: `+${sum}`,
      time: shortDay(createdAt, locale),
    };
  });
}

/**
 * No date gives a dash, and text that is no date comes back unchanged. The rest is shown as a day
 * in the device's time zone.
 */
function shortDay(createdAt: string, locale: string): string {
  if (!createdAt) return "-";
  const day = new Date(createdAt);
  return Number.isNaN(day.getTime()) ? createdAt : day.toLocaleDateString(locale);
}
