import { AVATAR_COLORS, AVATAR_CREATURES } from "./oceanCreatures";
import { pickOceanAvatar } from "./pickOceanAvatar";

test.each([
  ["abc", "seal", "#38BDF8"],
  ["guest", "narwhal", "#22D3EE"],
  ["", "narwhal", "#22D3EE"],
  [undefined, "narwhal", "#22D3EE"],
  [" ", "turtle", "#22D3EE"],
  ["学习", "seal", "#22D3EE"],
  // One sign, hashed as its two halves.
  ["🐬", "mantaray", "#22D3EE"],
])("%j is always the same animal", (seed, key, color) => {
  const picked = pickOceanAvatar(seed);
  expect([picked.creature.key, picked.color]).toEqual([key, color]);
});

test("every animal and every colour has its people", () => {
  const picked = Array.from({ length: 1000 }, (_, index) => pickOceanAvatar(`u${index}`));
  expect(new Set(picked.map(({ creature }) => creature)).size).toBe(AVATAR_CREATURES.length);
  expect(new Set(picked.map(({ color }) => color)).size).toBe(AVATAR_COLORS.length);
});
