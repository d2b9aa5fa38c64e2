import { View } from "react-native";
import { Loop } from "@/ui/moving/Loop";

interface BubbleSpinnerProps {
  /** The height. */
  size?: number;
  color?: string;
}

/** In a box 26 wide and 18 high. */
const bubbles = [
  { x: 6, y: 13, radius: 2.4, delay: 0 },
  { x: 13, y: 13, radius: 1.9, delay: 350 },
  { x: 19.5, y: 13, radius: 2.1, delay: 700 },
];

/** A busy mark small enough for a button, which says itself that it is busy. */
export function BubbleSpinner({ size = 18, color = "#00B86C" }: BubbleSpinnerProps) {
  const unit = size / 18;
  return (
    <View style={{ width: 26 * unit, height: size }}>
      {bubbles.map(({ x, y, radius, delay }) => (
        <Loop
          key={x}
          duration={1400}
          delay={delay}
          easing="easeIn"
          motion={{
            opacity: [
              [0, 0],
              [0.25, 1],
              [1, 0],
            ],
            translateY: [
              [0, 4 * unit],
              [1, -11 * unit],
            ],
            scale: [
              [0, 0.4],
              [1, 1],
            ],
          }}
          style={{
            position: "absolute",
            left: (x - radius - 1) * unit,
            bottom: (18 - y - radius - 1) * unit,
            width: (2 * radius + 2) * unit,
            height: (2 * radius + 2) * unit,
            borderWidth: 2 * unit,
            borderRadius: (radius + 1) * unit,
            borderColor: color,
          }}
        />
      ))}
    </View>
  );
}
