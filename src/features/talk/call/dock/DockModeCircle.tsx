import ArrowLeftRight from "lucide-react-native/icons/arrow-left-right";
import { useEffect, useRef, useState } from "react";
import { Animated, Easing, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useImmersiveStyles, type VoiceImmersiveColors } from "@/features/talk/call/immersivePalette";
import { timing, useAnimatedValue } from "@/ui/motion";
import { useLatest } from "@/ui/useLatest";
import { usePresence } from "@/ui/usePresence";
import { DockModeSegment, segmentFill } from "./DockModeSegment";
import { type DockModeChoice, iconOfMode } from "./dockModes";
import { DOCK_INTRO_POP_MS } from "./modeIntro";

const CLOSE_UNUSED_MS = 4000;
const CLOSE_CHOSEN_MS = 1000;
const BAND_WIDTH = 800;
const MARGIN = 8;

interface DockModeCircleProps extends DockModeChoice {
  size: number;
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Changes with every touch on the screen of the call. */
  activitySignal: number;
  /** The button pops each time it rises. */
  bounceSignal: number;
  /** Where the button's middle lies in the row of the dock, and how wide that is; 0 until it is known. */
  centerX: number;
  rowWidth: number;
}

/** How far to move the choice so that it stays in the row. */
export function shiftIntoRow(width: number, centerX: number, rowWidth: number): number {
  if (width === 0 || rowWidth <= 0) return 0;
  const left = centerX - width / 2;
  const right = centerX + width / 2;
  if (left < MARGIN) return MARGIN - left;
  return right > rowWidth - MARGIN ? rowWidth - MARGIN - right : 0;
}

/** The way of speaking that is on, and behind it the choice. */
export function DockModeCircle({
  size,
  open,
  onOpenChange,
  activitySignal,
  bounceSignal,
  centerX,
  rowWidth,
  ...choice
}: DockModeCircleProps) {
  const { mode, labels, onSelect } = choice;
  const { sheet, ink } = useImmersiveStyles(createStyles);
  const latest = useLatest({ open, onOpenChange });
  const closing = useRef<ReturnType<typeof setTimeout>>(undefined);
  const isOwnTouch = useRef(false);

  function closeIn(ms: number) {
    clearTimeout(closing.current);
    closing.current = setTimeout(() => latest.current.onOpenChange(false), ms);
  }
  useEffect(() => {
    if (!open) clearTimeout(closing.current);
  }, [open]);
  useEffect(() => () => clearTimeout(closing.current), []);

  const knownActivity = useRef(activitySignal);
  useEffect(() => {
    if (knownActivity.current === activitySignal) return;
    knownActivity.current = activitySignal;
    if (!isOwnTouch.current && latest.current.open) latest.current.onOpenChange(false);
    isOwnTouch.current = false;
  }, [activitySignal, latest]);

  const pop = usePop(bounceSignal);
  const Icon = iconOfMode(mode);
  const circle = { width: size, height: size, borderRadius: size / 2 };
  const ring = { width: size + 12, height: size + 12, borderRadius: size / 2 + 6 };
  return (
    <View
      // It only listens, and leaves the touch to whoever wants it.
      onStartShouldSetResponderCapture={() => {
        isOwnTouch.current = true;
        return false;
      }}
    >
      <Animated.View
        style={[
          sheet.ring,
          ring,
          { opacity: pop.interpolate({ inputRange: [0, 1], outputRange: [0, 1], extrapolate: "clamp" }) },
        ]}
      />
      <Animated.View
        style={{ transform: [{ scale: pop.interpolate({ inputRange: [0, 1], outputRange: [1, 1.18] }) }] }}
      >
        <AnalyticsPressable
          accessibilityRole="button"
          accessibilityLabel={labels[mode]}
          accessibilityState={{ expanded: open }}
          hitSlop={8}
          onPress={() => {
            onOpenChange(!open);
            if (!open) closeIn(CLOSE_UNUSED_MS);
          }}
          style={[sheet.circle, circle]}
        >
          <Icon size={20} color={ink} />
          <View style={sheet.badge}>
            <ArrowLeftRight size={10} color={ink} />
          </View>
        </AnalyticsPressable>
      </Animated.View>
      <Popover open={open} size={size} centerX={centerX} rowWidth={rowWidth}>
        {(style) => (
          <DockModeSegment
            {...choice}
            style={style}
            onSelect={(next) => {
              onSelect(next);
              closeIn(CLOSE_CHOSEN_MS);
            }}
          />
        )}
      </Popover>
    </View>
  );
}

