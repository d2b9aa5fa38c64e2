import type { ViewStyle } from "react-native";

/** Lifts a view above what lies below it; the platform draws the shadow for the depth. */
export const elevation = (depth: number): ViewStyle => ({ elevation: depth });
