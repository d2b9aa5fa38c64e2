import { Image } from "expo-image";
import { useState } from "react";
import { useTheme } from "@/theme/ThemeProvider";
import { Text } from "@/ui/controls/Text";
import { coverColor } from "./articleLook";
import { CoverSquare } from "./CoverSquare";

interface ArticleCoverProps {
  /** "image" shows the picture, anything else the emoji. */
  kind?: string;
  imageUrl?: string;
  emoji?: string;
  palette?: string;
  size?: number;
}

const NEWSPAPER = "\u{1F5DE}\uFE0F";

export function ArticleCover({ kind, imageUrl, emoji, palette, size }: ArticleCoverProps) {
  const { isDark } = useTheme();
  const [isBroken, setIsBroken] = useState(false);
  return (
    <CoverSquare color={coverColor(palette, isDark)} size={size}>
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
    </CoverSquare>
  );
}
