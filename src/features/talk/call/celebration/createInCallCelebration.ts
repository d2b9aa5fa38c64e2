import type { BoardRect } from "@/features/progress/celebrations/boardBurst";
import { placeBoardBurst } from "@/features/progress/celebrations/boardBurst";
import type { SessionLesson } from "@/features/progress/celebrations/celebrationStore";
import type { CelebrationBurst } from "@/features/progress/celebrations/createCelebrationService";
import {
  consecutiveLessonDays,
  interpretPlanChange,
  isPerfectLessonInSession,
  type LessonEgg,
  type PlanCelebration,
  type PlanDoneStats,
  resolveLessonEgg,
} from "@/features/progress/celebrations/planCelebration";
import {
  type CelebrationTier,
  type CelebrationWeight,
  celebrationKeys,
  celebrationKeyTtlMs,
  tierForWeight,
} from "@/features/progress/celebrations/rules";
import type { CelebrationSettings } from "@/features/progress/celebrations/settings";
import type { PlanCardData, PlanChange, PlanChangeEvent } from "@/features/tutors/planTypes";
import { type Clock, sleep } from "@/platform/clock";
import { createCallXp, type XpEntry } from "./callXp";

/** Stands in for the server in a preview. */
export interface CelebrationPreview {
  /** null: no experience is told of at all */
  xpPerPoint?: number | null;
  egg?: LessonEgg | null;
  rareHit?: boolean;
}

/** What the banner says, before it is put into words. */
export interface LessonNews {
  celebration: PlanCelebration;
  planTitle: string;
  planDone: PlanDoneStats | null;
  egg: LessonEgg | null;
  pointCount: number;
  lessonDays: number;
  xp: number | undefined;
}

interface Surroundings {
  clock: Clock;
  settings(): CelebrationSettings;
  claimSessionOnce(key: string): boolean;
  claimOnce(key: string, ttlMs?: number): Promise<boolean>;
  claimWeight(
    requested: CelebrationWeight,
    options: { preview: boolean; settings: CelebrationSettings },
  ): CelebrationWeight;
  haptic(tier: CelebrationTier, settings: CelebrationSettings, options: { inCall: boolean }): void;
  measureBoard(): Promise<BoardRect | null>;
  emit(burst: CelebrationBurst, settings: CelebrationSettings): void;
  /** the newest entries first */
  readXpLedger(count: number): Promise<XpEntry[]>;
  countLifetimeLessons(): Promise<number>;
  store: {
    setLastPointXp(pointId: number, xp: number): void;
    recordSessionLesson(lesson: SessionLesson, planDone?: PlanDoneStats): void;
    setSessionLessonXp(lessonId: number, xp: number): void;
  };
  window(): { height: number; fallback: { x: number; y: number } };
  showBanner(news: LessonNews): void;
  preview?: CelebrationPreview;
}

interface PlanState {
  data: PlanCardData | null;
  changeEvents: readonly PlanChangeEvent[];
  nextChangeEventID: number;
}

const LESSON_DELAY_MS = 450;
const XP_PATIENCE_MS = 600;
const EGG_PALETTES = { perfect: "gold", dawn: "dawn", night: "night" } as const;

