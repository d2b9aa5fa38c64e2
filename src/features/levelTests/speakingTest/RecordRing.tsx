/*
 * Draws a ring around its children that fills clockwise from the top as `recorded` grows, with a
 * dot at the share given by `enough`. The dot takes the accent colour once that share is reached.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import Svg, { Circle } from "react-native-svg";
import { useTheme } from "@/theme/ThemeProvider";
import { VoiceHalo } from "./VoiceHalo";

interface RecordRingProps {
  /** of the longest answer, from 0 to 1 */
  recorded: number;
  /** Where the answer begins to count. */
  enough: number;
  children: ReactNode;
}

const SIZE = 116;
/**
 * The dot's outline covers its fill down to a radius of 5, and 53 + 5 = 58 is half of SIZE. A
 * larger radius would push the dot past the edge of the drawing.
 */
const RADIUS = 53;
/**
 * The circumference, about 333, turns a share into a dash: at 0.5 the dash is about 166.5 long.
 * The gap is a whole circumference, so no second dash shows.
 */
const LENGTH = 2 * Math.PI * RADIUS;

/** Fills up while somebody speaks: past the dot, the answer is long enough. */
export function RecordRing({ recorded, enough, children }: RecordRingProps) {
  const { colors } = useTheme();
  const middle = SIZE / 2;
  const circle = { cx: middle, cy: middle, r: RADIUS, fill: "none", strokeWidth: 6 };
  // Angle 0 points to the right, so a quarter turn is taken off to start at the top, like the
  // rotated arc. With `enough` at 0.25 the angle is 0 and the dot sits at x 111, y 58.
  const angle = 2 * Math.PI * enough - Math.PI / 2;
  return (
    <View style={styles.ring}>
      <VoiceHalo />
      <View aria-hidden style={[styles.ground, { backgroundColor: colors.surface }]}>
        <Svg width={SIZE} height={SIZE}>
          <Circle {...circle} stroke={colors.gray300} />
          <Circle
            {...circle}
            stroke={colors.accent}
            strokeLinecap="round"
            strokeDasharray={`${Math.min(1, recorded) * LENGTH} ${LENGTH}`}
            transform={`rotate(-90 ${middle} ${middle})`}
          />
          <Circle
            cx={middle + RADIUS * Math.cos(angle)}
            cy={middle + RADIUS * Math.sin(angle)}
            r={6.5}
            fill={recorded >= enough ? colors.accent : colors.gray400}
            stroke={colors.surface}
            strokeWidth={3}
          />
        </Svg>
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  ring: { width: 156, height: 156, alignItems: "center", justifyContent: "center" },
  ground: { position: "absolute", width: SIZE, height: SIZE, borderRadius: SIZE / 2 },
});
