import { StyleSheet } from "react-native";
import Svg, { G, LinearGradient, Path, Rect, Stop, Text } from "react-native-svg";
import type { ChartSketch } from "./sketch";

/** The drawing fills its box, whatever the box's proportions. */
const stretched = {
  width: "100%",
  height: "100%",
  viewBox: "0 0 100 60",
  preserveAspectRatio: "none",
  style: [StyleSheet.absoluteFill],
};

const round = { fill: "none", strokeLinecap: "round", strokeLinejoin: "round" } as const;

export function SeaDrawing({ islands, islandShades, waves, routeDone, routeTodo, arrow }: ChartSketch) {
  return (
    <Svg {...stretched}>
      <LinearGradient id="chart-sea" x1="0" y1="0" x2="0" y2="1">
        <Stop offset="0" stopColor="#16283E" />
        <Stop offset="0.55" stopColor="#101E30" />
        <Stop offset="1" stopColor="#0B1626" />
      </LinearGradient>
      <Rect width="100" height="60" fill="url(#chart-sea)" />
      {islands.map((outline, index) => (
        <Path
          key={outline}
          {...round}
          d={outline}
          fill="rgba(207,228,242,0.045)"
          stroke="rgba(207,228,242,0.72)"
          strokeWidth={index ? 0.62 : 0.7}
        />
      ))}
      <G {...round} stroke="rgba(207,228,242,0.32)" strokeWidth={0.38}>
        {islandShades.map((shade) => (
          <Path key={shade} d={shade} />
        ))}
      </G>
      <G {...round} stroke="rgba(207,228,242,0.25)" strokeWidth={0.4}>
        {waves.map((wave) => (
          <Path key={wave} d={wave} />
        ))}
      </G>
      {routeDone && (
        <Path
          {...round}
          d={routeDone}
          stroke="rgba(245,239,223,0.88)"
          strokeWidth={0.95}
          strokeDasharray="3.6 2.9"
        />
      )}
      {routeTodo && (
        <Path
          {...round}
          d={routeTodo}
          stroke="rgba(207,228,242,0.3)"
          strokeWidth={0.8}
          strokeDasharray="1 3.4"
        />
      )}
      {arrow && <Path {...round} d={arrow} stroke="rgba(207,228,242,0.8)" strokeWidth={0.55} />}
    </Svg>
  );
}

/** Hides the far side of the sea, with the stops that lie there. */
export const Fog = ({ edge }: { edge: string }) => (
  <Svg {...stretched} style={[StyleSheet.absoluteFill, { pointerEvents: "none" }]}>
    <LinearGradient id="chart-fog" x1="0" y1="0" x2="1" y2="0">
      <Stop offset="0" stopColor="#0B1626" stopOpacity={0} />
      <Stop offset="0.35" stopColor="#0B1626" stopOpacity={0.6} />
      <Stop offset="0.75" stopColor="#08111E" stopOpacity={0.96} />
      <Stop offset="1" stopColor="#08111E" stopOpacity={0.96} />
    </LinearGradient>
    <Rect x="60" width="40" height="60" fill="url(#chart-fog)" />
    <Path {...round} d={edge} stroke="rgba(207,228,242,0.4)" strokeWidth={0.4} opacity={0.38} />
    <Text x="90" y="49" fontSize="4.6" fill="rgba(150,175,195,0.5)" transform="rotate(8 90 49)">
      ?
    </Text>
  </Svg>
);
