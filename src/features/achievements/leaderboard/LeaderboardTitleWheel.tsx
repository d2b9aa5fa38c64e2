/*
 * Draws the titles as a ring seen from its edge: the selected one full size in the middle, the
 * others shrunk and dimmed at its sides. All titles start out transparent and report their
 * laid-out width through measure. Once every width is known, the layout effect works out a place,
 * scale and opacity for each title and moves the animated values there. The first placement is a
 * jump, and later ones are animated unless motion is reduced. A press only calls onChange, so
 * nothing moves until the parent passes back a new value.
 */
import { useLayoutEffect, useRef, useState } from "react";
import { Animated, Easing, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useWindowSize } from "@/platform/windowSize";
import { useDeviceClass } from "@/theme/deviceClass";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { CLIPPED } from "@/ui/clipped";
import { Text } from "@/ui/controls/Text";
import { timing, useAnimatedValue } from "@/ui/motion";
import { EAR_GAP, earHeight, ringDelta, SIDE_RESERVE, titleSizeFor } from "./titleRing";
import { WheatEar } from "./WheatEar";

/**
 * The placing in the effect uses the same factor as the drawing: a side title laid out 100 wide
 * takes up 62.
 */
const SIDE_SCALE = 0.62;
const SIDE_OPACITY = 0.42;
const MOVE = { duration: 300, easing: Easing.bezier(0.22, 1, 0.36, 1) };
const TOUCH_ROOM = { top: 14, bottom: 14, left: 12, right: 12 };

interface LeaderboardTitleWheelProps<Key extends string> {
  /** in the order of the ring; the same ones for as long as the wheel is there */
  options: { key: Key; label: string }[];
  value: Key;
  onChange: (key: Key) => void;
}

