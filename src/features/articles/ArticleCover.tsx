import { Image } from "expo-image";
import { useState } from "react";
import { View } from "react-native";
import { useTheme } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { Text } from "@/ui/Text";
import { coverColor } from "./articleColors";

interface ArticleCoverProps {
  /** "image" shows the picture, anything else the emoji. */
  kind?: string;
  imageUrl?: string;
  emoji?: string;
  palette?: string;
}

const NEWSPAPER = "\u{1F5DE}\uFE0F";
export const COVER_SIZE = 60;

export function ArticleCover({ kind, imageUrl, emoji, palette }: ArticleCoverProps) {
  const { isDark } = useTheme();
  const [isBroken, setIsBroken] = useState(false);
  return (
    <View
      aria-hidden
      style={{
        width: COVER_SIZE,
        height: COVER_SIZE,
        alignItems: "center",
        justifyContent: "center",
        borderRadius: radius.md,
        overflow: "hidden",
        backgroundColor: coverColor(palette, isDark),
      }}
    >
      {kind === "image" && imageUrl && !isBroken ? (
        <Image
          source={imageUrl}
          contentFit="cover"
          onError={() => setIsBroken(true)}
          style={{ width: "100%", height: "100%" }}
        />
      ) : (
        <Text size="xxl">{emoji || NEWSPAPER}</Text>
      )}
    </View>
  );
}
