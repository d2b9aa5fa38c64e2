/*
 * Turns stored lexicon settings into editable rows and back into updates for the server, and works
 * out the order after a drag. seedRow and addedRow make the rows, the sheet edits them as text and
 * flags, and buildWordbookLexiconUpdates checks amounts and numbers the rows by place. The
 * functions hold no state and leave their input as it is.
 */
import { MY_WORDBOOK_CODE } from "@/features/words/lexiconKind";
import type { UserLexiconConfig, UserLexiconUpdate } from "@/features/words/lexiconTypes";
import {
  normalizeWordbookColor,
  WORD_BOOK_EFFECTIVE_COLOR_PALETTE,
} from "@/features/words/wordbook/wordbookColors";

/** A lexicon while its settings are being changed. Amounts are as typed. */
export interface ManageSheetRow {
  lexiconId: number;
  code: string;
  name: string;
  color: string;
  /**
   * Only a marked colour is sent, so the default that fills an empty one is shown but not stored.
   */
  colorChanged: boolean;
  isMyWordbook: boolean;
  enabled: boolean;
  highlight: boolean;
  review: boolean;
  dailyReviewGoal: string;
  dailyNewWordLimit: string;
}

/** One that can be added. */
export interface AvailableLexicon {
  id: number;
  name: string;
  color: string;
  /** The learner's own words come back as they were set, and are still learned. */
  before?: UserLexiconConfig;
}

const [FIRST_COLOR] = WORD_BOOK_EFFECTIVE_COLOR_PALETTE;
/**
 * `usual` replaces an amount that is not a number, and `least` is the floor; a limit may be 0, a
 * goal may not. Both share the ceiling MOST.
 */
const GOAL = { usual: 20, least: 5 };
const LIMIT = { usual: 10, least: 0 };
const MOST = 100;

/**
 * An empty display name or colour falls through `||` to the next choice, while `??` keeps a stored
 * amount of 0.
 */
export const seedRow = (config: UserLexiconConfig): ManageSheetRow => ({
  lexiconId: config.lexicon_id,
  code: config.code,
  name: config.display_name || config.name,
  color: config.color || FIRST_COLOR,
  colorChanged: false,
  isMyWordbook: config.code === MY_WORDBOOK_CODE,
  enabled: config.enabled,
  highlight: config.highlight_enabled,
  review: config.review_enabled,
  dailyReviewGoal: String(config.checkin_target_count ?? GOAL.usual),
  dailyNewWordLimit: String(config.daily_new_word_limit ?? LIMIT.usual),
});

/**
 * With `before`, the stored settings win over `id`, `name` and `color`, and only use and
 * highlighting are forced on. Without it, review starts off.
 */
export const addedRow = ({ id, name, color, before }: AvailableLexicon): ManageSheetRow =>
  before
    ? { ...seedRow(before), enabled: true, highlight: true }
    : {
        lexiconId: id,
        code: "",
        name,
        color: color || FIRST_COLOR,
        colorChanged: false,
        isMyWordbook: false,
        enabled: true,
        highlight: true,
        review: false,
        dailyReviewGoal: String(GOAL.usual),
        dailyNewWordLimit: String(LIMIT.usual),
      };

/** What the server is told of the rows, in their order. */
export const buildWordbookLexiconUpdates = (rows: ManageSheetRow[]): UserLexiconUpdate[] =>
  rows.map((row, place) => ({
    lexicon_id: row.lexiconId,
    priority: place + 1,
    enabled: row.enabled,
    highlight_enabled: row.highlight,
    review_enabled: row.isMyWordbook || row.review,
    ...(row.isMyWordbook && { checkin_target_count: amount(row.dailyReviewGoal, GOAL) }),
    ...(!row.isMyWordbook && row.review && { daily_new_word_limit: amount(row.dailyNewWordLimit, LIMIT) }),
    ...(row.colorChanged && { color_override: normalizeWordbookColor(row.color) ?? row.color }),
  }));

/**
 * "" gives 20 for a goal and 10 for a limit; "3" as a goal gives 5, and "150" gives 100.
 */
function amount(typed: string, { usual, least }: { usual: number; least: number }): number {
  const number = Number.parseInt(typed, 10);
  return Number.isNaN(number) ? usual : Math.min(MOST, Math.max(least, number));
}

/** Where a row ends up that was let go `distance` from its place. */
export function dropPlace(from: number, distance: number, step: number, count: number): number {
  // Rounding means a row has to pass about half of its neighbour to change places.
  return Math.min(count - 1, Math.max(0, from + Math.round(distance / step)));
}

/**
 * `to` counts in the list without the moved item. Moving place 1 to 3 in a, b, c, d leaves a, c, d
 * and puts b after them.
 */
export function movedTo<Item>(items: Item[], from: number, to: number): Item[] {
  const rest = items.filter((_, place) => place !== from);
  return [...rest.slice(0, to), ...items.slice(from, from + 1), ...rest.slice(to)];
}
