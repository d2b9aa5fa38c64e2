import type { ScrollViewProps, ViewStyle } from "react-native";

/** For what scrolls: rows that leave at the top fade out over so many points. */
export const fadedTop = (points: number): Pick<ScrollViewProps, "fadingEdgeLength" | "style"> => ({
  style: { maskImage: `linear-gradient(transparent, black ${points}px)` } as ViewStyle,
});
