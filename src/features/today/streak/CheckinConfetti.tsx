import { useEffect, useState } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { useReduceMotion } from "@/theme/reduceMotion";
import { timing, useAnimatedValue } from "@/ui/motion";

const COLORS = ["#2f9e7d", "#e0a93b", "#5cc4a3", "#f0c674", "#ffffff", "#ff9b7c"];
const COUNT = 18;
const DELAY = 600;

function scatter() {
  return Array.from({ length: COUNT }, (_, index) => {
    const angle = (index / COUNT) * 2 * Math.PI;
    const distance = 55 + Math.random() * 85;
    return { x: Math.cos(angle) * distance, y: Math.sin(angle) * distance - 55 };
  });
}

/** One burst over the calendar. */
export function CheckinConfetti() {
  const reduceMotion = useReduceMotion();
  const flight = useAnimatedValue(0);
  const [pieces] = useState(scatter);

  useEffect(() => {
    if (reduceMotion) return;
    const burst = Animated.sequence([Animated.delay(DELAY), timing(flight, { toValue: 1, duration: 750 })]);
    burst.start();
    return () => burst.stop();
  }, [reduceMotion, flight]);

  const opacity = flight.interpolate({ inputRange: [0, 0.001, 1], outputRange: [0, 1, 0] });
  const to = (end: number) => flight.interpolate({ inputRange: [0, 1], outputRange: [0, end] });
  const turn = (degrees: number) =>
    flight.interpolate({ inputRange: [0, 1], outputRange: ["0deg", `${degrees}deg`] });
  return (
    <View pointerEvents="none" style={StyleSheet.absoluteFill}>
      {pieces.map(({ x, y }, index) => (
        <Animated.View
          // biome-ignore lint/suspicious/noArrayIndexKey: the pieces never change places
          key={index}
          style={[
            styles.piece,
            index % 3 === 0 ? styles.large : styles.small,
            {
              borderRadius: index % 2 === 0 ? 5 : 2,
              backgroundColor: COLORS[index % COLORS.length],
              opacity,
            },
            { transform: [{ translateX: to(x) }, { translateY: to(y) }, { rotate: turn(360 + 20 * index) }] },
          ]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  piece: { position: "absolute", top: "42%", left: "50%", marginTop: -4, marginLeft: -4 },
  large: { width: 10, height: 10 },
  small: { width: 7, height: 7 },
});
