/*
 * Holds the answers that the guide offers, as plain lists that pair a stored value with the
 * message key of its label. The labels are keys and not text, so they are translated where they
 * are shown. The values travel further: learner.ts builds the profile from them, so renaming one
 * changes what is sent and not just what is seen.
 */
import type { LucideIcon } from "lucide-react-native";
import BookOpen from "lucide-react-native/icons/book-open";
import Headphones from "lucide-react-native/icons/headphones";
import Mic from "lucide-react-native/icons/mic";
import SpellCheck from "lucide-react-native/icons/spell-check";
import type { AssessmentKind } from "@/features/levelTests/assessment/types";
import type { MessageKey } from "@/i18n/messages";

export interface Choice<Value extends string | number = string> {
  value: Value;
  label: MessageKey;
}

/**
 * The value exam is also compared in isGoalComplete, which then asks for an exam code as well.
 */
export const GOALS: Choice[] = [
  { value: "exam", label: "guide_goal_exam" },
  { value: "work_study", label: "guide_goal_work_study" },
  { value: "media", label: "guide_goal_media" },
  { value: "speaking", label: "guide_goal_speaking" },
  { value: "interest", label: "guide_goal_interest" },
];

const CHINESE_EXAMS: Choice[] = [
  { value: "cet4", label: "guide_exam_cet4" },
  { value: "cet6", label: "guide_exam_cet6" },
  { value: "kaoyan", label: "guide_exam_kaoyan" },
];
const WORLD_EXAMS: Choice[] = [
  { value: "toefl", label: "guide_exam_toefl" },
  { value: "ielts", label: "guide_exam_ielts" },
  { value: "gre", label: "guide_exam_gre" },
];

/**
 * examsFor gives this full list to locales that begin with zh, whatever their case: zh-CN yields
 * six exams, en the three of WORLD_EXAMS.
 */
export const EXAMS = [...CHINESE_EXAMS, ...WORLD_EXAMS];

/** Some exams are taken in China only. */
export const examsFor = (supportLocale = "") =>
  supportLocale.toLowerCase().startsWith("zh") ? EXAMS : WORLD_EXAMS;

/** In minutes a week, though asked for a day. */
export const TIMES: Choice<number>[] = [
  { value: 90, label: "guide_time_lt15" },
  { value: 180, label: "guide_time_1530" },
  { value: 315, label: "guide_time_3060" },
  { value: 480, label: "guide_time_gt60" },
];

/**
 * learnerFrom walks this list to find the skills without a level, so its order is also the order
 * of prefilled.
 */
export const SKILLS: Choice<AssessmentKind>[] = [
  { value: "vocab", label: "assessment_vocab_title" },
  { value: "reading", label: "assessment_reading_title" },
  { value: "listening", label: "assessment_listening_title" },
  { value: "speaking", label: "assessment_speaking_title" },
];

/**
 * Being a full Record, this fails to compile when a new AssessmentKind has no icon.
 */
export const SKILL_ICONS: Record<AssessmentKind, LucideIcon> = {
  vocab: SpellCheck,
  reading: BookOpen,
  listening: Headphones,
  speaking: Mic,
};

/** What learners may say of themselves. */
export const SELF_BANDS = ["a2", "b1", "b2", "c1"] as const;

/**
 * A suggested goal may lie outside this list. A plan with 15 keeps 15 in the choice, though no
 * option here equals it.
 */
export const DAILY_WORDS = [10, 20, 25, 30];

/** In days from one lesson to the next. */
export const FREQUENCIES: Choice<number>[] = [
  { value: 3, label: "guide_freq_2" },
  { value: 2, label: "guide_freq_3" },
  { value: 1, label: "guide_freq_7" },
];

/**
 * Gives undefined for a value that is not on the list, so callers must cope with a missing label.
 */
export const labelOf = <Value extends string | number>(choices: readonly Choice<Value>[], value: Value) =>
  choices.find((choice) => choice.value === value)?.label;
