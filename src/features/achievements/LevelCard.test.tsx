import { fireEvent, render, screen } from "@testing-library/react-native";
import type { GamificationLevel } from "@/features/progress/profileApi";
import { LevelCard } from "./LevelCard";

const task = (metric: string, taskLabel: string, completed = false) => ({
  metric,
  taskLabel,
  current: 1200,
  target: 2000,
  progressPercent: 60,
  completed,
});

const LEVEL: GamificationLevel = {
  isUnknown: false,
  currentLevel: 7,
  currentTitleName: "Lookout",
  nextLevel: 8,
  nextTitleName: "",
  breakthroughSloganI18n: { en: " " },
  tasks: [],
  xpProgress: { current: 1234, target: 2000 },
  requiredCount: 0,
  completedTaskCount: 0,
  totalTaskCount: 0,
  isBreakthrough: false,
  isLegend: false,
  currentLevelRepairCardReward: 0,
  nextLevelRepairCardReward: 1,
};
const open = (level: Partial<GamificationLevel>) => render(<LevelCard level={{ ...LEVEL, ...level }} />);

test.each([
  [{}, "766 miles to Lv.8 · Level-up reward Repair card ×1"],
  [{ xpProgress: { current: 9, target: 5 }, nextLevelRepairCardReward: 0 }, "0 miles to Lv.8"],
  [{ xpProgress: { current: 9, target: 0 } }, "You have reached the highest configured level."],
])("with %j the way on reads: %s", (level, hint) => {
  open(level);
  expect(screen.getByText(hint)).toBeOnTheScreen();
});

test("a breakthrough unfolds its tasks, by their known names or whatever the server calls them", () => {
  open({
    isBreakthrough: true,
    totalTaskCount: 5,
    completedTaskCount: 2,
    tasks: [task("ARTICLE_READ_TOTAL", "reads", true), task("FISH", "Fish fed"), task("NETS", "")],
    nextBreakthroughPreview: { ...LEVEL, level: 10, titleName: "Deckhand" },
  });
  const slot = screen.getByRole("button", { name: "Complete any 5 (2/5 done)", expanded: false });
  fireEvent.press(slot);
  for (const label of ["Articles read", "Fish fed", "NETS"])
    expect(screen.getByText(label)).toBeOnTheScreen();
  expect(screen.queryByText(/Deckhand/)).toBeNull();
});

test.each([
  [1, "Complete any 2 more, then fill the Lv.10 miles bar to break through"],
  [3, "Tasks complete — fill the Lv.10 miles bar to break through"],
])("the next breakthrough, with %d tasks done, says: %s", (completedTaskCount, hint) => {
  open({
    nextBreakthroughPreview: {
      level: 10,
      titleName: "Deckhand",
      requiredCount: 3,
      totalTaskCount: 5,
      completedTaskCount,
      tasks: [task("FISH", "Fish fed")],
    },
  });
  fireEvent.press(screen.getByText("Breakthrough preview · Lv.10 Deckhand (pick 3 of 5)"));
  expect(screen.getByText(hint)).toBeOnTheScreen();
});
