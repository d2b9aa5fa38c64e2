import type { ScrollViewProps } from "react-native";

/** For what scrolls: rows that leave at the top fade out over so many points. iOS cuts them off. */
export const fadedTop = (points: number): Pick<ScrollViewProps, "fadingEdgeLength" | "style"> => ({
  fadingEdgeLength: { start: points, end: 0 },
});
