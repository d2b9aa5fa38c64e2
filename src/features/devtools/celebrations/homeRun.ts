import type { NavigationProp } from "@react-navigation/native";
import { create } from "zustand";
import { onSignOutCleanUp } from "@/data/signOut";
import { VOICE_PREVIEW_PARAM, VOICE_PREVIEW_ROUTES } from "@/features/devtools/voicePreview/scenarios";
import { useCelebrationStore } from "@/features/progress/celebrations/celebrationStore";
import { requestTaskRevealBaselineReset } from "@/features/progress/celebrations/revealBaseline";
import type { CelebrationMode } from "@/features/progress/celebrations/rules";
import {
  buildWeeklyCard,
  isWeeklyEmpty,
  lastUtcWeekStart,
  weeklyCardEnabled,
  weeklyCardWeight,
} from "@/features/progress/celebrations/weeklyCard";
import { useDevFlagsStore } from "@/features/progress/devFlags";
import type { GamificationToday } from "@/features/progress/todayApi";
import { systemClock } from "@/platform/clock";
import { navigationRef, type RootRoutes } from "@/routes";
import { type CelebrationHomeScript, findCelebrationHomeScenario } from "./homeScenarios";
import { buildToday } from "./madeUpToday";
import { WEEKLY_FIXTURES, weeklySummary } from "./madeUpWeeks";
import { currentRealToday, dropPinnedToday, pinToday, releaseToday } from "./pinnedToday";
import { clearRecordsKeepingWeekly } from "./records";

/** From the beginning of a script, in ms. */
const AFTER_AT = 800;
const WEEKLY_AT = 500;
const RESTORE_AT = 10_000;
/** So long the weekly card waits for a perfect day to show. */
const PERFECT_DAY_PATIENCE = 2600;

const WEEK = 604_800_000;

export interface CelebrationDebugRun {
  /** of its scenario */
  id: string;
  /** another one for every start */
  runId: number;
  /** what is to be expected */
  note: string | null;
  /** The real day is back. */
  restored: boolean;
}

/** The scripted celebration that is shown, if any. */
export const useCelebrationDebugRunStore = create<{ active: CelebrationDebugRun | null }>()(() => ({
  active: null,
}));
const { getState, setState } = useCelebrationDebugRunStore;

let lastRunId = 0;
/** What calls off the rest of the script. */
const ends: (() => void)[] = [];

const at = (ms: number, step: () => void) => ends.push(systemClock.after(ms, step));

function cancelRun() {
  for (const end of ends.splice(0)) end();
}

/** Plays a celebration on the real Home with a made-up day. Nothing reaches the server. */
export function runCelebrationHomeScenario(id: string): void {
  const script = findCelebrationHomeScenario(id)?.script;
  if (!script || !navigationRef.isReady()) return;
  cancelRun();
  useCelebrationStore.getState().resetForDebug();
  const mode = useDevFlagsStore.getState().celebrationMode;
  lastRunId += 1;
  const runId = lastRunId;
  setState({ active: { id, runId, note: noteFor(script, mode), restored: false } });
  const real = currentRealToday();
  void clearRecordsKeepingWeekly().then(() => {
    if (isShown(runId)) startScript(script, runId, mode, real);
  });
}

const isShown = (runId: number) => getState().active?.runId === runId;

const noteFor = ({ note }: CelebrationHomeScript, mode: CelebrationMode) =>
  mode === "off" ? "结算反馈 = 关闭：现网表现，不放庆祝" : (note?.(mode) ?? null);

