import { View } from "react-native";
import Svg, { LinearGradient, Rect, Stop } from "react-native-svg";

/** Deepens the colour of a hero towards its bottom edge. Each hero on a page has a `name` of its own. */
export function HeroFade({ name, from, to }: { name: string; from: string; to: string }) {
  return (
    <View style={{ position: "absolute", right: 0, bottom: 0, left: 0, height: 56, pointerEvents: "none" }}>
      <Svg width="100%" height="100%">
        <LinearGradient id={name} x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" stopColor={from} />
          <Stop offset="1" stopColor={to} />
        </LinearGradient>
        <Rect width="100%" height="100%" fill={`url(#${name})`} />
      </Svg>
    </View>
  );
}
