import { RefreshControl } from "react-native";
import type { PullToRefreshProps } from "@/platform/types";

export type { PullToRefreshProps };

/** Stands in the `refreshControl` of a scroll view or list. */
export function PullToRefresh({ color, ...props }: PullToRefreshProps) {
  // The scroll view hands its child and style to the control, so everything else is passed on.
  return <RefreshControl {...props} tintColor={color} colors={color ? [color] : undefined} />;
}
