/*
 * Holds the pictures of the tutors in several poses and finds the one for a given tutor. Each path
 * is written out in full because Metro bundles only what a literal require names; a path put
 * together at run time would not be found. The poses in LOOKS share the same twelve names and are
 * reached through resolvePersonaLook, whereas READERS is a table of its own with five tutors, to
 * be looked up by key directly. One of those, aarav, has no picture in LOOKS.
 */
import type { ImageSourcePropType } from "react-native";
import { choosePicture } from "@/features/tutors/avatars";
import type { CustomPersona } from "@/features/tutors/personasApi";

/** Tutors busy with something, without a background: 168 by 140 points where nothing else is said. */
const LOOKS = {
  /** looks up to a thought of the learner */
  musing: {
    jasmine: require("@/assets/voice-avatar/musing/jasmine.webp"),
    kai: require("@/assets/voice-avatar/musing/kai.webp"),
    savage: require("@/assets/voice-avatar/musing/savage.webp"),
    quirky: require("@/assets/voice-avatar/musing/quirky.webp"),
    liam: require("@/assets/voice-avatar/musing/liam.webp"),
    mia: require("@/assets/voice-avatar/musing/mia.webp"),
    noah: require("@/assets/voice-avatar/musing/noah.webp"),
    emma: require("@/assets/voice-avatar/musing/emma.webp"),
    leo: require("@/assets/voice-avatar/musing/leo.webp"),
    zoe: require("@/assets/voice-avatar/musing/zoe.webp"),
    finn: require("@/assets/voice-avatar/musing/finn.webp"),
    luna: require("@/assets/voice-avatar/musing/luna.webp"),
  },
  /** makes something of the learner, hand on chin */
  pondering: {
    jasmine: require("@/assets/voice-avatar/pondering/jasmine.webp"),
    kai: require("@/assets/voice-avatar/pondering/kai.webp"),
    savage: require("@/assets/voice-avatar/pondering/savage.webp"),
    quirky: require("@/assets/voice-avatar/pondering/quirky.webp"),
    liam: require("@/assets/voice-avatar/pondering/liam.webp"),
    mia: require("@/assets/voice-avatar/pondering/mia.webp"),
    noah: require("@/assets/voice-avatar/pondering/noah.webp"),
    emma: require("@/assets/voice-avatar/pondering/emma.webp"),
    leo: require("@/assets/voice-avatar/pondering/leo.webp"),
    zoe: require("@/assets/voice-avatar/pondering/zoe.webp"),
    finn: require("@/assets/voice-avatar/pondering/finn.webp"),
    luna: require("@/assets/voice-avatar/pondering/luna.webp"),
  },
  /** greets from behind a card: 300 by 196 points */
  waving: {
    jasmine: require("@/assets/voice-avatar/waving/jasmine.webp"),
    kai: require("@/assets/voice-avatar/waving/kai.webp"),
    savage: require("@/assets/voice-avatar/waving/savage.webp"),
    quirky: require("@/assets/voice-avatar/waving/quirky.webp"),
    liam: require("@/assets/voice-avatar/waving/liam.webp"),
    mia: require("@/assets/voice-avatar/waving/mia.webp"),
    noah: require("@/assets/voice-avatar/waving/noah.webp"),
    emma: require("@/assets/voice-avatar/waving/emma.webp"),
    leo: require("@/assets/voice-avatar/waving/leo.webp"),
    zoe: require("@/assets/voice-avatar/waving/zoe.webp"),
    finn: require("@/assets/voice-avatar/waving/finn.webp"),
    luna: require("@/assets/voice-avatar/waving/luna.webp"),
  },
} satisfies Record<string, Record<string, ImageSourcePropType>>;

/** Null for a tutor without a picture. */
export function resolvePersonaLook(
  look: keyof typeof LOOKS,
  personaKey: string,
  customPersonas?: CustomPersona[],
): ImageSourcePropType | null {
  // The choice of a picture is left to choosePicture, which also gets the custom personas, so the
  // key that comes back need not be the personaKey that was asked for. The pose plays no part in
  // that choice: a tutor keeps the same face in each of them.
  const choice = choosePicture(personaKey, customPersonas);
  // The key is looked up without a fallback, so each pose must have a picture for each key that
  // can be chosen. A choice of "kai" for "waving" gives waving/kai.webp. A new name therefore
  // belongs in all three poses; satisfies keeps the exact names in the type, so the compiler can
  // notice one that is lacking.
  return choice.kind === "missing" ? null : LOOKS[look][choice.key];
}

/** All tutors of the house, who look down at a text. */
export const READERS: Record<string, ImageSourcePropType> = {
  savage: require("@/assets/voice-avatar/reading/savage.webp"),
  quirky: require("@/assets/voice-avatar/reading/quirky.webp"),
  jasmine: require("@/assets/voice-avatar/reading/jasmine.webp"),
  kai: require("@/assets/voice-avatar/reading/kai.webp"),
  aarav: require("@/assets/voice-avatar/reading/aarav.webp"),
};
