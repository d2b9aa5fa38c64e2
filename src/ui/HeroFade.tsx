import { useId } from "react";
import { View } from "react-native";
import Svg, { LinearGradient, Rect, Stop } from "react-native-svg";

interface HeroFadeProps {
  from: string;
  to: string;
  height?: number;
}

/** Phones take a stop's alpha from its opacity alone. */
function stopOf(color: string) {
  const [, stopColor = color, alpha = "ff"] = /^(#\w{6})(\w\w)$/.exec(color) ?? [];
  return { stopColor, stopOpacity: Number.parseInt(alpha, 16) / 255 };
}

/** Leads from one colour to another along a bottom edge. */
export function HeroFade({ from, to, height = 56 }: HeroFadeProps) {
  // Screens of one kind may lie on each other, and browsers take nothing from the hidden one.
  const id = useId();
  return (
    <View style={{ position: "absolute", right: 0, bottom: 0, left: 0, height, pointerEvents: "none" }}>
      <Svg width="100%" height="100%">
        <LinearGradient id={id} x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" {...stopOf(from)} />
          <Stop offset="1" {...stopOf(to)} />
        </LinearGradient>
        <Rect width="100%" height="100%" fill={`url(#${id})`} />
      </Svg>
    </View>
  );
}
