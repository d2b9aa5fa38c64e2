import { useEffect, useRef } from "react";
import { create } from "zustand";
import { anyRecord, listOf, optional, text } from "@/data/answer";
import { onNewLanguages } from "@/data/newLanguages";
import { queryClient } from "@/data/queryClient";
import { queryKeys } from "@/data/queryKeys";
import { onSignOutCleanUp } from "@/data/signOut";
import { refreshProgress } from "@/features/progress/refreshProgress";
import type {
  LivePlan,
  PlanCardData,
  PlanCardPayload,
  PlanChange,
  PlanChangeEvent,
  PlanLesson,
} from "./planTypes";

type LiveCard = Pick<PlanCardPayload, "data" | "change"> & Partial<PlanCardPayload>;

interface LearningPlanState {
  /** null: no plan is known */
  data: PlanCardData | null;
  /** the tutor whose plan it is, as far as is known */
  personaKey: string | null;
  change: PlanChange | null;
  /** What has happened and was not consumed yet. The numbers rise by one, and begin anew when the store is cleared. */
  changeEvents: PlanChangeEvent[];
  loading: boolean;
  error: string | null;
  planBoardOpen: boolean;
  nextChangeEventID: number;
}

interface LearningPlanStore extends LearningPlanState {
  /** Whoever calls it has made sure that the card belongs to the running conversation. */
  applyLiveCard(card: LiveCard, options?: { autoOpen?: boolean | null }): void;
  consumeChangeEventsThrough(id: number): void;
  /** Puts a plan in place without telling of a change. */
  hydrate(data: PlanCardData | null): void;
  setLoading(loading: boolean): void;
  setError(error: string | null): void;
  setPlanBoardOpen(planBoardOpen: boolean): void;
  clear(): void;
}

const nothing: LearningPlanState = {
  data: null,
  personaKey: null,
  change: null,
  changeEvents: [],
  loading: false,
  error: null,
  planBoardOpen: false,
  nextChangeEventID: 1,
};

function readPlan(value: unknown): LivePlan {
  const plan = anyRecord(value) as unknown as LivePlan;
  return { ...plan, title: text(plan.title) };
}

function readLesson(value: unknown): PlanLesson {
  const lesson = anyRecord(value) as unknown as PlanLesson;
  const lessonPoints = optional(listOf(anyRecord))(lesson.lessonPoints) as PlanLesson["lessonPoints"];
  return { ...lesson, lessonPoints };
}

/** As it was sent, except for what no view could draw, such as null in place of a lesson. */
const readPlanData = (data: PlanCardData): PlanCardData => ({
  ...data,
  plan: optional(readPlan)(data.plan) as LivePlan,
  lessons: listOf(readLesson)(data.lessons),
});

/** Home, the history and the day's tasks tell of a new plan, of a lesson that is done, and of one that was put off. */
const isNewsElsewhere = (before: PlanCardData | null, { plan }: PlanCardData, change?: PlanChange) =>
  change?.kind === "lesson_done" ||
  before?.plan?.planId !== plan?.planId ||
  before?.plan?.dailyLessonStatus !== plan?.dailyLessonStatus;

/** The plan that a tutor goes through with the learner, as the last conversation left it. In memory only. */
export const useLearningPlanStore = create<LearningPlanStore>()((set, get) => ({
  ...nothing,
  applyLiveCard({ data, change, personaKey }, { autoOpen } = {}) {
    if (isNewsElsewhere(get().data, data, change)) {
      void queryClient.invalidateQueries({ queryKey: queryKeys.voice.planHistory() });
      void refreshProgress();
    }
    set((state) => {
      const event = change && change.kind !== "snapshot" && { id: state.nextChangeEventID, change };
      return {
        data: readPlanData(data),
        personaKey: personaKey ?? null,
        change: change ?? null,
        changeEvents: event ? [...state.changeEvents, event] : state.changeEvents,
        loading: false,
        error: null,
        planBoardOpen: autoOpen || state.planBoardOpen,
        nextChangeEventID: state.nextChangeEventID + (event ? 1 : 0),
      };
    });
  },
  consumeChangeEventsThrough: (last) =>
    set(({ changeEvents }) => ({ changeEvents: changeEvents.filter(({ id }) => id > last) })),
  hydrate: (data) =>
    set(({ planBoardOpen }) => ({
      data,
      personaKey: null,
      change: null,
      changeEvents: [],
      loading: false,
      error: null,
      planBoardOpen: data !== null && planBoardOpen,
    })),
  setLoading: (loading) => set({ loading }),
  setError: (error) => set({ error, loading: false }),
  setPlanBoardOpen: (planBoardOpen) => set({ planBoardOpen }),
  clear: () => set(nothing),
}));

onSignOutCleanUp(() => useLearningPlanStore.getState().clear());
onNewLanguages(() => useLearningPlanStore.getState().clear());

/** The plan of a screen's tutor. Another tutor's plan is never shown, and goes when the screen changes its tutor. */
export function usePlanIndicator(personaKey?: string | null) {
  const { data: held, personaKey: owner, loading, error, clear } = useLearningPlanStore();
  const shownTutor = useRef(personaKey);
  useEffect(() => {
    if (shownTutor.current === personaKey) return;
    shownTutor.current = personaKey;
    // A conversation with the new tutor may run already, and have brought its plan.
    if (!personaKey || useLearningPlanStore.getState().personaKey !== personaKey) clear();
  }, [personaKey, clear]);

  const data = personaKey && owner && owner !== personaKey ? null : held;
  return {
    status: data?.plan ?? null,
    lessons: data?.lessons ?? [],
    lessonProgress: data?.plan?.lessonProgress ?? data?.lessonProgress ?? undefined,
    currentLessonId: data?.plan?.currentLessonId ?? data?.currentLessonId ?? null,
    dailyLessonStatus: data?.plan?.dailyLessonStatus ?? data?.dailyLessonStatus ?? undefined,
    loading,
    error,
    refresh: async () => data,
  };
}
