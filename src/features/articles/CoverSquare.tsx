import type { ReactNode } from "react";
import { View } from "react-native";
import { radius } from "@/theme/tokens";

const SIZE = 60;

/** What the cover of an article is drawn on. It says nothing that the card does not say in words. */
export function CoverSquare({ color, children }: { color: string; children: ReactNode }) {
  return (
    <View
      aria-hidden
      style={{
        width: SIZE,
        height: SIZE,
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
