/*
 * Checks which won badges count as news and in what order. Each row varies one shared profile by a
 * few fields, adds a time and a mark, and compares just the ids that come back.
 */
import type { GamificationProfile } from "@/features/progress/profileApi";
import { badgeMark, badgeNews } from "./badgeNews";

const at = (day: number) => Date.UTC(2027, 2, day);
/**
 * Without a day, && hands on undefined, so the badge has no date. That is why the third tier of
 * "read" appears in no row.
 */
const won = (day?: number) => ({ badgeName: "", unlockedAt: day && new Date(at(day)).toISOString() });
const named = { id: "hidden-new:1", name: "", level: 1 };
const profile = (more: object) =>
  ({
    badgeCategorySeries: [
      { badgeCode: "read", items: [won(1), won(3), won()] },
      { categoryKey: "days", items: [won(2)] },
    ],
    badgeLines: [{ badgeCode: "read" }, { badgeCode: "hidden-owl", ...won(4) }],
    ...more,
  }) as unknown as GamificationProfile;

test.each([
  ["the oldest first", 0, {}, undefined, ["read:1", "days:1", "read:2", "hidden-owl:1"]],
  ["what was seen is no news", at(2), {}, undefined, ["read:2", "hidden-owl:1"]],
  ["one that the server goes on naming", at(4), { newlyUnlockedBadge: { id: "read:2" } }, undefined, []],
  ["one without a date comes last", at(3), { newlyUnlockedBadge: named }, 1, ["hidden-owl:1", named.id]],
  ["and only once", at(4), { newlyUnlockedBadge: named }, badgeMark(named), []],
])("%s", (_, seenUntil, more, mark, ids) => {
  expect(badgeNews(profile(more), seenUntil, mark).map(({ badge }) => badge.id)).toEqual(ids);
});
