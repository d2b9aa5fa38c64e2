/*
 * Finds the picture for a tutor's key, as a portrait or as a standing figure. Both resolvers go
 * through choosePicture, which decides between a house tutor, a catalogue face picked for a custom
 * tutor, and nothing; they then look the result up in their own table. The tables are typed by the
 * same key lists, so a face that is added to the list must be given in each of them before the
 * code compiles.
 */
import type { ImageSourcePropType } from "react-native";
import type { CustomPersona } from "./personasApi";

/** The tutors of the house, each with a face of its own. */
export const PERSONA_AVATARS = {
  jasmine: require("@/assets/voice-avatar/personas/jasmine.webp"),
  kai: require("@/assets/voice-avatar/personas/kai.webp"),
  savage: require("@/assets/voice-avatar/personas/savage.webp"),
  quirky: require("@/assets/voice-avatar/personas/quirky.webp"),
} satisfies Record<string, ImageSourcePropType>;

export const PERSONA_AVATAR_FALLBACK: ImageSourcePropType = PERSONA_AVATARS.jasmine;

/** The faces for tutors whom learners make. */
export const AVATAR_KEYS = ["liam", "mia", "noah", "emma", "leo", "zoe", "finn", "luna"] as const;
/**
 * Derived from the list above, so adding a name there makes LOOKS and FIGURES demand an entry for
 * it.
 */
type AvatarKey = (typeof AVATAR_KEYS)[number];

export interface AvatarCatalogEntry {
  key: AvatarKey;
  url: ImageSourcePropType;
  gender: "male" | "female";
  ageRange: "child" | "young_adult" | "adult" | "senior";
  visualTheme: string;
}

const LOOKS: Record<AvatarKey, Omit<AvatarCatalogEntry, "key">> = {
  liam: {
    url: require("@/assets/voice-avatar/avatars/liam.webp"),
    gender: "male",
    ageRange: "young_adult",
    visualTheme: "warm_and_approachable",
  },
  mia: {
    url: require("@/assets/voice-avatar/avatars/mia.webp"),
    gender: "female",
    ageRange: "young_adult",
    visualTheme: "gentle_and_nurturing",
  },
  noah: {
    url: require("@/assets/voice-avatar/avatars/noah.webp"),
    gender: "male",
    ageRange: "adult",
    visualTheme: "calm_and_authoritative",
  },
  emma: {
    url: require("@/assets/voice-avatar/avatars/emma.webp"),
    gender: "female",
    ageRange: "adult",
    visualTheme: "energetic_and_playful",
  },
  leo: {
    url: require("@/assets/voice-avatar/avatars/leo.webp"),
    gender: "male",
    ageRange: "senior",
    visualTheme: "wise_and_patient",
  },
  zoe: {
    url: require("@/assets/voice-avatar/avatars/zoe.webp"),
    gender: "female",
    ageRange: "child",
    visualTheme: "lively_and_curious",
  },
  finn: {
    url: require("@/assets/voice-avatar/avatars/finn.webp"),
    gender: "male",
    ageRange: "child",
    visualTheme: "adventurous_and_bold",
  },
  luna: {
    url: require("@/assets/voice-avatar/avatars/luna.webp"),
    gender: "female",
    ageRange: "young_adult",
    visualTheme: "mysterious_and_thoughtful",
  },
};

/**
 * Follows the order of AVATAR_KEYS, not that of LOOKS.
 */
export const AVATAR_CATALOG: AvatarCatalogEntry[] = AVATAR_KEYS.map((key) => ({ key, ...LOOKS[key] }));

/**
 * Object.fromEntries forgets which keys it was given. The cast holds because the catalogue has one
 * entry for every AvatarKey.
 */
export const AVATAR_BY_KEY = Object.fromEntries(AVATAR_CATALOG.map((entry) => [entry.key, entry])) as Record<
  AvatarKey,
  AvatarCatalogEntry
>;

