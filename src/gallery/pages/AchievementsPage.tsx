/*
 * Opens the celebrations and the treasure chart of the achievements with made-up badges. Buttons
 * set a piece of state, each modal shows itself by its own piece, and closing puts that back to
 * null, false or undefined. The same `LINES` feed the profile, the chart, the clue of the new
 * level and the card of a found badge, so a change to them shows in several places.
 */
import { useState } from "react";
import { API_BASE_URL } from "@/data/http";
import { HiddenBadgeCardModal } from "@/features/achievements/badges/HiddenBadgeCardModal";
import { buildChartClues } from "@/features/achievements/chart/clues";
import { TreasureChartModal } from "@/features/achievements/chart/TreasureChartModal";
import { BadgeUnlockCelebrationModal } from "@/features/achievements/news/BadgeUnlockCelebrationModal";
import { LevelUpCelebrationModal } from "@/features/achievements/news/LevelUpCelebrationModal";
import { type NewlyUnlockedBadge, readBadgeLine } from "@/features/progress/badges";
import type { GamificationLevel, GamificationProfile } from "@/features/progress/profileApi";
import { ExamplePage, Examples } from "@/gallery/Examples";
import { AppButton } from "@/ui/controls/AppButton";

/**
 * `picture("streak-3")` gives the address that ends in "/badges/streak-3.svg".
 */
const picture = (name: string) => `${API_BASE_URL}/badges/${name}.svg`;

/**
 * Builds a line of the hidden zone; metric and tagline are the same for all of them. The tier is 0
 * unless it is given, as it is for the two lines that pass 1. The badge's code also names its
 * picture, without a tier.
 */
const hidden = (badgeCode: string, name: string, clueRevealLevel: number, clue: string, currentTier = 0) =>
  readBadgeLine({
    badgeCode,
    zone: "hidden",
    metric: "HIDDEN_EARLY_BIRD",
    badgeNameI18n: { en: name },
    taglineI18n: { en: "Coffee first. Then the past tense." },
    clueI18n: { en: clue },
    clueRevealLevel,
    currentTier,
    imageUrl: picture(badgeCode),
  });

/**
 * The order counts: the new level takes its clue from `LINES[4]`, which is "Spring Tide", revealed
 * at level 12. A line put in before it would change that clue.
 */
const LINES = [
  readBadgeLine({
    badgeCode: "streak",
    maxTier: 6,
    taglineI18n: { en: "Ships have stopped asking whether you're open." },
    imageUrl: picture("streak-3"),
  }),
  hidden("hidden-treasure", "X Marks the Word", 2, "Everybody looks for it. Has anybody looked it up?", 1),
  hidden("hidden-early", "First Gull", 4, "Before the sun gets to the harbour, it belongs to somebody else."),
  hidden("hidden-owl", "Moon Jelly", 7, "It only comes up when everybody sensible is asleep.", 1),
  hidden("hidden-surge", "Spring Tide", 12, "Once in a while the sea takes everything at once."),
  hidden("hidden-comeback", "Message in a Bottle", 18, "The sea keeps your place."),
];

/**
 * Only the two fields that are set here exist. The cast hides the rest from the compiler, so a
 * component that starts to read another field gets undefined.
 */
const PROFILE = { badgeLines: LINES, badgeCategorySeries: [] as unknown } as GamificationProfile;

/**
 * The ids join a badge's code and its tier: "streak:3" belongs to the line "streak" above. Both
 * codes have a line in `LINES`.
 */
const BADGES: Record<string, NewlyUnlockedBadge> = {
  "A badge": { id: "streak:3", name: "The Lighthouse", level: 3 },
  "A hidden badge": { id: "hidden-early:1", name: "First Gull", level: 1 },
};

/**
 * Has to stay one above the `prevLevel` of 11 that the modal is given, and equal to the level at
 * which the clue of `LINES[4]` is revealed.
 */
const LEVEL = {
  currentLevel: 12,
  currentTitleName: "Steady Hand",
  currentTitleI18n: { en: "Steady Hand", "zh-CN": "稳舵手" },
  currentLevelRepairCardReward: 1,
} as unknown as GamificationLevel;

export function AchievementsPage() {
  const [badge, setBadge] = useState<NewlyUnlockedBadge | null>(null);
  const [hasNewLevel, setHasNewLevel] = useState(false);
  const [showsChart, setShowsChart] = useState(false);
  // The code of the badge on the card, and at the same time whether the card is open. Moving to
  // another hidden badge sets a new code; undefined closes it.
  const [found, setFound] = useState<string>();
  return (
    <ExamplePage>
      <Examples title="What is celebrated">
        <AppButton title="A new level" onPress={() => setHasNewLevel(true)} />
        {Object.entries(BADGES).map(([title, one]) => (
          <AppButton key={title} title={title} variant="secondary" onPress={() => setBadge(one)} />
        ))}
      </Examples>
      <Examples title="Where hidden badges may be">
        <AppButton title="The treasure chart" variant="secondary" onPress={() => setShowsChart(true)} />
        <AppButton
          title="One that was found"
          variant="secondary"
          onPress={() => setFound("hidden-treasure")}
        />
      </Examples>
      <LevelUpCelebrationModal
        data={hasNewLevel ? { prevLevel: 11, level: LEVEL } : null}
        clueLine={LINES[4] ?? null}
        onClose={() => setHasNewLevel(false)}
      />
      <BadgeUnlockCelebrationModal badge={badge} gamification={PROFILE} onClose={() => setBadge(null)} />
      <TreasureChartModal
        visible={showsChart}
        clues={buildChartClues(LINES, 8)}
        onClose={() => setShowsChart(false)}
      />
      <HiddenBadgeCardModal
        visible={found !== undefined}
        lines={LINES.filter(({ zone }) => zone === "hidden")}
        activeCode={found}
        onChangeCode={setFound}
        onClose={() => setFound(undefined)}
      />
    </ExamplePage>
  );
}
