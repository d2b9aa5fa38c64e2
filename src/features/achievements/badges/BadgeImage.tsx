import { Image, type ImageContentFit, type ImageStyle } from "expo-image";
import type { StyleProp } from "react-native";

interface BadgeImageProps {
  source: number | { uri: string };
  /** Every layer that shows the picture has its own. */
  badgeKey: string;
  style?: StyleProp<ImageStyle>;
  contentFit?: ImageContentFit;
  onError?: () => void;
}

export const BadgeImage = ({ badgeKey, contentFit = "cover", ...image }: BadgeImageProps) => (
  <Image
    {...image}
    recyclingKey={badgeKey}
    contentFit={contentFit}
    cachePolicy="memory-disk"
    transition={200}
    accessible={false}
    aria-hidden
  />
);
