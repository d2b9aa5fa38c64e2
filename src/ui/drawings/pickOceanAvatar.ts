import { AVATAR_COLORS, AVATAR_CREATURES, type OceanCreature } from "./oceanCreatures";

/** Everybody without a picture has an animal of their own, the same on every device. */
export function pickOceanAvatar(seed?: string | null): { creature: OceanCreature; color: string } {
  const text = seed || "guest";
  let hash = 5381;
  for (let index = 0; index < text.length; index += 1) {
    hash = (hash * 33 + text.charCodeAt(index)) % 2 ** 32;
  }
  const creature = AVATAR_CREATURES[hash % AVATAR_CREATURES.length] as OceanCreature;
  const color = AVATAR_COLORS[Math.floor(hash / AVATAR_CREATURES.length) % AVATAR_COLORS.length] as string;
  return { creature, color };
}
