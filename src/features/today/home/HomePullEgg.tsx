import { type Ref, useEffect, useImperativeHandle, useState } from "react";
import { Animated, Easing, StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { systemClock } from "@/platform/clock";
import { haptic } from "@/theme/haptics";
import { useTheme } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { spring, timing, useAnimatedValue } from "@/ui/motion";
import { Loop } from "@/ui/moving/Loop";
import { type LoopMotion, thereAndBack } from "@/ui/moving/loopMotion";
import { createPullEgg, type PullEggState } from "./pullEgg";

export interface HomePullEggHandle {
  /** On every scroll event: the list's offset, and whether the finger is still down. */
  onPull(offsetY: number, dragging: boolean): void;
  onRelease(offsetY: number): void;
}

const BOB: LoopMotion = { translateY: thereAndBack(0, -5), rotate: thereAndBack(-5, 4) };

/** Where each drop of the splash flies to. */
const DROPS = [
  [-34, -34],
  [30, -42],
  [-16, -50],
  [40, -22],
  [10, -56],
] as const;

/** A sea creature that peeks out above a list for whoever pulls far enough. It lies along the bottom of its host. */
export function HomePullEgg({ ref }: { ref?: Ref<HomePullEggHandle> }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const [egg] = useState(() =>
    createPullEgg({ clock: systemClock, haptic, onChange: (next) => setState(next) }),
  );
  const [state, setState] = useState<PullEggState>(egg.initial);
  useImperativeHandle(ref, () => ({ onPull: egg.onPull, onRelease: egg.onRelease }), [egg]);
  useEffect(() => egg.dispose, [egg]);
  const jump = useJump(state.isCelebrating);

  return (
    <View style={styles.area}>
      {DROPS.map(([x, y], place) => (
        <Drop key={`${x} ${y}`} x={x} y={y} delay={place * 45} isFlying={state.isCelebrating} />
      ))}
      {state.isRevealed ? (
        <View style={[styles.bubble, { backgroundColor: colors.background }]}>
          <Text size="xs" weight="bold">
            {t(state.creature.line)}
          </Text>
        </View>
      ) : null}
      <Animated.View style={{ transform: jump }}>
        <Loop duration={2400} motion={BOB}>
          <Text style={styles.creature}>{state.creature.picture}</Text>
        </Loop>
      </Animated.View>
    </View>
  );
}

function useJump(isCelebrating: boolean) {
  const height = useAnimatedValue(0);
  useEffect(() => {
    if (!isCelebrating) return;
    height.setValue(0);
    Animated.sequence([
      spring(height, { toValue: 1, friction: 3, tension: 140 }),
      Animated.delay(900),
      timing(height, { toValue: 0, duration: 260, easing: Easing.in(Easing.quad) }),
    ]).start();
  }, [isCelebrating, height]);
  return [
    { translateY: height.interpolate({ inputRange: [0, 1], outputRange: [0, -12] }) },
    { scale: height.interpolate({ inputRange: [0, 1], outputRange: [1, 1.22] }) },
  ];
}

interface DropProps {
  x: number;
  y: number;
  delay: number;
  isFlying: boolean;
}

function Drop({ x, y, delay, isFlying }: DropProps) {
  const { colors } = useTheme();
  const flight = useAnimatedValue(0);
  useEffect(() => {
    if (!isFlying) return;
    flight.setValue(0);
    timing(flight, { toValue: 1, duration: 620, delay, easing: Easing.out(Easing.quad) }).start();
  }, [isFlying, delay, flight]);
  const along = (to: number) => flight.interpolate({ inputRange: [0, 1], outputRange: [0, to] });
  const opacity = flight.interpolate({ inputRange: [0, 0.15, 1], outputRange: [0, 0.95, 0] });
  return (
    <Animated.View
      style={[
        styles.drop,
        {
          backgroundColor: colors.accent,
          opacity,
          transform: [{ translateX: along(x) }, { translateY: along(y) }],
        },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  area: {
    position: "absolute",
    right: 0,
    bottom: 4,
    left: 0,
    alignItems: "center",
    pointerEvents: "none",
  },
  bubble: { marginBottom: 22, paddingHorizontal: 16, paddingVertical: 5, borderRadius: radius.full },
  creature: { fontSize: 42 },
  drop: { position: "absolute", bottom: 22, width: 7, height: 7, borderRadius: 4 },
});
