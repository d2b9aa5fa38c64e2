import type { RefObject } from "react";
import type { ScrollView, ScrollViewProps } from "react-native";

/** What is read stays where it is when something comes above it; the first child of the content does not count. */
export const useKeptPlace = (
  _scroll: RefObject<ScrollView | null>,
  isOn: boolean,
): Partial<ScrollViewProps> => (isOn ? { maintainVisibleContentPosition: { minIndexForVisible: 1 } } : {});
