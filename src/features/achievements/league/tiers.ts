import type { LucideIcon } from "lucide-react-native";
import Anchor from "lucide-react-native/icons/anchor";
import Crown from "lucide-react-native/icons/crown";
import Fish from "lucide-react-native/icons/fish";
import Sprout from "lucide-react-native/icons/sprout";
import Sun from "lucide-react-native/icons/sun";
import Wind from "lucide-react-native/icons/wind";
import type { MessageKey, Translator } from "@/i18n/messages";

export type TierKey = "shallows" | "bay" | "reef" | "deep" | "current" | "hall";

/** By tier number. */
export const TIER_KEYS: Readonly<Record<number, TierKey>> = {
  1: "shallows",
  2: "bay",
  3: "reef",
  4: "deep",
  5: "current",
  6: "hall",
};

export const tierKeyOf = (tier?: number): TierKey => TIER_KEYS[tier ?? 0] ?? "shallows";

export interface TierTheme {
  icon: LucideIcon;
  background: string;
  foreground: string;
}

/** The colours of the water, by day and by night. */
export const TIER_THEMES: Record<TierKey, TierTheme> = {
  hall: { icon: Crown, background: "#0A132B", foreground: "#FDE68A" },
  current: { icon: Wind, background: "#1D1846", foreground: "#E0E7FF" },
  deep: { icon: Fish, background: "#13283F", foreground: "#E0F2FE" },
  reef: { icon: Sprout, background: "#FFF7ED", foreground: "#9A3412" },
  bay: { icon: Anchor, background: "#ECFEFF", foreground: "#155E75" },
  shallows: { icon: Sun, background: "#F0FDFA", foreground: "#0F766E" },
};

export const isDarkWater = (key: TierKey) => key === "deep" || key === "current" || key === "hall";

/** A tier that the app does not know yet looks like the first. */
export const knownTier = (key: string): TierKey =>
  Object.hasOwn(TIER_THEMES, key) ? (key as TierKey) : "shallows";

/** From the top down. A tier's last star is so many steps from the start. */
export const TIER_LADDER: { tier: number; stars: number; step: number; description: MessageKey }[] = [
  { tier: 6, stars: Number.POSITIVE_INFINITY, step: 12, description: "league_ladder_desc_legend" },
  { tier: 5, stars: 3, step: 11, description: "league_ladder_desc_elite" },
  { tier: 4, stars: 3, step: 8, description: "league_ladder_desc_strong" },
  { tier: 3, stars: 2, step: 5, description: "league_ladder_desc_compete" },
  { tier: 2, stars: 2, step: 3, description: "league_ladder_desc_calm" },
  { tier: 1, stars: 1, step: 1, description: "league_ladder_desc_start" },
];

const STAR_NUMERALS = ["", "I", "II", "III", "IV", "V"];

export const tierName = (t: Translator, key: TierKey) => t(`league_tier_${key}`);

/** "Bay II" */
export const starredName = (name: string, star: number) =>
  star > 0 ? `${name} ${STAR_NUMERALS[Math.min(star, 5)] ?? star}` : name;

/** The Hall has no numerals. */
export function tierLabel(t: Translator, tier: number, star: number): string {
  const key = tierKeyOf(tier);
  return starredName(tierName(t, key), key === "hall" ? 0 : star);
}

export const seasonLabel = (t: Translator, seasonId: string) =>
  seasonId === "S0" ? t("league_season_founding") : t("league_season_n", { n: seasonId.replace(/^s/i, "") });

const EXEMPT_LABELS: Record<string, MessageKey> = {
  late_join: "league_exempt_new",
  shield: "league_exempt_shield",
  floor: "league_exempt_floor",
};

export const exemptLabel = (t: Translator, reason: string) =>
  t((Object.hasOwn(EXEMPT_LABELS, reason) && EXEMPT_LABELS[reason]) || "league_exempt_min");
