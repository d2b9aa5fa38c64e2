import {
  getVoiceImmersiveColors,
  type SplitColors,
  type VoiceImmersiveColors,
} from "@/features/talk/call/immersivePalette";
import { hexRgb, rgba, splitHexA, splitPersonaKey, splitPersonaVars } from "@/features/tutors/splitColors";
import { SPLIT_GREEN_TONE, SPLIT_PERSONA_TONES } from "@/theme/personaTones";
import { SPLIT_FIXED_ACCENTS, SPLIT_FIXED_VARS } from "./fixedTones";

export { splitHexA as hexA } from "@/features/tutors/splitColors";

const toneOf = (key: string | null) => (key && SPLIT_PERSONA_TONES[key]) || null;

/** Tutors without a tone of their own have a green one. */
export function splitTone(personaKey: string | null | undefined, isDark: boolean): SplitColors {
  const look = isDark ? "dark" : "light";
  const tone = toneOf(splitPersonaKey(personaKey));
  if (!tone) {
    const boardAccent = SPLIT_FIXED_ACCENTS.green.onDark;
    return { ...SPLIT_FIXED_VARS.green[look], boardAccent, led: SPLIT_GREEN_TONE[look].accent };
  }
  const vars = splitPersonaVars(tone, look);
  return { ...vars, boardAccent: vars.accent, led: tone[look].accent };
}

const palettes = new Map<string, VoiceImmersiveColors>();

/** The colours of a call with this tutor. The same object each time: styles are kept by it. */
export function splitImmersivePalette(
  personaKey: string | null | undefined,
  isDark: boolean,
): VoiceImmersiveColors {
  const key = splitPersonaKey(personaKey);
  const name = `${key ?? "green"}|${isDark ? "d" : "l"}`;
  const known = palettes.get(name);
  if (known) return known;

  const tone = toneOf(key) ?? SPLIT_GREEN_TONE;
  const split = splitTone(personaKey, isDark);
  const { dark, light } = tone;
  const ramp = isDark ? dark : light;
  const surfaces = isDark
    ? {
        textSecondary: dark.tx2,
        chipBg: rgba(dark.mist, 0.08),
        chipBorder: rgba(dark.mist, 0.14),
        endedIconBg: rgba(dark.mist, 0.1),
        dockSwitchBorder: rgba(dark.mist, 0.16),
        dockModeOnBg: splitHexA(dark.accent, 0.18),
        ballAiBg: rgba(dark.raised2, 0.95),
        ballThinkBg: rgba(dark.raised2, 0.92),
        ballIdleBg: rgba(dark.raised, 0.85),
        hangupBg: rgba(dark.mist, 0.08),
        hangupBorder: rgba(dark.mist, 0.2),
        hangupTipBg: dark.screen,
        pttHint: dark.tx4,
        projectorDeviceBg: rgba(dark.raised2, 0.95),
        projectorDeviceBorder: rgba(dark.mist, 0.14),
        projectorLensOff: dark.bg,
        projectorBeamOpacity: 0.34,
        dockCircleBg: rgba(dark.mist, 0.08),
        dockBadgeBorder: rgba(dark.mist, 0.16),
      }
    : {
        textSecondary: light.tx3,
        chipBg: rgba(light.ink, 0.06),
        chipBorder: light.line,
        endedIconBg: rgba(light.ink, 0.06),
        dockSwitchBorder: light.line,
        dockModeOnBg: splitHexA(light.accent, 0.1),
        ballAiBg: light.screen,
        ballThinkBg: light.screen,
        ballIdleBg: light.screen,
        hangupBg: light.screen,
        hangupBorder: light.line,
        pttHint: light.tx3,
        projectorDeviceBg: light.screen,
        projectorDeviceBorder: light.line,
        projectorLensOff: light.tx4,
        dockCircleBg: rgba(light.ink, 0.06),
        dockBadgeBorder: light.line,
      };
  const palette: VoiceImmersiveColors = {
    ...getVoiceImmersiveColors(isDark),
    ...surfaces,
    background: ramp.bg,
    backgroundRgb: hexRgb(ramp.bg),
    textPrimary: ramp.tx,
    userText: split.user,
    thinking: split.hint,
    timer: ramp.tx2,
    endedScrim: splitHexA(ramp.bg, 0.97),
    dockSwitchBg: ramp.screen,
    dockModeText: ramp.tx3,
    dockModeOnText: ramp.accentTx,
    ballAiFg: ramp.tx,
    ballIdleBar: ramp.tx4,
    hangupIcon: ramp.tx3,
    projectorLensOn: ramp.beamCore,
    projectorBeam: ramp.beam,
    boardAccent: split.boardAccent,
    boardAccentSubtle: splitHexA(split.boardAccent, 0.12),
    dockBadgeBg: ramp.screen,
    dockSegmentBg: ramp.screen,
    dockIntroTip: ramp.tx3,
    h1HangupIcon: ramp.tx3,
    split,
  };
  palettes.set(name, palette);
  return palette;
}
