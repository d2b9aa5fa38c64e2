import type { ReactNode } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";

interface CoveredProps {
  /** Something lies over the content: it stays, but nobody can reach it. */
  when: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

export function Covered({ when, style, children }: CoveredProps) {
  return (
    <View aria-hidden={when} style={style}>
      {children}
    </View>
  );
}
