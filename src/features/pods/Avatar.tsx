/*
 * Shows a round picture of a person, 30 points wide, or a drawn creature if there is no picture
 * address.
 */
import { Image } from "expo-image";
import { OceanAvatar } from "@/features/social/OceanAvatar";

interface AvatarProps {
  name: string;
  /** an address; without one a sea creature stands for them */
  avatar: string;
  /**
   * Picks the creature; if it is blank, the name is used, and then "guest".
   */
  seed: string;
}

const SIZE = 30;

export const Avatar = ({ name, avatar, seed }: AvatarProps) =>
  avatar ? (
    <Image
      source={avatar}
      contentFit="cover"
      accessible={false}
      aria-hidden
      style={{ width: SIZE, height: SIZE, borderRadius: SIZE / 2 }}
    />
  ) : (
    <OceanAvatar size={SIZE} seed={seed.trim() || name || "guest"} />
  );
