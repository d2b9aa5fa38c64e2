import type { ReactNode } from "react";
import { View } from "react-native";
import { radius } from "@/theme/tokens";

interface CoverSquareProps {
  color: string;
  size?: number;
  children: ReactNode;
}

/** What the cover of an article is drawn on. It says nothing that the card does not say in words. */
export function CoverSquare({ color, size = 60, children }: CoverSquareProps) {
  return (
    <View
      aria-hidden
      style={{
        width: size,
        height: size,
        alignItems: "center",
        justifyContent: "center",
        borderRadius: radius.md,
        overflow: "hidden",
        backgroundColor: color,
      }}
    >
      {children}
    </View>
  );
}