/** The titles stand on a ring that is seen from its edge; the selected one is in front, between two ears of wheat. */
export function LeaderboardTitleWheel<Key extends string>({
  options,
  value,
  onChange,
}: LeaderboardTitleWheelProps<Key>) {
  const { colors } = useTheme();
  const { width } = useDeviceClass();
  const reduceMotion = useReduceMotion();
  const labels = options.map(({ label }) => label);
  // The letters are divided by this so that the system's scaling brings them back to size: 30 at a
  // scale of 1.5 is passed on as 20.
  const { fontScale } = useWindowSize();
  /** as it is drawn, however large the letters are elsewhere */
  const size = titleSizeFor(labels, width);
  // By option index; 0 means not measured yet.
  const [widths, setWidths] = useState(() => options.map(() => 0));
  // Kept in state so that the same animated values last through every render. Opacity starts at 0,
  // or the unmeasured titles would show piled up in the middle.
  const [titles] = useState(() =>
    options.map(() => ({
      offset: new Animated.Value(0),
      scale: new Animated.Value(1),
      opacity: new Animated.Value(0),
    })),
  );
  const earOffset = useAnimatedValue(0);
  // Where each title stood after the last placement. While it is undefined nothing has been
  // placed, so there is nothing to animate from.
  const lastDeltas = useRef<number[]>(undefined);
  const isMeasured = widths.every((one) => one > 0);
  const selected = options.findIndex(({ key }) => key === value);

  // Runs again when a width or the size changes too, so the titles also move when only their
  // measurements are new.
  useLayoutEffect(() => {
    if (!isMeasured) return;
    const half = (widths[selected] ?? 0) / 2;
    // From the middle to the near edge of a side title. The last part is the gap, never under 20:
    // a size of 30 gives 27, a size of 20 would give 18 and so gets 20.
    const sideEdge = half + SIDE_RESERVE + Math.max(20, 0.9 * size);
    const deltas = widths.map((_, index) => ringDelta(index, selected, widths.length));
    const isStill = lastDeltas.current === undefined || reduceMotion;
    // Either way the new target replaces an animation that is still running on the value, so quick
    // changes of selection do not fight each other.
    const move = (animated: Animated.Value, toValue: number) => {
      if (isStill) animated.setValue(toValue);
      else timing(animated, { toValue, ...MOVE }).start();
    };

    // One value serves both ears; the render multiplies it by -1 and by 1.
    move(earOffset, half + EAR_GAP);
    titles.forEach(({ offset, scale, opacity }, index) => {
      const delta = deltas[index] ?? 0;
      const before = lastDeltas.current?.[index] ?? 0;
      // The offset moves a title's centre, so half its shrunken width is added to the edge. With
      // an edge of 100 and a width of 80 that is 100 + 24.8, to the left or the right by the sign.
      // For the selected title the sign is 0, and so is the place.
      const place = Math.sign(delta) * (sideEdge + ((widths[index] ?? 0) * SIDE_SCALE) / 2);
      const light = delta === 0 ? 1 : SIDE_OPACITY;
      move(scale, delta === 0 ? 1 : SIDE_SCALE);
      // A title that enters or leaves the front, or keeps its delta, slides straight there. One
      // that goes from -1 to 1 would slide across the front title, so it fades out in 105 ms,
      // jumps while invisible and fades in during 165 ms, which ends shortly before the 300 ms
      // slides.
      if (isStill || delta === 0 || before === 0 || delta === before) {
        move(offset, place);
        move(opacity, light);
        return;
      }
      // From one side to the other it goes behind the ring.
      Animated.sequence([
        timing(opacity, { toValue: 0, ...MOVE, duration: 105 }),
        timing(offset, { toValue: place, duration: 0 }),
        timing(opacity, { toValue: light, ...MOVE, duration: 165 }),
      ]).start();
    });
    // Stored only after the loop, which still needs the previous deltas.
    lastDeltas.current = deltas;
  }, [widths, isMeasured, selected, size, reduceMotion, titles, earOffset]);

  // For a change under half a unit it returns the same array, so React keeps the state and layout
  // cannot set off render after render. The updater form matters because several titles may report
  // before the next render.
  function measure(index: number, measured: number) {
    setWidths((before) =>
      Math.abs((before[index] ?? 0) - measured) < 0.5 ? before : before.with(index, measured),
    );
  }

  return (
    <View accessibilityRole="tablist" style={[styles.wheel, { height: Math.round(size * 1.34) }]}>
      {options.map(({ key, label }, index) => {
        // The fallbacks keep a title without animated values invisible.
        const { offset = 0, scale = 1, opacity = 0 } = titles[index] ?? {};
        return (
          <View key={key} style={styles.place}>
            <Animated.View style={{ opacity, transform: [{ translateX: offset }, { scale }] }}>
              <AnalyticsPressable
                accessibilityRole="tab"
                accessibilityLabel={label}
                accessibilityState={{ selected: key === value }}
                hitSlop={TOUCH_ROOM}
                onPress={() => {
                  // The title in front is already selected, so pressing it reports nothing.
                  if (key !== value) onChange(key);
                }}
                onLayout={({ nativeEvent }) => measure(index, nativeEvent.layout.width)}
              >
                <Text
                  weight="extrabold"
                  color="leaderboardCrestInk"
                  align="center"
                  numberOfLines={1}
                  style={{ fontSize: size / fontScale, lineHeight: Math.round((size * 1.2) / fontScale) }}
                >
                  {label}
                </Text>
              </AnalyticsPressable>
            </Animated.View>
          </View>
        );
      })}
      {isMeasured && (
        <View aria-hidden style={[styles.place, styles.ears]}>
          {[-1, 1].map((side) => (
            <Animated.View
              key={side}
              style={{ transform: [{ translateX: Animated.multiply(earOffset, side) }] }}
            >
              <WheatEar height={earHeight(size)} color={colors.leaderboardCrestInk} mirrored={side > 0} />
            </Animated.View>
          ))}
        </View>
      )}
    </View>
  );
}

/**
 * Each place covers the whole wheel and centres its content, so all offsets count from one shared
 * middle. As the layers overlap, box-none lets a touch pass through to a title further down.
 */
const styles = StyleSheet.create({
  wheel: { marginHorizontal: -spacing.lg, overflow: CLIPPED },
  // Wider than the wheel, so that a long title at its side is cut by the edge and not by dots.
  place: {
    ...StyleSheet.absoluteFill,
    left: -400,
    right: -400,
    alignItems: "center",
    justifyContent: "center",
    pointerEvents: "box-none",
  },
  ears: { flexDirection: "row", pointerEvents: "none" },
});
