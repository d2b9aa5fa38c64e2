import { type ReactNode, useLayoutEffect, useRef } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";

interface CoveredProps {
  /** Something lies over the content: it stays, but nobody can reach it. */
  when: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

export function Covered({ when, style, children }: CoveredProps) {
  const view = useRef<View>(null);
  useLayoutEffect(() => {
    // Also keeps the focus of the keyboard out.
    if (view.current) (view.current as unknown as HTMLElement).inert = when;
  }, [when]);
  return (
    <View ref={view} style={style}>
      {children}
    </View>
  );
}
