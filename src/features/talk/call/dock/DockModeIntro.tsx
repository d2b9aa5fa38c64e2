/*
 * Sways the mode segment above the dock for a while, then shrinks, fades and moves it by an offset
 * from the parent, and at last tells the parent that it is done. One effect owns the two timers
 * and the animations, and its cleanup stops them all. Measurements and props that change meanwhile
 * reach the timers through refs, so they need not start the show again.
 */
import { useEffect, useRef } from "react";
import { Animated, Easing, StyleSheet } from "react-native";
import { useImmersiveStyles, type VoiceImmersiveColors } from "@/features/talk/call/immersivePalette";
import { radius } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { timing, useAnimatedValue } from "@/ui/motion";
import { useLatest } from "@/ui/useLatest";
import { DockModeSegment } from "./DockModeSegment";
import type { DockModeChoice } from "./dockModes";
import { DOCK_INTRO_FLY_MS, DOCK_INTRO_HOLD_MS } from "./modeIntro";

/** above the dock */
const GAP = 4;

interface DockModeIntroProps extends DockModeChoice {
  tip: string;
  /** from the middle of the dock to the middle of the mode's button */
  flyOffsetX: number;
  rowHeight: number;
  onDone: () => void;
}

/** Shows the choice for a moment, and then flies it to where it can be found. */
export function DockModeIntro({ tip, flyOffsetX, rowHeight, onDone, ...choice }: DockModeIntroProps) {
  const sheet = useImmersiveStyles(createStyles);
  const latest = useLatest({ flyOffsetX, rowHeight, onDone });
  const height = useRef(0);
  // Moves the inner view, while `x` moves the outer one: swaying and flying do not share a value,
  // and the tip stands still while the segment sways.
  const sway = useAnimatedValue(0);
  const x = useAnimatedValue(0);
  const y = useAnimatedValue(0);
  const scale = useAnimatedValue(1);
  const opacity = useAnimatedValue(1);

  useEffect(() => {
    const swayTo = (toValue: number, duration: number) =>
      timing(sway, { toValue, duration, easing: Easing.inOut(Easing.quad) });
    const onceAround = () => [swayTo(-4, 420), swayTo(4, 420), swayTo(0, 560)];
    // Takes 300 + 2 × (420 + 420 + 560) = 3100 ms, which is less than the hold of 3200 ms, so the
    // sway is back at 0 before the flight begins. Longer steps here need a longer hold.
    const wiggle = Animated.sequence([Animated.delay(300), ...onceAround(), ...onceAround()]);
    wiggle.start();

    let flight: Animated.CompositeAnimation | undefined;
    const takeOff = setTimeout(() => {
      const { flyOffsetX: toX, rowHeight: row } = latest.current;
      // From the middle of the intro down to the middle of the row. With a row of 60 and an intro
      // 50 high that is 30 + 4 + 25 = 59.
      const toY = row / 2 + GAP + height.current / 2;
      const flyTo = (value: Animated.Value, toValue: number) =>
        timing(value, { toValue, duration: DOCK_INTRO_FLY_MS, easing: Easing.bezier(0.55, 0, 0.35, 1) });
      // Ends 100 ms before the flight does, so nothing is left to see when it lands.
      const fade = { toValue: 0, duration: DOCK_INTRO_FLY_MS - 100, easing: Easing.bezier(0.42, 0, 1, 1) };
      flight = Animated.parallel([flyTo(x, toX), flyTo(y, toY), flyTo(scale, 0.15), timing(opacity, fade)]);
      flight.start();
    }, DOCK_INTRO_HOLD_MS);
    const landing = setTimeout(() => latest.current.onDone(), DOCK_INTRO_HOLD_MS + DOCK_INTRO_FLY_MS);
    return () => {
      clearTimeout(takeOff);
      clearTimeout(landing);
      wiggle.stop();
      flight?.stop();
    };
  }, [sway, x, y, scale, opacity, latest]);

  return (
    <Animated.View
      onLayout={({ nativeEvent }) => {
        height.current = nativeEvent.layout.height;
      }}
      style={[sheet.intro, { opacity, transform: [{ translateX: x }, { translateY: y }, { scale }] }]}
    >
      <Animated.View style={[sheet.glow, { transform: [{ translateX: sway }] }]}>
        <DockModeSegment {...choice} />
      </Animated.View>
      {tip ? <ControlText style={sheet.tip}>{tip}</ControlText> : null}
    </Animated.View>
  );
}

const createStyles = (palette: VoiceImmersiveColors, isDark: boolean) =>
  StyleSheet.create({
    intro: {
      position: "absolute",
      left: 0,
      right: 0,
      bottom: "100%",
      marginBottom: GAP,
      zIndex: 1,
      alignItems: "center",
      gap: 6,
      pointerEvents: "box-none",
    },
    glow: { padding: 3, borderRadius: radius.full, backgroundColor: "rgba(129,140,248,0.18)" },
    tip: {
      fontSize: 11,
      textAlign: "center",
      color: palette.dockIntroTip ?? (isDark ? "#a5b4fc" : palette.textSecondary),
    },
  });
