/*
 * Draws the photographs used across the game. Snapshot is the frame, Picture is an image or an
 * emoji in its place, and WordSnapVisual feeds Picture from an item with one of three fixed sizes.
 * Callers put a Picture or a WordSnapVisual inside a Snapshot, or leave it blank.
 */
import { Image } from "expo-image";
import type { ReactNode } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";
import { useTheme } from "@/theme/ThemeProvider";
import { shadows } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import type { WordSnapItem } from "./packs";

interface SnapshotProps {
  /**
   * The outer edge, padding included: 164 with a padding of 18 leaves 128 inside.
   */
  size: number;
  padding: number;
  radius: number;
  /** in degrees */
  turn?: number;
  /**
   * Applied last, so it wins over the frame's own values; a transform given here would replace the
   * turn.
   */
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** A photograph with its white edge, which stays white on dark. */
export function Snapshot({ size, padding, radius, turn = 0, style, children }: SnapshotProps) {
  const { colors } = useTheme();
  return (
    <View
      style={[
        {
          width: size,
          height: size,
          padding,
          borderRadius: radius,
          borderCurve: "continuous",
          alignItems: "center",
          justifyContent: "center",
          backgroundColor: colors.homeHeroChipBg,
          transform: [{ rotate: `${turn}deg` }],
        },
        shadows.sm,
        style,
      ]}
    >
      {children}
    </View>
  );
}

interface PictureProps {
  imageUrl?: string;
  /** where there is no picture */
  emoji: string;
  imageSize: number;
  emojiSize: number;
  label?: string;
}

/**
 * An empty imageUrl counts as none and shows the emoji. Its line height grows with its size, so 96
 * gets a line of 120.
 */
export function Picture({ imageUrl, emoji, imageSize, emojiSize, label }: PictureProps) {
  // Without a label the picture is hidden from screen readers, which suits a parent that has a
  // label of its own, such as the pack card.
  const name = label ? { accessible: true, accessibilityLabel: label } : { "aria-hidden": true };
  return imageUrl ? (
    <Image
      source={imageUrl}
      contentFit="contain"
      {...name}
      style={{ width: imageSize, height: imageSize, borderRadius: imageSize / 5 }}
    />
  ) : (
    <Text {...name} accessibilityRole="image" style={{ fontSize: emojiSize, lineHeight: emojiSize * 1.25 }}>
      {emoji}
    </Text>
  );
}

/**
 * The image sizes fill the frames they are used in: 128 on the stage, 52 - 2 * 6 = 40 in the intro
 * and 40 - 2 * 2 = 36 in the results. Changing a frame means changing its entry here.
 */
const SIZES = {
  question: { imageSize: 128, emojiSize: 96 },
  intro: { imageSize: 40, emojiSize: 29 },
  result: { imageSize: 36, emojiSize: 30 },
};

interface WordSnapVisualProps {
  item: WordSnapItem;
  size: keyof typeof SIZES;
}

/** What the word looks like. */
export const WordSnapVisual = ({ item: { imageUrl, emoji, zhHint }, size }: WordSnapVisualProps) => (
  <Picture imageUrl={imageUrl} emoji={emoji} label={zhHint} {...SIZES[size]} />
);