interface PopoverProps {
  open: boolean;
  size: number;
  centerX: number;
  rowWidth: number;
  children: (style: { transform: { translateX: number }[] }) => React.ReactNode;
}

function Popover({ open, size, centerX, rowWidth, children }: PopoverProps) {
  const { sheet } = useImmersiveStyles(createStyles);
  const [width, setWidth] = useState(0);
  const shown = useAnimatedValue(0);
  const isPresent = usePresence(open, (isOpen) =>
    timing(shown, { toValue: isOpen ? 1 : 0, duration: 200, easing: Easing.out(Easing.quad) }),
  );
  if (!isPresent) return null;
  const rise = shown.interpolate({ inputRange: [0, 1], outputRange: [6, 0] });
  return (
    <Animated.View
      style={[
        sheet.band,
        !open && sheet.passing,
        { bottom: size + 12, left: (size - BAND_WIDTH) / 2 },
        { opacity: shown, transform: [{ translateY: rise }] },
      ]}
    >
      <View style={sheet.arrow} />
      <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
        {children({ transform: [{ translateX: shiftIntoRow(width, centerX, rowWidth) }] })}
      </View>
    </Animated.View>
  );
}

/** Swells and settles each time the signal rises. */
function usePop(signal: number) {
  const pop = useAnimatedValue(0);
  const known = useRef(signal);
  useEffect(() => {
    if (known.current === signal) return;
    known.current = signal;
    if (signal <= 0) return;
    pop.setValue(0);
    const motion = Animated.sequence([
      timing(pop, { toValue: 1, duration: 0.4 * DOCK_INTRO_POP_MS, easing: Easing.out(Easing.quad) }),
      timing(pop, { toValue: 0, duration: 0.6 * DOCK_INTRO_POP_MS, easing: Easing.out(Easing.back(2)) }),
    ]);
    motion.start();
    return () => motion.stop();
  }, [signal, pop]);
  return pop;
}

const createStyles = (palette: VoiceImmersiveColors, isDark: boolean) => ({
  ink: palette.dockModeOnText,
  sheet: StyleSheet.create({
    circle: {
      alignItems: "center",
      justifyContent: "center",
      backgroundColor: palette.dockCircleBg ?? (isDark ? "rgba(255,255,255,0.045)" : palette.chipBg),
    },
    badge: {
      position: "absolute",
      right: -2,
      bottom: -2,
      width: 18,
      height: 18,
      borderRadius: 9,
      borderWidth: 1,
      alignItems: "center",
      justifyContent: "center",
      borderColor: palette.dockBadgeBorder ?? (isDark ? "rgba(165,180,252,0.4)" : palette.dockSwitchBorder),
      backgroundColor: palette.dockBadgeBg ?? (isDark ? "#1e1b4b" : palette.dockSwitchBg),
    },
    ring: {
      position: "absolute",
      top: -6,
      left: -6,
      backgroundColor: "rgba(129,140,248,0.25)",
      pointerEvents: "none",
    },
    band: { position: "absolute", width: BAND_WIDTH, alignItems: "center", pointerEvents: "box-none" },
    passing: { pointerEvents: "none" },
    arrow: {
      position: "absolute",
      bottom: -5,
      width: 10,
      height: 10,
      borderRightWidth: 1,
      borderBottomWidth: 1,
      borderColor: palette.dockSwitchBorder,
      backgroundColor: segmentFill(palette, isDark),
      transform: [{ rotate: "45deg" }],
    },
  }),
});
