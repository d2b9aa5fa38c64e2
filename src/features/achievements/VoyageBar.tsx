import { useEffect, useState } from "react";
import { Animated, StyleSheet, View } from "react-native";
import Svg, { Path } from "react-native-svg";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme } from "@/theme/ThemeProvider";
import { easeOut, timing, useAnimatedValue } from "@/ui/motion";
import { Loop } from "@/ui/moving/Loop";
import type { LoopMotion } from "@/ui/moving/loopMotion";

const SAILING_MS = 700;
const BOAT_WIDTH = 20;
const ROCKING: LoopMotion = {
  rotate: [
    [0, 0],
    [0.25, 3],
    [0.75, -3],
    [1, 0],
  ],
};

/** The way to the next level. It fills up once, and a boat sails along. The text beside it says the same. */
export function VoyageBar({ percent }: { percent: number }) {
  const { colors } = useTheme();
  const reduceMotion = useReduceMotion();
  const [width, setWidth] = useState(0);
  const isMeasured = width > 0;
  const sailed = useAnimatedValue(0);
  useEffect(() => {
    if (!isMeasured) return;
    timing(sailed, { toValue: 1, duration: reduceMotion ? 0 : SAILING_MS, easing: easeOut }).start();
  }, [sailed, isMeasured, reduceMotion]);

  const end = (width * percent) / 100;
  const along = (to: number) => sailed.interpolate({ inputRange: [0, 1], outputRange: [0, to] });
  // Inside the bar's two ends.
  const harbour = Math.min(Math.max(0, end - BOAT_WIDTH / 2), width - BOAT_WIDTH);
  const boat = (
    <Svg width={BOAT_WIDTH} height={15} viewBox="0 0 20 15">
      <Path d="M9 0V8.5H3.5Z" fill="#FFFFFF" />
      <Path d="M10.2 2L15 8.5H10.2Z" fill="#FFE0B0" />
      <Path d="M1 9.5H19L16 15H4.5Z" fill="#FFFFFF" />
    </Svg>
  );
  return (
    <View aria-hidden onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      <View style={[styles.track, { backgroundColor: colors.achievementsLevelTrack }]}>
        {isMeasured && (
          <Animated.View
            style={[
              styles.fill,
              {
                width: end,
                backgroundColor: colors.achievementsLevelFill,
                // It comes out of the left end in one piece, so that its round end keeps its shape.
                transform: [{ translateX: Animated.subtract(along(end), end) }],
              },
            ]}
          >
            <View style={styles.gloss} />
          </Animated.View>
        )}
      </View>
      {isMeasured && (
        <Animated.View style={[styles.boat, { transform: [{ translateX: along(harbour) }] }]}>
          {reduceMotion ? (
            boat
          ) : (
            <Loop duration={3600} motion={ROCKING} easing="linear">
              {boat}
            </Loop>
          )}
        </Animated.View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  track: { height: 10, borderRadius: 5, overflow: "hidden" },
  fill: { height: 10, borderRadius: 5, paddingTop: 2, paddingHorizontal: 6 },
  gloss: { height: 2, borderRadius: 1, backgroundColor: "rgba(255,255,255,0.5)" },
  boat: { position: "absolute", top: -9, left: 0 },
});
