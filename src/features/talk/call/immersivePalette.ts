/*
 * Supplies the colours of a call and the styles made from them. A part asks useImmersiveStyles for
 * its styles; that takes the palette from the context, or else one of the two built-in ones, and
 * runs the part's factory when no result is kept for that pair. Whether a call is dark is worked
 * out apart from the palette, from the debug setting, a developer flag and the theme. The kept
 * styles are shared by all callers, and identity is what finds them again, so palettes and
 * factories must be stable objects.
 */
import { createContext, useContext } from "react";
import { useDevFlagsStore } from "@/features/progress/devFlags";
import type { SplitVars } from "@/features/tutors/splitColors";
import { IS_DEBUG_ENABLED } from "@/platform/environment";
import { useTheme } from "@/theme/ThemeProvider";

export { resolveRealtimeVoiceVisualState } from "@/voice/session/visualState";

export interface SplitColors extends SplitVars {
  boardAccent: string;
  /** the light that shows that the projector is on */
  led: string;
}

/** The colours of a call, which has a look of its own. A tutor's palette has the optional ones too. */
export interface VoiceImmersiveColors {
  /**
   * The same colour as backgroundRgb in another notation, so the two change together: "#020617" is
   * 2,6,23. In both built-in palettes endedScrim repeats these numbers too, at 0.97.
   */
  background: string;
  /** "r,g,b", for shades that let something through */
  backgroundRgb: string;
  textPrimary: string;
  textSecondary: string;
  userText: string;
  thinking: string;
  danger: string;
  onDanger: string;
  dangerText: string;
  timer: string;
  warnText: string;
  warnBg: string;
  warnBorder: string;
  chipBg: string;
  chipBorder: string;
  endedScrim: string;
  endedIconBg: string;
  dockSwitchBg: string;
  dockSwitchBorder: string;
  dockModeText: string;
  dockModeOnText: string;
  dockModeOnBg: string;
  ballUserBg: string;
  ballUserFg: string;
  ballUserRipple: string;
  ballAiBg: string;
  ballAiFg: string;
  ballThinkBg: string;
  ballIdleBg: string;
  ballIdleBar: string;
  hangupBg: string;
  hangupBorder: string;
  hangupIcon: string;
  hangupTipBg: string;
  hangupTipText: string;
  pttHint: string;
  projectorDeviceBg: string;
  projectorDeviceBorder: string;
  projectorLensOn: string;
  projectorLensOff: string;
  projectorBeam: string;
  projectorBeamOpacity: number;
  projectorScreenShadowOpacity: number;
  boardAccent: string;
  boardAccentSubtle: string;
  /** how strongly the dock and the projector glow */
  glowScale: number;

  /**
   * The built-in palettes leave out everything from here on, so a part that reads one of these
   * needs a colour to fall back on.
   */
  dockCircleBg?: string;
  dockBadgeBg?: string;
  dockBadgeBorder?: string;
  dockSegmentBg?: string;
  dockIntroTip?: string;
  h1HangupIcon?: string;
  split?: SplitColors;
}

/**
 * boardAccentSubtle is boardAccent at 0.12: "#2FE6A6" is 47,230,166. A new accent needs both lines
 * changed.
 */
const DARK: VoiceImmersiveColors = {
  background: "#020617",
  backgroundRgb: "2,6,23",
  textPrimary: "#F8FAFC",
  textSecondary: "#CBD5E1",
  userText: "#BBF7D0",
  thinking: "#A78BFA",
  danger: "#F43F5E",
  onDanger: "#FFFFFF",
  dangerText: "#FCA5A5",
  timer: "#94A3B8",
  warnText: "#FCD34D",
  warnBg: "rgba(245,158,11,0.16)",
  warnBorder: "rgba(251,191,36,0.35)",
  chipBg: "rgba(255,255,255,0.06)",
  chipBorder: "rgba(255,255,255,0.14)",
  endedScrim: "rgba(2,6,23,0.97)",
  endedIconBg: "rgba(255,255,255,0.1)",
  dockSwitchBg: "rgba(15,23,42,0.72)",
  dockSwitchBorder: "rgba(51,65,85,0.7)",
  dockModeText: "#7d8aa0",
  dockModeOnText: "#c7d2fe",
  dockModeOnBg: "rgba(99,102,241,0.25)",
  ballUserBg: "rgba(6,44,34,0.92)",
  ballUserFg: "#34d399",
  ballUserRipple: "rgba(52,211,153,0.55)",
  ballAiBg: "rgba(24,26,58,0.92)",
  ballAiFg: "#a5b4fc",
  ballThinkBg: "rgba(15,23,42,0.8)",
  ballIdleBg: "rgba(15,23,42,0.7)",
  ballIdleBar: "#64748b",
  hangupBg: "rgba(15,23,42,0.5)",
  hangupBorder: "rgba(71,85,105,0.7)",
  hangupIcon: "#94a3b8",
  hangupTipBg: "rgba(15,23,42,0.95)",
  hangupTipText: "#fda4af",
  pttHint: "#64748b",
  projectorDeviceBg: "#0d1524",
  projectorDeviceBorder: "#2a3854",
  projectorLensOn: "#818cf8",
  projectorLensOff: "#334155",
  projectorBeam: "#a5b4fc",
  projectorBeamOpacity: 0.32,
  projectorScreenShadowOpacity: 0.5,
  boardAccent: "#2FE6A6",
  boardAccentSubtle: "rgba(47,230,166,0.12)",
  glowScale: 1,
};

