import { HALL } from "../people/rivals";

/** The stars that each water of the league has. Above them lies the Hall, where stars pile up without end. */
const WATERS = [
  { key: "shallows", stars: 1 },
  { key: "bay", stars: 2 },
  { key: "reef", stars: 2 },
  { key: "deep", stars: 3 },
  { key: "current", stars: 3 },
];

/** Where a learner with so many stars stands: the first is Shallows I, the twelfth opens the Hall. */
export function placeOf(stars: number) {
  let left = stars;
  for (const [index, water] of WATERS.entries()) {
    if (left <= water.stars) return { tier: index + 1, tierKey: water.key, star: left };
    left -= water.stars;
  }
  return { tier: WATERS.length + 1, tierKey: "hall", star: 0 };
}

export const hallStars = (stars: number) => Math.max(0, stars - HALL + 1);

/** A new season takes two stars from everybody; whoever was in the Hall is back in the Current. */
export const afterSeason = (stars: number) => Math.max(1, Math.min(stars, HALL) - 2);