/** From the head to the waist, without a background: 302 points square. */
const FIGURES: Record<keyof typeof PERSONA_AVATARS | AvatarKey, ImageSourcePropType> = {
  jasmine: require("@/assets/voice-avatar/figures/jasmine.webp"),
  kai: require("@/assets/voice-avatar/figures/kai.webp"),
  savage: require("@/assets/voice-avatar/figures/savage.webp"),
  quirky: require("@/assets/voice-avatar/figures/quirky.webp"),
  liam: require("@/assets/voice-avatar/figures/liam.webp"),
  mia: require("@/assets/voice-avatar/figures/mia.webp"),
  noah: require("@/assets/voice-avatar/figures/noah.webp"),
  emma: require("@/assets/voice-avatar/figures/emma.webp"),
  leo: require("@/assets/voice-avatar/figures/leo.webp"),
  zoe: require("@/assets/voice-avatar/figures/zoe.webp"),
  finn: require("@/assets/voice-avatar/figures/finn.webp"),
  luna: require("@/assets/voice-avatar/figures/luna.webp"),
};

/**
 * Anything but a string becomes an empty string, which isAvatarKey then refuses.
 */
export const normalizeAvatarKey = (value: unknown): string => (typeof value === "string" ? value.trim() : "");

/**
 * Compares exactly: "mia" passes, " mia " and "Mia" don't. Text with stray spaces has to go
 * through normalizeAvatarKey first.
 */
export const isAvatarKey = (value: unknown): value is AvatarKey => AVATAR_KEYS.includes(value as AvatarKey);

/**
 * Asks for own properties because `in` would also accept inherited names: "toString" would pass as
 * a tutor and lead to a function instead of a picture.
 */
const isPresetKey = (key: string): key is keyof typeof PERSONA_AVATARS => Object.hasOwn(PERSONA_AVATARS, key);

/**
 * The kind tells which table the key belongs to, so checking it narrows the key's type and the
 * lookups need no cast.
 */
type PersonaAvatarChoice<Preset extends string = string, Catalog extends string = string> =
  { kind: "preset"; key: Preset } | { kind: "catalog"; key: Catalog } | { kind: "missing"; key: string };

type Tutors = Pick<CustomPersona, "id" | "key" | "avatarKey">[];

/** Whose picture a tutor has: its own, or the face that the learner has picked for it. */
export function choosePersonaAvatar<Preset extends string, Catalog extends string>(
  personaKey: string,
  customPersonas: Tutors | undefined,
  isPreset: (key: string) => key is Preset,
  isCatalog: (key: string) => key is Catalog,
): PersonaAvatarChoice<Preset, Catalog> {
  // House tutors come first, so a custom tutor whose id is "kai" and whose face is "mia" still
  // gets the picture of kai.
  if (personaKey && isPreset(personaKey)) return { kind: "preset", key: personaKey };
  // A custom tutor is found by id or by key, and the first match in the list wins. The check for
  // an empty key keeps a tutor with an empty id or key from matching it.
  const tutor = personaKey && customPersonas?.find(({ id, key }) => id === personaKey || key === personaKey);
  // A tutor whose avatarKey isn't in the catalogue counts as having no picture, so the lookups
  // that follow always find an entry.
  if (tutor && isCatalog(tutor.avatarKey)) return { kind: "catalog", key: tutor.avatarKey };
  return { kind: "missing", key: "" };
}

/**
 * The chooser with this module's own tables filled in; choosePersonaAvatar itself knows no keys
 * and relies on the two checks it is given.
 */
export const choosePicture = (key: string, customPersonas?: Tutors) =>
  choosePersonaAvatar(key, customPersonas, isPresetKey, isAvatarKey);

/** The portrait of a tutor; null when there is none. */
export function resolvePersonaAvatar(key: string, customPersonas?: Tutors): ImageSourcePropType | null {
  const choice = choosePicture(key, customPersonas);
  if (choice.kind === "missing") return null;
  return choice.kind === "preset" ? PERSONA_AVATARS[choice.key] : AVATAR_BY_KEY[choice.key].url;
}

/** The same person standing, for places with room. */
export function resolvePersonaFigure(key: string, customPersonas?: Tutors): ImageSourcePropType | null {
  const choice = choosePicture(key, customPersonas);
  // One table serves both kinds, which works as long as no catalogue face shares a name with a
  // house tutor.
  return choice.kind === "missing" ? null : FIGURES[choice.key];
}