function startScript(
  { today, weekly, weeklyAfterPerfect, startOnWordbook, goHomeAtMs = 3800 }: CelebrationHomeScript,
  runId: number,
  mode: CelebrationMode,
  real: GamificationToday | undefined,
) {
  if (startOnWordbook) goWordbook();
  if (today) {
    requestTaskRevealBaselineReset();
    pinToday(buildToday(today.before, real));
    at(AFTER_AT, () => pinToday(buildToday(today.after, real)));
  }
  if (startOnWordbook) at(goHomeAtMs, goHome);
  else goHome();
  if (weekly && weeklyCardEnabled(mode)) {
    if (weeklyAfterPerfect) at(AFTER_AT, () => enqueueWeeklyAfterPerfect(weekly));
    else at(WEEKLY_AT, () => enqueueWeekly(weekly));
  }
  at(RESTORE_AT, () => {
    releaseToday();
    void clearRecordsKeepingWeekly();
    setState(({ active }) => (active?.runId === runId ? { active: { ...active, restored: true } } : {}));
  });
}

/** It asks no record and takes none: the card comes on any day, as often as it is wanted. */
function enqueueWeekly(kind: NonNullable<CelebrationHomeScript["weekly"]>) {
  if (kind === "dup") return;
  const now = Date.now();
  const weekStart = lastUtcWeekStart(now);
  const { last, before } = WEEKLY_FIXTURES[kind];
  const summary = weeklySummary(weekStart, last);
  if (isWeeklyEmpty(summary)) return;
  const card = buildWeeklyCard(summary, before && weeklySummary(lastUtcWeekStart(now - WEEK), before));
  if (!weeklyCardWeight(card.checkinDays)) return;
  useCelebrationStore
    .getState()
    .enqueueOverlay({ kind: "weekly", id: `debug-weekly-${now}`, payload: { card, weekStart } });
}

/** Perfect days show only in the mode "ui"; without one the card comes after a while. */
function enqueueWeeklyAfterPerfect(kind: NonNullable<CelebrationHomeScript["weekly"]>) {
  let isDone = false;
  const finish = () => {
    isDone = true;
    unsubscribe();
  };
  const enqueue = () => {
    if (isDone) return;
    finish();
    enqueueWeekly(kind);
  };
  const look = () => {
    const { activeOverlay, overlayQueue } = useCelebrationStore.getState();
    if ([activeOverlay, ...overlayQueue].some((overlay) => overlay?.kind === "perfectDay")) enqueue();
  };
  const unsubscribe = useCelebrationStore.subscribe(look);
  ends.push(finish);
  look();
  at(PERFECT_DAY_PATIENCE, enqueue);
}

/** Gives the real day back. With `returnToDebug` the developer is back where scenarios are started. */
export function stopCelebrationHomeScenario({ returnToDebug = false } = {}): void {
  const { active } = getState();
  cancelRun();
  releaseToday();
  if (active) {
    useCelebrationStore.getState().resetForDebug();
    if (!active.restored) void clearRecordsKeepingWeekly();
  }
  setState({ active: null });
  if (returnToDebug) returnToDebugScreen();
}

/** Plays a celebration in a call that nobody holds. */
export function launchCelebrationCallScenario(
  navigation: Pick<NavigationProp<RootRoutes>, "navigate">,
  id: string,
): void {
  stopCelebrationHomeScenario();
  navigation.navigate(VOICE_PREVIEW_ROUTES.realtime, { [VOICE_PREVIEW_PARAM]: id });
}

onSignOutCleanUp(() => {
  cancelRun();
  dropPinnedToday();
  setState({ active: null });
});

// Both go back to their tab rather than opening it anew.
const pop = true;

function goHome() {
  if (!navigationRef.isReady()) return;
  navigationRef.navigate("Main", { screen: "HomeTab", params: { screen: "Home", pop } }, { pop });
}

function goWordbook() {
  if (!navigationRef.isReady()) return;
  navigationRef.navigate("Main", { screen: "ReviewTab", params: { screen: "Review", pop } }, { pop });
}

function returnToDebugScreen() {
  if (!navigationRef.isReady()) return;
  navigationRef.navigate("Debug", undefined, { pop: true });
  navigationRef.navigate("DebugCelebration");
}
