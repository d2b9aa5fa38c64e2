/*
 * Draws the mascot in a beaker, with bubbles rising above it on request. The picture fills a fixed
 * square, and the bubbles are placed from its middle and its top edge, so they stand outside the
 * box and need free room there. It takes no touches and is hidden from screen readers.
 */
import { StyleSheet, View } from "react-native";
import Svg, { Circle, Path } from "react-native-svg";
import { useReduceMotion } from "@/theme/reduceMotion";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";
import { Loop } from "@/ui/moving/Loop";

/** As high as it is wide; the beaker's foot ends a little above. */
const SIZE = 185;
/**
 * Taken off again by a negative margin, so the bath fills 185 - 5 = 180 in the layout.
 */
const BELOW_FOOT = 5;
export const BATH_HEIGHT = SIZE - BELOW_FOOT;

/** Sideways from the middle and upwards from the beaker. */
const BUBBLES = [
  { x: 26, y: 10, r: 7.5 },
  { x: -12, y: 27, r: 5.5 },
  { x: 48, y: 36, r: 10 },
  { x: 18, y: 58, r: 14.5 },
  { x: -24, y: 76, r: 7 },
  { x: 54, y: 80, r: 17.5 },
];

/** The mascot bathes where the Lab has room. */
export function BathingOrvo({ withBubbles = false }: { withBubbles?: boolean }) {
  return (
    <View aria-hidden pointerEvents="none" style={styles.bath}>
      {withBubbles
        ? BUBBLES.map((bubble, index) => <Bubble key={bubble.x} index={index} {...bubble} />)
        : null}
      <OrvoPicture name="beaker" size={SIZE} />
    </View>
  );
}

function Bubble({ index, x, y, r }: (typeof BUBBLES)[number] & { index: number }) {
  const isStill = useReduceMotion();
  // x and y lead to the centre of a bubble, and r is taken off to get its corner: the first has
  // left 92.5 + 26 - 7.5 = 111 and bottom 185 + 10 - 7.5 = 187.5.
  const place = { left: SIZE / 2 + x - r, bottom: SIZE + y - r };
  // The drawing is scaled by r / 10, so a stroke of 16 / r comes out 1.6 wide at each size.
  const drawing = (
    <Svg width={2 * r} height={2 * r} viewBox="-10 -10 20 20">
      <Circle r={9.2} fill="#E4DAFB" stroke="#BBA8F3" strokeWidth={16 / r} />
      <Path
        d="M-5.4 0 A5.4 5.4 0 0 1 -2 -5"
        fill="none"
        stroke="#FFF"
        strokeWidth={2}
        strokeLinecap="round"
      />
    </Svg>
  );
  if (isStill) return <View style={[styles.bubble, place]}>{drawing}</View>;
  // Longer rounds for later bubbles, from 5200 to 8700, keep them out of step. Opacity is 0 at
  // both ends, so none is seen where its path starts or stops.
  return (
    <Loop
      duration={5200 + index * 700}
      easing="easeInOut"
      motion={{
        translateY: [
          [0, 12],
          [1, -12],
        ],
        opacity: [
          [0, 0],
          [0.2, 1],
          [0.8, 1],
          [1, 0],
        ],
      }}
      style={[styles.bubble, place]}
    >
      {drawing}
    </Loop>
  );
}

const styles = StyleSheet.create({
  bath: { width: SIZE, height: SIZE, marginBottom: -BELOW_FOOT },
  bubble: { position: "absolute" },
});
