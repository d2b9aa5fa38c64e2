import { listOf, number, optional, type Read, record, text } from "@/data/answer";
import { directClient } from "@/data/http";
import { entryOf } from "@/services/entryOf";
import { asRecord } from "@/services/isRecord";
import {
  type BadgeCategory,
  type BadgeCategorySeries,
  type BadgeLine,
  type NewlyUnlockedBadge,
  readBadgeCategory,
  readBadgeLine,
  readNewlyUnlockedBadge,
  readSeries,
} from "./badges";
import { type LocalisedText, localisedText, resolveEnglishText } from "./localisedText";

/** The learner's standing. Names are English first; screens look into the maps beside them for other languages. */
export interface GamificationProfile {
  xpTotal: number;
  currentStreakDays: number;
  knownWords: number;
  familiarWords: number;
  masteredWords: number;
  vocabularyTotal: number;
  vocabularyWeeklyDelta: number;
  level: GamificationLevel;
  /** of all zones */
  badgeLines: BadgeLine[];
  /** the latest one, until it was celebrated */
  newlyUnlockedBadge?: NewlyUnlockedBadge;
  badgeCategories: BadgeCategory[];
  badgeCategorySeries: BadgeCategorySeries[];
  invite: GamificationInvite;
}

export interface GamificationLevel {
  currentLevel: number;
  /** The answer did not name the level: it says nothing about how far the learner has come. */
  isUnknown: boolean;
  currentTitleName: string;
  currentTitleI18n?: LocalisedText;
  /** 0: there is none */
  nextLevel: number;
  nextTitleName: string;
  nextTitleI18n?: LocalisedText;
  breakthroughSloganI18n?: LocalisedText;
  /** of a breakthrough level */
  tasks: LevelTask[];
  /** within the level */
  xpProgress: { current: number; target: number };
  /** How many of the tasks open the next level; 0: all. */
  requiredCount: number;
  completedTaskCount: number;
  totalTaskCount: number;
  /** Asks for its tasks besides the XP. */
  isBreakthrough: boolean;
  isLegend: boolean;
  currentLevelRepairCardReward: number;
  nextLevelRepairCardReward: number;
  nextBreakthroughPreview?: BreakthroughPreview;
}

export interface LevelTask {
  /** such as "KNOWN_WORD_TOTAL" */
  metric: string;
  taskLabel: string;
  current: number;
  target: number;
  progressPercent: number;
  completed: boolean;
}

export interface BreakthroughPreview {
  level: number;
  titleName: string;
  titleI18n?: LocalisedText;
  requiredCount: number;
  completedTaskCount: number;
  totalTaskCount: number;
  tasks: LevelTask[];
}

export interface GamificationInvite {
  code: string;
  link: string;
  /** friends whose invitation is complete */
  invitedCount: number;
  pendingCount: number;
  rewardRule: string;
  /** The learner joined through somebody's invite, with this code. */
  bound: boolean;
  boundInviteCode: string;
  inviterName: string;
  inviterAvatar: string;
  rewardStatus: string;
  /** towards what completes the invitation */
  milestoneProgress: number;
  milestoneTarget: number;
}

const METRIC_LABELS: Record<string, string> = {
  INVITE_TOTAL: "Invited Friends",
  KNOWN_WORD_TOTAL: "Known Words",
  MASTERED_WORD_TOTAL: "Mastered Words",
  CURRENT_STREAK_DAYS: "Current Streak Days",
};

export const resolveMetricLabel = (metric: string, serverLabel = "") =>
  entryOf(METRIC_LABELS, metric) || serverLabel || metric;

const readLevelTask: Read<LevelTask> = (value) => {
  const task = record({
    metric: text,
    taskLabel: text,
    current: number,
    target: number,
    progressPercent: number,
    completed: Boolean,
  })(value);
  return { ...task, taskLabel: resolveMetricLabel(task.metric, task.taskLabel) };
};

const levelTasks = {
  requiredCount: number,
  completedTaskCount: number,
  totalTaskCount: number,
  tasks: listOf(readLevelTask),
};

const readPreview: Read<BreakthroughPreview> = (value) => {
  const preview = record({ level: number, titleName: text, titleI18n: localisedText, ...levelTasks })(value);
  return { ...preview, titleName: resolveEnglishText(preview.titleI18n, preview.titleName) };
};

const readLevel = block((value): GamificationLevel => {
  const level = record({
    currentLevel: number,
    currentTitleName: text,
    currentTitleI18n: localisedText,
    nextLevel: number,
    nextTitleName: text,
    nextTitleI18n: localisedText,
    breakthroughSloganI18n: localisedText,
    xpProgress: block(record({ current: number, target: number })),
    isBreakthrough: Boolean,
    isLegend: Boolean,
    currentLevelRepairCardReward: number,
    nextLevelRepairCardReward: number,
    nextBreakthroughPreview: optional(readPreview),
    ...levelTasks,
  })(value);
  return {
    ...level,
    currentLevel: level.currentLevel || 1,
    isUnknown: !level.currentLevel,
    currentTitleName: resolveEnglishText(level.currentTitleI18n, level.currentTitleName || "Level 1"),
    nextTitleName: resolveEnglishText(level.nextTitleI18n, level.nextTitleName),
  };
});

const readInvite: Read<GamificationInvite> = block(
  record({
    code: text,
    link: text,
    invitedCount: number,
    pendingCount: number,
    rewardRule: text,
    bound: Boolean,
    boundInviteCode: text,
    inviterName: text,
    inviterAvatar: text,
    rewardStatus: text,
    milestoneProgress: number,
    milestoneTarget: number,
  }),
);

const readProfile: Read<GamificationProfile> = (value) => {
  const profile = record({
    xpTotal: number,
    currentStreakDays: number,
    knownWords: number,
    familiarWords: number,
    masteredWords: number,
    vocabularyTotal: optional(number),
    vocabularyWeeklyDelta: number,
    level: readLevel,
    badgeLines: listOf(readBadgeLine),
    newlyUnlockedBadge: optional(readNewlyUnlockedBadge),
    badgeCategories: listOf(readBadgeCategory),
    badgeCategorySeries: listOf(readSeries),
    invite: readInvite,
  })(value);
  const { familiarWords, masteredWords, vocabularyTotal = familiarWords + masteredWords } = profile;
  return { ...profile, vocabularyTotal };
};

/** A block that is always there: without one every field has its default. */
function block<T>(read: Read<T>): Read<T> {
  return (value) => read(asRecord(value));
}

export async function getProfileGamificationData(): Promise<GamificationProfile> {
  return readProfile((await directClient.get("/front/gamification/v1/profile")).data);
}
