import { choosePersonaAvatar, isAvatarKey, type PERSONA_AVATARS } from "@/features/tutors/avatars";
import type { CustomPersona } from "@/features/tutors/personasApi";

/** The colours about a tutor, from the page to the disc behind the head. */
export interface TutorAir {
  page: string;
  lift: string;
  disc: string;
}

type Tone = { light: Omit<TutorAir, "disc">; dark: TutorAir };

const GREEN: Tone = {
  light: { page: "#EDF1F0", lift: "#F8FAF9" },
  dark: { page: "#0E1111", lift: "#17201D", disc: "#24332C" },
};

const TONES: Record<keyof typeof PERSONA_AVATARS, Tone> = {
  jasmine: {
    light: { page: "#EDF4F1", lift: "#FBFCFB" },
    dark: { page: "#0D1514", lift: "#17251F", disc: "#1E3B33" },
  },
  kai: {
    light: { page: "#EAF2F5", lift: "#F8FBFC" },
    dark: { page: "#081218", lift: "#0F2029", disc: "#173443" },
  },
  savage: {
    light: { page: "#EFF0EC", lift: "#FBFBF9" },
    dark: { page: "#0B0C0A", lift: "#171A14", disc: "#2A3320" },
  },
  quirky: {
    light: { page: "#F5F0F4", lift: "#FDFBFD" },
    dark: { page: "#100E1C", lift: "#1D1731", disc: "#33285A" },
  },
};

const LIGHT_DISCS: Record<string, string> = {
  jasmine: "#C9EBE1",
  kai: "#D3ECF7",
  savage: "#DDEFC0",
  quirky: "#E4DAF5",
  liam: "#FFE3CC",
  mia: "#FADFE6",
  noah: "#DADFF4",
  emma: "#CFF0EE",
  leo: "#EFE2CC",
  zoe: "#D8E8FF",
  finn: "#E0F1CB",
  luna: "#DEDDF5",
};

const isPreset = (key: string): key is keyof typeof TONES => Object.hasOwn(TONES, key);

/** Each tutor brings the air; those whom learners have made share that of the app. */
export function tutorAir(
  personaKey: string,
  customPersonas: CustomPersona[] | undefined,
  isDark: boolean,
): TutorAir {
  const { key } = choosePersonaAvatar(personaKey, customPersonas, isPreset, isAvatarKey);
  const tone = isPreset(key) ? TONES[key] : GREEN;
  return isDark ? tone.dark : { ...tone.light, disc: LIGHT_DISCS[key] ?? "#D1EDDC" };
}
