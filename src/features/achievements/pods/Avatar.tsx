import { PersonPicture } from "@/ui/drawings/PersonPicture";

interface AvatarProps {
  name: string;
  /** an address; without one a sea creature stands for them */
  avatar: string;
  seed: string;
}

export const Avatar = ({ name, avatar, seed }: AvatarProps) => (
  <PersonPicture avatar={avatar} seed={seed.trim() || name || "guest"} size={30} />
);
