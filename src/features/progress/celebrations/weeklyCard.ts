import { type CelebrationMode, type CelebrationWeight, WEEKLY_REPORT_ENABLED } from "./rules";

/** What the card reads of the server's summary of a week. */
export interface WeekToCelebrate {
  weekRange: string;
  kpis: { key: string; value: number }[];
  practice: { key: string; count: number }[];
  inputSources: { value: number }[];
  wordCloud: { name: string; value: number }[];
}

interface WeeklyItem {
  key: "readWords" | "newWords" | "studyMinutes" | "voice";
  value: number;
  /** what it gained over the week before */
  delta: number | null;
}

export type WeeklyChip = { kind: "fullWeek" } | { kind: "moreReading" | "moreMinutes"; value: number };

export interface WeeklyCard {
  weekRange: string;
  /** 0 to 7 */
  checkinDays: number;
  fullWeek: boolean;
  items: WeeklyItem[];
  articles: number;
  readWords: number;
  newWords: number;
  topWord: string | null;
  /** at most two */
  chips: WeeklyChip[];
}

const kpi = (week: WeekToCelebrate, key: string) => week.kpis.find((one) => one.key === key)?.value ?? 0;
const voiceCount = (week: WeekToCelebrate) => week.practice.find(({ key }) => key === "voice")?.count ?? 0;

export const isWeeklyEmpty = (week: WeekToCelebrate | null | undefined): boolean =>
  !week ||
  (voiceCount(week) === 0 &&
    ["readWords", "newWords", "studyMinutes", "checkinDays"].every((key) => kpi(week, key) === 0));

export function buildWeeklyCard(last: WeekToCelebrate, before?: WeekToCelebrate | null): WeeklyCard {
  const item = (key: "readWords" | "newWords" | "studyMinutes"): WeeklyItem => {
    const value = kpi(last, key);
    const gain = before && !isWeeklyEmpty(before) ? value - kpi(before, key) : 0;
    return { key, value, delta: gain > 0 ? gain : null };
  };
  const [readWords, newWords, studyMinutes] = [item("readWords"), item("newWords"), item("studyMinutes")];
  const checkinDays = Math.min(7, kpi(last, "checkinDays"));
  const chips: WeeklyChip[] = checkinDays === 7 ? [{ kind: "fullWeek" }] : [];
  if (readWords.delta !== null) chips.push({ kind: "moreReading", value: readWords.delta });
  else if (studyMinutes.delta !== null) chips.push({ kind: "moreMinutes", value: studyMinutes.delta });
  return {
    weekRange: last.weekRange,
    checkinDays,
    fullWeek: checkinDays === 7,
    items: [readWords, newWords, studyMinutes, { key: "voice", value: voiceCount(last), delta: null }],
    articles: last.inputSources.reduce((sum, { value }) => sum + (value || 0), 0),
    readWords: readWords.value,
    newWords: newWords.value,
    topWord: [...last.wordCloud].sort((one, other) => other.value - one.value)[0]?.name ?? null,
    chips,
  };
}

/** Without a check-in there is no card. */
export function weeklyCardWeight(checkinDays: number): CelebrationWeight | null {
  if (checkinDays >= 7) return "heavy";
  if (checkinDays >= 5) return "mid";
  return checkinDays >= 1 ? "micro" : null;
}

const DAY = 86_400_000;

export const WEEKLY_CARD_WINDOW_DAYS = 3;

/** Monday is 1, Sunday 7. */
const utcWeekday = (moment: Date | number) => new Date(moment).getUTCDay() || 7;

/** The Monday of a moment's week, as "2027-03-01". */
export const utcWeekStart = (moment: Date | number): string =>
  new Date(Number(moment) - (utcWeekday(moment) - 1) * DAY).toISOString().slice(0, 10);

export const lastUtcWeekStart = (moment: Date | number): string => utcWeekStart(Number(moment) - 7 * DAY);

export const isWeeklyCardWindow = (moment: Date | number): boolean =>
  utcWeekday(moment) <= WEEKLY_CARD_WINDOW_DAYS;

/** The report's switch decides, whatever the mode. */
export const weeklyCardEnabled = (_mode: CelebrationMode): boolean => WEEKLY_REPORT_ENABLED;
