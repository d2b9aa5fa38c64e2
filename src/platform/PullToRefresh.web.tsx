import type { ReactNode } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";

export interface PullToRefreshProps {
  refreshing: boolean;
  onRefresh: () => void;
  /** of the indicator */
  color?: string;
}

export function PullToRefresh(props: PullToRefreshProps) {
  const { children, style } = props as { children?: ReactNode; style?: StyleProp<ViewStyle> };
  return <View style={style}>{children}</View>;
}
