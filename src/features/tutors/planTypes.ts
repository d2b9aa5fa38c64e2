export interface LessonPoint {
  id: number;
  content: string;
  status: "done" | "pending";
}

export interface PlanLesson {
  id: number;
  /** from 1, also the number that is shown */
  sortOrder: number;
  name: string;
  /** Empty while the lesson is still being written. */
  focus: string;
  scenario: string;
  status: "done" | "in_progress" | "scheduled";
  scheduledAt?: string;
  /** the learner's day, such as "2027-03-01" */
  plannedDate?: string;
  localDate?: string;
  completedAt?: string;
  lessonPoints?: LessonPoint[];
}

interface LessonProgress {
  current: number;
  total: number;
}

type DailyLessonStatus = "in_progress" | "completed_today" | "none";

export interface LivePlan {
  planId: number;
  /** Only an "active" or "completed" plan is shown. */
  status: string;
  title: string;
  goal: string;
  totalLessons: number;
  /** percent */
  progress: number;
  /** Its lessons are being written or changed. */
  generating: boolean;
  lessonProgress?: LessonProgress | null;
  dailyLessonStatus?: DailyLessonStatus | null;
  currentLessonId?: number | null;
  nextLessonId?: number | null;
}

/** A plan as it stands now. What `plan` says as well counts there first. */
export interface PlanCardData {
  planId: number;
  plan: LivePlan;
  lessons: PlanLesson[];
  lessonProgress?: LessonProgress | null;
  dailyLessonStatus?: DailyLessonStatus | null;
  currentLessonId?: number | null;
  nextLessonId?: number | null;
}

export interface PlanChange {
  /** A snapshot tells of nothing new. */
  kind: "enter" | "point_done" | "lesson_done" | "snapshot";
  lessonId?: number;
  pointId?: number;
  lessonName?: string;
  completedName?: string;
  nextName?: string;
  /** such as "3/10" */
  progress?: string;
  /** The plan's last lesson is done. */
  isFinal?: boolean;
}

/** What a voice server sends about the plan during a conversation. */
export interface PlanCardPayload {
  card: "plan";
  learningSpaceId: number;
  personaKey: string;
  data: PlanCardData;
  change?: PlanChange;
}

export interface PlanChangeEvent {
  id: number;
  change: PlanChange;
}
