import { useState } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";
import Svg, { Path } from "react-native-svg";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme } from "@/theme/ThemeProvider";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";
import { Loop } from "@/ui/moving/Loop";

interface WrittenLineProps {
  /** of Orvo, who is square */
  size: number;
  /** The line begins anew again and again, as while something is being written. */
  isBusy?: boolean;
  style?: StyleProp<ViewStyle>;
}

const HEIGHT = 40;
/** Where the line lies at its end, from above. */
const LINE_END = 36;
/** The pencil's tip, as shares of Orvo's picture. */
const TIP = { x: 0.105, y: 0.895 };
/** A heading on the line ends before the loop, where there is room. */
const LONG_HEADING = 160;
const DRAWING_MS = 600;
const PAUSE_MS = 1800;

/** Orvo writes a line with one loop in it, as long as there is room. It only decorates. */
export function WrittenLine({ size, isBusy = false, style }: WrittenLineProps) {
  const { colors, isDark } = useTheme();
  const reduceMotion = useReduceMotion();
  const [width, setWidth] = useState(0);
  const length = Math.round(width - size * (1 - TIP.x));
  const line = length > 0 && (
    <Svg width={length} height={HEIGHT} fill="none">
      <Path
        d={lineOf(length)}
        stroke={isDark ? colors.accentDark : colors.accent}
        strokeWidth={3}
        strokeLinecap="round"
      />
    </Svg>
  );
  return (
    <View
      aria-hidden
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      style={[{ height: size, pointerEvents: "none" }, style]}
    >
      <View
        style={{
          position: "absolute",
          left: 0,
          top: size * TIP.y - LINE_END,
          width: Math.max(0, length),
          height: HEIGHT,
          overflow: "hidden",
        }}
      >
        {reduceMotion || !line ? (
          line
        ) : (
          <Uncovered key={length} length={length} isBusy={isBusy}>
            {line}
          </Uncovered>
        )}
      </View>
      <View style={{ position: "absolute", right: 0, top: 0 }}>
        <OrvoPicture name="writes" size={size} />
      </View>
    </View>
  );
}

/** Shows the line from left to right: a window slides in while the line in it stays where it is. */
function Uncovered({
  length,
  isBusy,
  children,
}: {
  length: number;
  isBusy: boolean;
  children: React.ReactNode;
}) {
  const drawn = isBusy ? DRAWING_MS / (DRAWING_MS + PAUSE_MS) : 1;
  const timing = { duration: isBusy ? DRAWING_MS + PAUSE_MS : DRAWING_MS, once: !isBusy };
  const from = (start: number) =>
    [
      [0, start],
      [drawn, 0],
      [1, 0],
    ] as const;
  return (
    <Loop {...timing} motion={{ translateX: from(-length) }} style={{ width: length, overflow: "hidden" }}>
      <Loop {...timing} motion={{ translateX: from(length) }}>
        {children}
      </Loop>
    </Loop>
  );
}

/** The loop keeps its size; what lies before and after it grows with the line. */
function lineOf(length: number): string {
  const loose = Math.max(30, length - 72);
  const before = Math.round(Math.max(loose * 0.75, Math.min(loose - 4, LONG_HEADING)));
  const at = (start: number, share: number, room: number) => (start + share * room).toFixed(1);
  const end = before + 70;
  return [
    `M2 34C${at(2, 0.39, before)} 29 ${at(2, 0.66, before)} 39 ${before + 2} 33`,
    "c18-5 28-29 14-29c-14 0-4 25 14 30c12 4 26 1 40-1",
    `C${at(end, 0.4, loose - before)} 29 ${at(end, 0.7, loose - before)} 38 ${length - 2} ${LINE_END}`,
  ].join("");
}
