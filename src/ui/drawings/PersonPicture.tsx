import { Image } from "expo-image";
import { OceanAvatar } from "./OceanAvatar";

interface PersonPictureProps {
  /** Empty for those who have none: they get a creature of the sea, by the seed. */
  avatar: string;
  seed: string;
  size: number;
}

/** Somebody's round picture. Their name stands beside it. */
export const PersonPicture = ({ avatar, seed, size }: PersonPictureProps) =>
  avatar ? (
    <Image
      source={avatar}
      accessible={false}
      aria-hidden
      contentFit="cover"
      style={{ width: size, height: size, borderRadius: size / 2 }}
    />
  ) : (
    <OceanAvatar seed={seed} size={size} />
  );
