import { anyRecord, listOf, number, type Read, recordInSnakeCase, required, text } from "@/data/answer";
import { answeredData } from "@/data/envelope";
import { compatClient } from "@/data/http";

/** A month of check-ins, and how far today has got. Days are keys such as "2027-03-01". */
export interface CheckinCalendar {
  year: number;
  /** 1 to 12 */
  month: number;
  checkedDates: string[];
  perfectDates: string[];
  /** missed days that a repair card can still close */
  repairableDates: string[];
  repairCards: number;
  repairUsedThisMonth: number;
  currentStreakDays: number;
  alreadyCheckedToday: boolean;
  canCheckinToday: boolean;
  manualCheckinAllowed: boolean;
  todayReviewedCount: number;
  todayPendingCount: number;
  dailyReviewGoal: number;
  /** The reviews that open the check-in. */
  requiredForCheckin: number;
  completedForCheckin: number;
  remainingToCheckin: number;
  /** overdue words of earlier days */
  backlogPendingCount: number;
  participatingLexiconCount: number;
  allParticipatingIdle: boolean;
  lexicons?: CheckinLexicon[];
}

/** A wordbook that takes part in the check-in, and its state today. */
export interface CheckinLexicon {
  lexiconId: number;
  code: string;
  name: string;
  taskStatus: string;
  totalRequired: number;
  totalCompleted: number;
  newWordsGoal: number;
  newWordsCompleted: number;
  canReleaseNow: boolean;
}

export interface CheckinResult {
  /** by this call */
  checkedIn: boolean;
  /** before it */
  alreadyChecked: boolean;
  currentStreakDays: number;
  baseXpAwarded: number;
  bonusXpAwarded: number;
  totalXpAwarded: number;
  /** why the day was not checked in */
  message: string;
  participatingLexiconCount: number;
  manualCheckinAllowed: boolean;
}

export type CheckinRepairResult = Pick<
  CheckinCalendar,
  | "year"
  | "month"
  | "checkedDates"
  | "currentStreakDays"
  | "alreadyCheckedToday"
  | "repairCards"
  | "repairableDates"
  | "repairUsedThisMonth"
>;

const days = listOf(required(text));

const MONTH = {
  year: number,
  month: number,
  checkedDates: days,
  currentStreakDays: number,
  alreadyCheckedToday: Boolean,
  repairCards: number,
  repairableDates: days,
  repairUsedThisMonth: number,
};

const readLexicon: Read<CheckinLexicon> = (value) => {
  const lexicon = recordInSnakeCase({
    lexiconId: number,
    code: text,
    name: text,
    taskStatus: text,
    totalRequired: number,
    totalCompleted: number,
    newWordsGoal: number,
    newWordsCompleted: number,
  })(value);
  // Either name can say so.
  const { can_release_now, canReleaseNow } = anyRecord(value);
  return { ...lexicon, canReleaseNow: Boolean(can_release_now || canReleaseNow) };
};

const CALENDAR = {
  ...MONTH,
  perfectDates: days,
  canCheckinToday: Boolean,
  manualCheckinAllowed: Boolean,
  todayReviewedCount: number,
  todayPendingCount: number,
  dailyReviewGoal: number,
  requiredForCheckin: number,
  completedForCheckin: number,
  remainingToCheckin: number,
  backlogPendingCount: number,
  participatingLexiconCount: number,
  lexicons: (value: unknown) => (Array.isArray(value) ? listOf(readLexicon)(value) : undefined),
};

const readCalendar: Read<CheckinCalendar> = (value) => {
  const { allParticipatingLexiconsIdle: allParticipatingIdle, ...calendar } = recordInSnakeCase({
    ...CALENDAR,
    allParticipatingLexiconsIdle: Boolean,
  })(value);
  return { ...calendar, allParticipatingIdle };
};

const readResult: Read<CheckinResult> = recordInSnakeCase({
  checkedIn: Boolean,
  alreadyChecked: Boolean,
  currentStreakDays: number,
  baseXpAwarded: number,
  bonusXpAwarded: number,
  totalXpAwarded: number,
  message: text,
  participatingLexiconCount: number,
  manualCheckinAllowed: Boolean,
});

/** Without a month: the current one. */
export async function getCheckinCalendar(year?: number, month?: number): Promise<CheckinCalendar> {
  const now = new Date();
  const params = { year: year || now.getFullYear(), month: month || now.getMonth() + 1 };
  const answer = await compatClient.get("/v1/user/gamification/checkin-calendar", { params });
  return answeredData(answer, "Failed to load checkin calendar", readCalendar);
}

export const performWordCheckin = async (): Promise<CheckinResult> =>
  answeredData(await compatClient.post("/word/checkin"), "Checkin failed", readResult);

/** A refusal carries an `errorCode`. */
export async function repairCheckin(date = ""): Promise<CheckinRepairResult> {
  const answer = await compatClient.post("/v1/user/gamification/checkin/repair", { date: date.trim() });
  return answeredData(answer, "Repair check-in failed", recordInSnakeCase(MONTH));
}
