import { type Glow, type PersonaTone, SPLIT_PERSONA_TONES } from "@/theme/personaTones";

/** The tint of a call: the stage, the captions and the board. */
export interface SplitVars {
  /** the stage, from its middle to its rim */
  bgLift: string;
  bg: string;
  /** what the tutor says, and what was said before */
  ai: string;
  aiDim: string;
  aiGlow: string;
  user: string;
  userDim: string;
  status: string;
  hint: string;
  board: string;
  boardBorder: string;
  beam: string;
  beamCore: string;
}

type Rgb = [red: number, green: number, blue: number];

export interface GlowColors {
  /** the colours at both sides */
  a: Rgb;
  b: Rgb;
  core: Rgb;
}

/** The tutor whose tone it is; null for tutors without one. */
export function splitPersonaKey(personaKey: string | null | undefined): string | null {
  const key = String(personaKey ?? "")
    .trim()
    .toLowerCase();
  return Object.hasOwn(SPLIT_PERSONA_TONES, key) ? key : null;
}

const channels = (hex: string): Rgb => {
  const color = Number.parseInt(hex.slice(1), 16);
  return [(color >> 16) & 255, (color >> 8) & 255, color & 255];
};

/** "r,g,b" of "#rrggbb". */
export const hexRgb = (hex: string): string => channels(hex).join(",");

export const rgba = (rgb: string, alpha: number): string => `rgba(${rgb},${alpha})`;

/** A colour that lets something through. */
export const splitHexA = (hex: string, alpha: number): string => rgba(hexRgb(hex), alpha);

export function splitHslToRgb(hue: number, saturation: number, lightness: number): Rgb {
  const turn = (((hue % 360) + 360) % 360) / 360;
  if (saturation <= 0) {
    const gray = Math.round(lightness * 255);
    return [gray, gray, gray];
  }
  const q = lightness < 0.5 ? lightness * (1 + saturation) : lightness + saturation - lightness * saturation;
  const p = 2 * lightness - q;
  const channel = (place: number) => {
    const t = place < 0 ? place + 1 : place > 1 ? place - 1 : place;
    if (t < 1 / 6) return p + (q - p) * 6 * t;
    if (t < 1 / 2) return q;
    return t < 2 / 3 ? p + (q - p) * (2 / 3 - t) * 6 : p;
  };
  const rounded = (place: number) => Math.round(channel(place) * 255);
  return [rounded(turn + 1 / 3), rounded(turn), rounded(turn - 1 / 3)];
}

/** How much lighter a board is than what it is made of. */
export const SPLIT_BOARD_LIFT = 0.08;

export function splitBoardFill({ glass, mist }: { glass: string; mist: string }, alpha = 0.92): string {
  const light = mist.split(",").map(Number);
  const lifted = glass
    .split(",")
    .map(Number)
    .map((channel, place) => Math.round(channel + ((light[place] ?? channel) - channel) * SPLIT_BOARD_LIFT));
  return rgba(lifted.join(","), alpha);
}

type Look = "dark" | "light";

/** The captions and the board of a tutor. The board is a dark slab in both looks. */
export function splitPersonaVars(
  { dark, light, glow }: PersonaTone,
  look: Look,
): SplitVars & { accent: string; accentInk: string } {
  const isDark = look === "dark";
  const own = isDark ? dark : light;
  const tint = (alpha: number) => rgba(splitHslToRgb(glow.hue, glow.sat, 0.62).join(","), alpha);
  return {
    bgLift: own.lift,
    bg: own.bg,
    ai: own.ai,
    aiDim: splitHexA(own.ai, isDark ? 0.6 : 0.55),
    aiGlow: tint(isDark ? 0.22 : 0.12),
    user: isDark ? "#E5E7EB" : "#1F2937",
    userDim: isDark ? "rgba(229,231,235,0.62)" : "rgba(31,41,55,0.6)",
    status: own.tx4,
    hint: splitHexA(own.ai, isDark ? 0.8 : 0.75),
    board: isDark ? splitBoardFill(dark) : rgba(dark.glass, 0.92),
    boardBorder: tint(isDark ? 0.38 : 0.3),
    beam: own.beam,
    beamCore: own.beamCore,
    accent: dark.ai,
    accentInk: light.ai,
  };
}

/** The light behind the tutor: while the tutor speaks, while the learner does, and at rest. */
export function splitGlowColors(
  { hue, spread, sat }: Glow,
  look: Look,
): Record<"ai" | "user" | "idle", GlowColors> {
  const isDark = look === "dark";
  const tint = (saturation: number, lightness: number): GlowColors => ({
    a: splitHslToRgb(hue - spread, saturation, lightness),
    b: splitHslToRgb(hue + spread, saturation, lightness),
    core: splitHslToRgb(hue, saturation, Math.min(0.92, lightness + 0.06)),
  });
  return {
    ai: tint(sat, isDark ? 0.62 : 0.6),
    user: tint(Math.min(0.5, sat * 0.6), isDark ? 0.72 : 0.64),
    idle: tint(0.1, 0.6),
  };
}
