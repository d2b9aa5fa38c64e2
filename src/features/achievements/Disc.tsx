import type { ReactNode } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";

interface DiscProps {
  size: number;
  color: string;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** The round ground of a sign. It says nothing that does not stand beside it in words. */
export const Disc = ({ size, color, style, children }: DiscProps) => (
  <View
    aria-hidden
    style={[
      {
        width: size,
        height: size,
        alignItems: "center",
        justifyContent: "center",
        borderRadius: size / 2,
        backgroundColor: color,
      },
      style,
    ]}
  >
    {children}
  </View>
);
