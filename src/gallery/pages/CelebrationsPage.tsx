/*
 * Sets off the app's celebrations by hand. Bursts are emitted to the celebration service and
 * played by the `CelebrationHost` at the end of the page, while overlays and the cards of finished
 * tasks are rendered from the page's own state. The tables above the component name the buttons,
 * so a new entry brings its own button.
 */
import { useState } from "react";
import { View } from "react-native";
import type { PerfectDayPayload } from "@/features/progress/celebrations/celebrationStore";
import type { CelebrationBurst } from "@/features/progress/celebrations/createCelebrationService";
import { CelebrationHost } from "@/features/progress/celebrations/hosts/CelebrationHost";
import { RevealCard } from "@/features/progress/celebrations/hosts/RevealCard";
import type { TaskReveal } from "@/features/progress/celebrations/hosts/taskReveals";
import { PerfectDaySheet } from "@/features/progress/celebrations/perfectDay/PerfectDaySheet";
import type { CelebrationLevel } from "@/features/progress/celebrations/rules";
import { emitCelebration } from "@/features/progress/celebrations/service";
import { getCelebrationSettings } from "@/features/progress/celebrations/settings";
import { StreakMilestoneOverlay } from "@/features/progress/celebrations/streak/StreakMilestoneOverlay";
import { WeeklyCelebrationCard } from "@/features/progress/celebrations/weekly/WeeklyCelebrationCard";
import { buildWeeklyCard, type WeekToCelebrate } from "@/features/progress/celebrations/weeklyCard";
import { ExamplePage, Examples } from "@/gallery/Examples";
import { AppButton } from "@/ui/controls/AppButton";
import { Chip } from "@/ui/controls/Chip";

/**
 * The key is the button's title. Region and style are named only where a burst departs from the
 * usual.
 */
const BURSTS: Record<string, CelebrationBurst> = {
  "A puff": { tier: "T1" },
  "A wave": { tier: "T2" },
  "A great wave": { tier: "T3" },
  "A splash at the top": { tier: "T2", region: "top" },
  "A great splash at the top": { tier: "T3", region: "top" },
  "Catch the golden one": { tier: "T2", goldOrvo: {} },
  "A puff of confetti": { tier: "T1", style: "A" },
  Confetti: { tier: "T2", style: "A" },
  "Much confetti": { tier: "T3", style: "A" },
};

/**
 * The total is not worked out but written down: 60 for the tasks, 30 for the perfect day and 10
 * for the check-in make 100. Change them together.
 */
const PERFECT_DAY: PerfectDayPayload = {
  dayKey: "2027-03-01",
  taskCount: 3,
  taskXp: 60,
  perfectXp: 30,
  checkinXp: 10,
  totalXp: 100,
  weight: "mid",
};

/**
 * Only the words read, the minutes and the check-in days differ from one week to another. The
 * minutes follow from the words: 2400 words give 120 minutes, 3200 give 160.
 */
const week = (readWords: number, checkinDays: number): WeekToCelebrate => ({
  weekRange: "3/1 - 3/7",
  kpis: [
    { key: "readWords", value: readWords },
    { key: "newWords", value: 42 },
    { key: "studyMinutes", value: readWords / 20 },
    { key: "checkinDays", value: checkinDays },
  ],
  practice: [{ key: "voice", count: 6 }],
  inputSources: [{ value: 9 }],
  wordCloud: [{ name: "tide", value: 12 }],
});

/**
 * A function instead of an element, so that an overlay is created only once it is opened and can
 * be handed the way to close it.
 */
type Overlay = (close: () => void) => React.ReactNode;

/**
 * "A full week" is built from two weeks, 3200 words on 7 days and 2400 on 5; "A week" has only the
 * latter.
 */
const OVERLAYS: Record<string, Overlay> = {
  "A perfect day": (close) => <PerfectDaySheet payload={PERFECT_DAY} onClose={close} />,
  "Three days in a row": (close) => <StreakMilestoneOverlay days={3} onClose={close} />,
  "A hundred days in a row": (close) => <StreakMilestoneOverlay days={100} onClose={close} />,
  "A week": (close) => <WeeklyCelebrationCard card={buildWeeklyCard(week(2400, 5))} onClose={close} />,
  "A full week": (close) => (
    <WeeklyCelebrationCard card={buildWeeklyCard(week(3200, 7), week(2400, 5))} onClose={close} />
  ),
};

/**
 * Each card is keyed by its `taskType`, or by its `kind` where it has none, so these must differ:
 * "reading", "feature" and "perfect". Only the perfect one is shown with a burst.
 */
const REVEALS: TaskReveal[] = [
  { kind: "task", taskType: "reading", xp: 20, remaining: 1, checkedIn: true, streakDays: 12 },
  {
    kind: "task",
    taskType: "feature",
    taskName: "WordSnap",
    xp: 10,
    remaining: 1,
    checkedIn: false,
    streakDays: 12,
  },
  { kind: "perfect", xp: 50, remaining: 0, checkedIn: false, streakDays: 12 },
];

/** All of it plays as it does in the app. */
export function CelebrationsPage() {
  // Goes into the settings of each burst, laid over the learner's own along with the mode "fx", so
  // the buttons do not depend on what was chosen for those two. The overlays are not given it.
  const [level, setLevel] = useState<CelebrationLevel>("M");
  // The title of the open overlay, which is also its key in `OVERLAYS`. There is one at a time.
  const [overlay, setOverlay] = useState<string>();
  // Counts the presses, and 0 shows no cards. It is the key of the view around them: going from 1
  // to 2 throws the old cards away and mounts new ones, so they play from the start.
  const [round, setRound] = useState(0);
  // The cards, the overlay and the host come after the page so that they are drawn above it. The
  // view around the cards takes no touches, so the buttons beneath it can still be pressed.
  return (
    <>
      <ExamplePage>
        <Examples title="How much of it" row>
          {(["S", "M", "L"] as const).map((one) => (
            <Chip key={one} label={one} active={one === level} onPress={() => setLevel(one)} />
          ))}
        </Examples>
        <Examples title="Bursts">
          {Object.entries(BURSTS).map(([title, burst]) => (
            <AppButton
              key={title}
              title={title}
              variant="secondary"
              onPress={() => emitCelebration(burst, { ...getCelebrationSettings(), mode: "fx", level })}
            />
          ))}
        </Examples>
        <Examples title="Over the screen">
          <AppButton title="What was done today" variant="secondary" onPress={() => setRound(round + 1)} />
          {Object.keys(OVERLAYS).map((title) => (
            <AppButton key={title} title={title} variant="secondary" onPress={() => setOverlay(title)} />
          ))}
        </Examples>
      </ExamplePage>
      {round > 0 && (
        <View
          key={round}
          style={{ position: "absolute", top: 8, left: 16, right: 16, gap: 8, pointerEvents: "none" }}
        >
          {REVEALS.map((reveal) => (
            <RevealCard
              key={reveal.taskType ?? reveal.kind}
              reveal={reveal}
              burst={reveal.kind === "perfect"}
              onDone={() => {}}
            />
          ))}
        </View>
      )}
      {overlay && OVERLAYS[overlay]?.(() => setOverlay(undefined))}
      <CelebrationHost />
    </>
  );
}