/** Celebrates what is mastered in a call, each thing once. After the end of the call it leaves no trace any more. */
export function createInCallCelebration(surroundings: Surroundings, begun: PlanState) {
  const { clock, settings, store, preview } = surroundings;
  const isPreview = preview !== undefined;
  const inCall = !isPreview;
  let watermark = begun.nextChangeEventID - 1;
  let hasEnded = false;
  let lessonCount = 0;
  let lifetimeBefore: number | null = null;
  const seenPoints = new Map<number, Set<number>>();
  const previewClaims = new Set<string>();

  const xp = createCallXp(surroundings.readXpLedger, preview);
  if (!isPreview && settings().mode === "ui") {
    void xp.begin();
    surroundings.countLifetimeLessons().then(
      (count) => {
        lifetimeBefore = count;
      },
      () => {},
    );
  }

  function claimInPreview(key: string) {
    const isFirst = !previewClaims.has(key);
    previewClaims.add(key);
    return isFirst;
  }

  async function celebratePoint({ pointId }: PlanCelebration, current: CelebrationSettings) {
    if (pointId !== null) {
      const key = celebrationKeys.point(pointId);
      if (!(isPreview ? claimInPreview(key) : surroundings.claimSessionOnce(key))) return;
    }
    surroundings.haptic("T1", current, { inCall });
    if (current.mode !== "ui" || pointId === null) return;
    const earned = await xp.read(1);
    if (!hasEnded && earned.point !== undefined) store.setLastPointXp(pointId, earned.point);
  }

  async function claimLesson({ kind, planId, lessonId }: PlanCelebration) {
    const isPlan = kind === "plan";
    if (!isPlan && !lessonId) return true;
    const key = isPlan ? celebrationKeys.plan(planId) : celebrationKeys.lesson(lessonId ?? 0);
    if (isPreview) return claimInPreview(key);
    return surroundings.claimOnce(key, isPlan ? celebrationKeyTtlMs.plan : celebrationKeyTtlMs.lesson);
  }

  function eggOf(seen: number, count: number, lessons: PlanCardData["lessons"], mode: string) {
    if (preview && "egg" in preview) return preview.egg ?? null;
    const egg = resolveLessonEgg({
      perfectInSession: isPerfectLessonInSession(seen, count),
      lifetimeLessons: lifetimeBefore === null ? null : lifetimeBefore + lessonCount,
      consecutiveLessonDays: consecutiveLessonDays(lessons, clock.now()),
      localHour: new Date(clock.now()).getHours(),
    });
    return mode === "fx" && egg === "first" ? null : egg;
  }

  async function celebrateLesson(
    celebration: PlanCelebration,
    data: PlanCardData,
    current: CelebrationSettings,
  ) {
    if (!(await claimLesson(celebration)) || hasEnded) return;
    lessonCount += 1;
    const { lessonId, pointId } = celebration;
    const isPlan = celebration.kind === "plan";
    const lessons = data.lessons ?? [];
    const pointCount = lessons.find(({ id }) => id === lessonId)?.lessonPoints?.length ?? 0;
    const seen = seenPoints.get(lessonId ?? 0)?.size ?? 0;
    const egg = isPlan ? null : eggOf(seen, pointCount, lessons, current.mode);
    const planDone = isPlan
      ? {
          lessons: celebration.totalLessons,
          points: celebration.totalPoints,
          spanDays: celebration.spanDays,
        }
      : null;
    store.recordSessionLesson(
      {
        lessonId: lessonId ?? 0,
        ordinal: celebration.lessonOrdinal,
        name: celebration.lessonName,
        xp: null,
        egg,
        planDone: isPlan,
      },
      planDone ?? undefined,
    );

    const reading = current.mode === "ui" ? xp.read(Math.max(pointCount, seen)) : Promise.resolve(xp.NONE);
    const telling = reading.then((earned) => {
      if (hasEnded) return earned;
      if (earned.point !== undefined && pointId !== null) store.setLastPointXp(pointId, earned.point);
      if (earned.call !== undefined) store.setSessionLessonXp(lessonId ?? 0, earned.call);
      return earned;
    });

    await sleep(clock, LESSON_DELAY_MS);
    if (hasEnded) return;
    const now = settings();
    const tier = tierForWeight(
      surroundings.claimWeight(isPlan ? "heavy" : "mid", { preview: isPreview, settings: now }),
    );
    surroundings.haptic(tier ?? "T1", now, { inCall });
    if (tier) {
      const board = await surroundings.measureBoard();
      if (hasEnded) return;
      const { height, fallback } = surroundings.window();
      const own = egg && egg in EGG_PALETTES ? EGG_PALETTES[egg as keyof typeof EGG_PALETTES] : undefined;
      const isRare = !isPlan && preview?.rareHit;
      surroundings.emit(
        {
          tier,
          region: "top",
          ...placeBoardBurst(board, height, fallback),
          palette: isPlan ? "gold" : own,
          ...(isRare && { goldOrvo: {} }),
        },
        now,
      );
    }
    if (now.mode !== "ui") return;
    const patience = sleep(clock, XP_PATIENCE_MS).then(() => xp.NONE);
    const earned = await Promise.race([telling, patience]);
    if (hasEnded) return;
    surroundings.showBanner({
      celebration,
      planTitle: data.plan?.title ?? "",
      planDone,
      egg,
      pointCount,
      lessonDays: consecutiveLessonDays(lessons, clock.now()),
      xp: earned.call,
    });
  }

  async function celebrate(change: PlanChange, data: PlanCardData | null) {
    const current = settings();
    const celebration = current.mode === "off" ? null : interpretPlanChange(change, data);
    if (!celebration || !data) return;
    const { lessonId, pointId } = celebration;
    if (lessonId !== null) {
      seenPoints.set(lessonId, (seenPoints.get(lessonId) ?? new Set()).add(pointId ?? -1));
    }
    if (celebration.kind === "point") await celebratePoint(celebration, current);
    else await celebrateLesson(celebration, data, current);
  }

  return {
    /** Told of every change of the plan's store. */
    follow({ changeEvents, data, nextChangeEventID }: PlanState) {
      // The numbers begin anew when the store is cleared.
      if (nextChangeEventID <= watermark) watermark = 0;
      const fresh = changeEvents.filter(({ id }) => id > watermark);
      watermark = fresh.at(-1)?.id ?? watermark;
      for (const { change } of fresh) void celebrate(change, data);
    },
    end() {
      hasEnded = true;
    },
  };
}