/**
 * Has the same required keys as the dark palette, but a weaker glow, 0.45 against 1, and no shadow
 * under the projector screen.
 */
const LIGHT: VoiceImmersiveColors = {
  background: "#EDF1F0",
  backgroundRgb: "237,241,240",
  textPrimary: "#1C292A",
  textSecondary: "#657678",
  userText: "#086B45",
  thinking: "#7C3AED",
  danger: "#E11D48",
  onDanger: "#FFFFFF",
  dangerText: "#DC2626",
  timer: "#657678",
  warnText: "#B45309",
  warnBg: "rgba(245,158,11,0.14)",
  warnBorder: "rgba(217,119,6,0.35)",
  chipBg: "rgba(28,41,42,0.05)",
  chipBorder: "rgba(28,41,42,0.12)",
  endedScrim: "rgba(237,241,240,0.97)",
  endedIconBg: "rgba(28,41,42,0.06)",
  dockSwitchBg: "#FFFFFF",
  dockSwitchBorder: "#DCE6E2",
  dockModeText: "#657678",
  dockModeOnText: "#4338CA",
  dockModeOnBg: "rgba(99,102,241,0.14)",
  ballUserBg: "rgba(0,184,108,0.12)",
  ballUserFg: "#00915A",
  ballUserRipple: "rgba(0,145,90,0.45)",
  ballAiBg: "rgba(99,102,241,0.12)",
  ballAiFg: "#4F46E5",
  ballThinkBg: "#FFFFFF",
  ballIdleBg: "#FFFFFF",
  ballIdleBar: "#94A3B8",
  hangupBg: "#FFFFFF",
  hangupBorder: "#DCE6E2",
  hangupIcon: "#657678",
  hangupTipBg: "rgba(255,255,255,0.97)",
  hangupTipText: "#E11D48",
  pttHint: "#657678",
  projectorDeviceBg: "#FFFFFF",
  projectorDeviceBorder: "#CBD5D1",
  projectorLensOn: "#3FB984",
  projectorLensOff: "#A3B3AE",
  projectorBeam: "#4CC38A",
  projectorBeamOpacity: 0.26,
  projectorScreenShadowOpacity: 0,
  boardAccent: "#4CC38A",
  boardAccentSubtle: "rgba(76,195,138,0.14)",
  glowScale: 0.45,
};

/** The same object each time: styles are kept by it. */
export const getVoiceImmersiveColors = (isDark: boolean): VoiceImmersiveColors => (isDark ? DARK : LIGHT);

/** A call puts its tutor's palette here for all its parts. */
export const VoiceImmersivePaletteContext = createContext<VoiceImmersiveColors | null>(null);

/** A call is dark, whatever the app's theme is. Developers can let it follow the theme. */
export function useImmersiveIsDark(): boolean {
  // Both hooks run before the decision, because React needs the same hooks in the same order at
  // each render.
  const followsTheme = useDevFlagsStore((flags) => flags.immersiveLightAppearance);
  const { isDark } = useTheme();
  // False needs three things at once: debugging enabled, the flag on and a light theme. With the
  // flag on and a dark theme the last term gives true; with debugging off the first one does,
  // whatever the flag says.
  return !IS_DEBUG_ENABLED || !followsTheme || isDark;
}

export function useVoiceImmersiveColors(): VoiceImmersiveColors {
  // Worked out even when a tutor's palette replaces it, since the hooks inside can't be skipped.
  // The context wins whenever it isn't null; its default of null is what lets parts outside a
  // provider get a built-in palette.
  const own = getVoiceImmersiveColors(useImmersiveIsDark());
  return useContext(VoiceImmersivePaletteContext) ?? own;
}

/**
 * Darkness comes as a separate argument because a palette has no field that tells it.
 */
type StyleFactory<Styles> = (palette: VoiceImmersiveColors, isDark: boolean) => Styles;

/**
 * First by factory, then by palette. Both levels hold their keys weakly, so the styles of a
 * palette that nobody uses any more can be collected. A factory written inline would be a new key
 * at each render, and its styles would be made anew each time.
 */
const sheets = new WeakMap<StyleFactory<unknown>, WeakMap<VoiceImmersiveColors, unknown>>();

/** The styles of a part, made once for each palette. The factory has to stay the same. */
export function useImmersiveStyles<Styles>(factory: StyleFactory<Styles>): Styles {
  const palette = useVoiceImmersiveColors();
  const isDark = useImmersiveIsDark();
  const own = sheets.get(factory) ?? new WeakMap<VoiceImmersiveColors, unknown>();
  sheets.set(factory, own);
  // Asks has instead of testing the value, so even a result of undefined is made once. Each
  // built-in palette goes with one value of isDark, so for those the palette alone is enough as a
  // key.
  if (!own.has(palette)) own.set(palette, factory(palette, isDark));
  // The maps hold unknown because factories differ in what they return. What lies under this
  // factory was made by it, which is what the cast rests on.
  return own.get(palette) as Styles;
}
