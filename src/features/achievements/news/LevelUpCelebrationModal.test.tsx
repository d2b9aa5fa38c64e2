/*
 * Checks what the level-up dialog says for a given step between levels, and how the clue of a
 * hidden badge behaves inside it. Small builders fill in just the data that matters, and the
 * assertions look for the visible English text, so a changed wording fails here too.
 */
import { fireEvent, render, screen } from "@testing-library/react-native";
import { readBadgeLine } from "@/features/progress/badges";
import type { GamificationLevel } from "@/features/progress/profileApi";
import { LevelUpCelebrationModal } from "./LevelUpCelebrationModal";

/**
 * The cast lets fields be left out without a type error. No localized title is given, so the rank
 * line begins with the tier.
 */
const levelBlock = (currentLevel: number, more: Partial<GamificationLevel> = {}) =>
  ({
    currentLevel,
    currentTitleName: "Deckhand",
    currentLevelRepairCardReward: 0,
    ...more,
  }) as GamificationLevel;

/**
 * Goes through the real `readBadgeLine`, so the clue has the shape that the app itself produces.
 */
const clueLine = (currentTier: number) =>
  readBadgeLine({
    badgeCode: "hidden-early",
    badgeName: "First Gull",
    clueI18n: { en: "Before the sun gets up." },
    currentTier,
  });

// The fourth case jumps over several levels and is still one new rank. In the last the tier stays
// at 10 while the stars fall back to one, so the news is a star and not a rank.
test.each([
  [4, 5, "⚓ Star up · Silver", "Tier 2 · ★★☆"],
  [5, 6, "⚓ Star up · Gold", "Tier 2 · ★★★"],
  [6, 7, "⚓ Breakthrough · New rank", "Tier 3 · ★☆☆"],
  [2, 7, "⚓ Breakthrough · New rank", "Tier 3 · ★☆☆"],
  [30, 31, "⚓ Star up · Silver", "Tier 10 · ★☆☆"],
])("from level %d to %d", (prevLevel, level, news, rank) => {
  render(
    <LevelUpCelebrationModal
      data={{ prevLevel, level: levelBlock(level) }}
      clueLine={null}
      onClose={() => {}}
    />,
  );
  expect(screen.getByText(news)).toBeOnTheScreen();
  expect(screen.getByText(rank)).toBeOnTheScreen();
  expect(screen.getByText(`Lv.${prevLevel}  →  Lv.${level}`)).toBeOnTheScreen();
  // The default reward is 0, and then the line about repair cards must be missing altogether.
  expect(screen.queryByText(/repair card/)).toBeNull();
});

test("a clue opens once, tells what was found already, and is closed again with the next level", () => {
  const modal = (level: number) => (
    <LevelUpCelebrationModal
      data={{ prevLevel: 4, level: levelBlock(level, { currentLevelRepairCardReward: 2 }) }}
      clueLine={clueLine(1)}
      onClose={() => {}}
    />
  );
  const { rerender } = render(modal(5));
  expect(screen.getByText("Earned 2 repair cards")).toBeOnTheScreen();
  // Folded at first: the clue's text is not rendered until it is pressed.
  expect(screen.queryByText(/Before the sun/)).toBeNull();
  fireEvent.press(screen.getByText(/tap to read/));
  expect(screen.getByText("「Before the sun gets up.」")).toBeOnTheScreen();
  expect(screen.getByText(/already found .* First Gull$/)).toBeOnTheScreen();
  // The modal stays mounted and gets just another level, so the clue can close only because its
  // key follows the level.
  rerender(modal(6));
  expect(screen.queryByText(/Before the sun/)).toBeNull();
});
