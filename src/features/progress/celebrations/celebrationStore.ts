import { create } from "zustand";
import { onSignOutCleanUp } from "@/data/signOut";
import type { LessonEgg, PlanDoneStats } from "./planCelebration";
import type { CelebrationWeight } from "./rules";
import type { WeeklyCard } from "./weeklyCard";

/** The key point of the running call that was celebrated last. */
interface LastPointXp {
  pointId: number;
  xp: number;
  /** rises each time, so that an equal point can be shown anew */
  token: number;
}

/** The lesson that was finished in the running call. */
export interface SessionLesson {
  /** 0 when nothing names it */
  lessonId: number;
  ordinal: number;
  name: string;
  /** null until it is known */
  xp: number | null;
  egg: LessonEgg | null;
  planDone: boolean;
}

export interface PerfectDayPayload {
  dayKey: string;
  taskCount: number;
  taskXp: number;
  perfectXp: number;
  checkinXp: number;
  totalXp: number;
  /** as it was granted */
  weight: CelebrationWeight;
}

export type CelebrationOverlay = {
  /** An overlay that waits or shows is not queued again. */
  id: string;
  /** It shows no earlier than this. */
  readyAt?: number;
} & (
  | { kind: "perfectDay"; payload: PerfectDayPayload }
  | { kind: "milestone"; payload: { days: number } }
  | { kind: "weekly"; payload: { card: WeeklyCard; weekStart: string } }
);

/** Who comes first when several wait. */
const OVERLAY_PLACES: Record<CelebrationOverlay["kind"], number> = { perfectDay: 1, milestone: 2, weekly: 3 };

interface CelebrationState {
  lastPointXp: LastPointXp | null;
  sessionLesson: SessionLesson | null;
  planDoneStats: PlanDoneStats | null;
  /** What happened elsewhere is shown when the learner is back on Home. */
  homeFocused: boolean;
  overlayQueue: CelebrationOverlay[];
  activeOverlay: CelebrationOverlay | null;
  /** rises with every overlay that has gone */
  overlaySeq: number;
  setLastPointXp(pointId: number, xp: number): void;
  recordSessionLesson(lesson: SessionLesson, planDone?: PlanDoneStats): void;
  /** What is found out later counts only for its own lesson. */
  setSessionLessonXp(lessonId: number, xp: number): void;
  endCallSession(): void;
  setHomeFocused(homeFocused: boolean): void;
  enqueueOverlay(overlay: CelebrationOverlay): void;
  activateNextOverlay(): void;
  dismissOverlay(): void;
  resetForDebug(): void;
}

const noCall = { lastPointXp: null, sessionLesson: null, planDoneStats: null };
const noOverlays = { overlayQueue: [], activeOverlay: null };

/** Where those who find something to celebrate and the screens that show it meet. In memory only. */
export const useCelebrationStore = create<CelebrationState>()((set) => ({
  ...noCall,
  ...noOverlays,
  homeFocused: false,
  overlaySeq: 0,
  setLastPointXp: (pointId, xp) =>
    set(({ lastPointXp }) => ({ lastPointXp: { pointId, xp, token: (lastPointXp?.token ?? 0) + 1 } })),
  recordSessionLesson: (sessionLesson, planDoneStats) =>
    set({ sessionLesson, planDoneStats: planDoneStats ?? null }),
  setSessionLessonXp: (lessonId, xp) =>
    set(({ sessionLesson }) =>
      sessionLesson?.lessonId === lessonId ? { sessionLesson: { ...sessionLesson, xp } } : {},
    ),
  endCallSession: () => set(noCall),
  setHomeFocused: (homeFocused) => set({ homeFocused }),
  enqueueOverlay: (overlay) =>
    set((state) => {
      const known = [state.activeOverlay, ...state.overlayQueue];
      if (known.some((one) => one?.id === overlay.id)) return state;
      const place = ({ kind }: CelebrationOverlay) => OVERLAY_PLACES[kind];
      return {
        overlayQueue: [...state.overlayQueue, overlay].sort((one, other) => place(one) - place(other)),
      };
    }),
  activateNextOverlay: () =>
    set((state) => {
      const [next, ...overlayQueue] = state.overlayQueue;
      return state.activeOverlay || !next ? state : { activeOverlay: next, overlayQueue };
    }),
  dismissOverlay: () => set(({ overlaySeq }) => ({ activeOverlay: null, overlaySeq: overlaySeq + 1 })),
  resetForDebug: () => set(({ overlaySeq }) => ({ ...noCall, ...noOverlays, overlaySeq: overlaySeq + 1 })),
}));

// What one learner has earned is nothing for the next one.
onSignOutCleanUp(() => useCelebrationStore.getState().resetForDebug());
