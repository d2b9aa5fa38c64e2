import type { ViewStyle } from "react-native";

/** Lifts a view above what lies below it, with a shadow like the one that phones draw for the depth. */
export const elevation = (depth: number): ViewStyle => ({
  boxShadow: `0 ${depth}px ${2 * depth + 2}px rgba(0, 0, 0, 0.12), 0 0 1px rgba(0, 0, 0, 0.12)`,
});
