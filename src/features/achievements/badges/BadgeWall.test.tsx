import { fireEvent, render, screen } from "@testing-library/react-native";
import type { BadgeLine } from "@/features/progress/badges";
import type { GamificationProfile } from "@/features/progress/profileApi";
import { BadgeWall } from "./BadgeWall";

const line = (badgeName: string, more: Partial<BadgeLine>) =>
  ({
    badgeCode: badgeName,
    badgeName,
    zone: "growth",
    category: "vocab",
    unlockedBadgeName: "",
    currentTier: 0,
    maxTier: 6,
    currentValue: 0,
    currentTarget: 2000,
    progressPercent: 0,
    clueRevealLevel: 0,
    ...more,
  }) as BadgeLine;

const open = (badgeLines: BadgeLine[]) =>
  render(
    <BadgeWall
      profile={
        {
          badgeLines,
          badgeCategories: [],
          badgeCategorySeries: [],
          level: {},
        } as unknown as GamificationProfile
      }
    />,
  );

test("the wall unfolds zone by zone, and keeps what is hidden to itself", () => {
  open([
    ...["Untouched", "Crab", "Turtle"].map((name) => line(name, {})),
    line("Puffer", { currentTier: 2, currentValue: 1234 }),
    line("First step", { zone: "onboarding", currentTier: 1 }),
    line("Owl", { zone: "hidden" }),
    line("Moon", { zone: "hidden", currentTier: 1, unlockedBadgeName: "Moon jelly" }),
  ]);
  expect(screen.getByText("3 unlocked")).toBeOnTheScreen();
  expect(screen.getByText("1,234/2,000")).toBeOnTheScreen();
  expect(screen.queryByText("Turtle")).toBeNull();

  fireEvent.press(screen.getByText("View all medals →"));
  expect(screen.getByText("Turtle")).toBeOnTheScreen();
  expect(screen.queryByText("Events")).toBeNull();

  fireEvent.press(screen.getByText("Hidden"));
  expect(screen.getByText("Moon jelly")).toBeOnTheScreen();
  expect(screen.getByText("???")).toBeOnTheScreen();
  expect(screen.queryByText("Owl")).toBeNull();
  expect(screen.queryByText("First step")).toBeNull();
});

test("a wall without badges is empty", () => {
  open([]);
  expect(screen.getByText("0 unlocked")).toBeOnTheScreen();
  fireEvent.press(screen.getByText("View all medals →"));
  expect(screen.getByText("Badges for this zone are on the way.")).toBeOnTheScreen();
});
