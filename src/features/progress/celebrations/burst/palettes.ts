const BRAND_CONFETTI = ["#00B86C", "#F5C97A", "#243A5E", "#F59E0B", "#7C3AED", "#38BDF8", "#F472B6"];
const REWARD_GLYPHS = ["#F59E0B", "#FB923C", "#7C3AED", "#F472B6"];

export const WATER_DROPS = ["#38BDF8", "#7DD3FC", "#0EA5E9", "#BAE6FD"];

export const CELEBRATION_PALETTES = {
  gold: ["#F5C97A", "#E9A23B", "#FDE68A", "#D69E2E", "#FFFFFF"],
  dawn: ["#FB923C", "#FDBA74", "#F472B6", "#FDE68A", "#F59E0B"],
  night: ["#93C5FD", "#E0E7FF", "#FFFFFF", "#A5B4FC", "#FDE68A"],
};

export const bubbleColor = (isOverDark: boolean) => (isOverDark ? "#7DD3FC" : "#38BDF8");

/** The colours of a burst's confetti, and those of the shells and stars that its water throws up. */
export function palettesOf(name: string | undefined) {
  const named = new Map(Object.entries(CELEBRATION_PALETTES)).get(name ?? "");
  return { named, confetti: named ?? BRAND_CONFETTI, rewards: named ?? REWARD_GLYPHS };
}
