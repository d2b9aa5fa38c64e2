import type { ImageSourcePropType } from "react-native";
import { choosePicture } from "@/features/tutors/avatars";
import type { CustomPersona } from "@/features/tutors/personasApi";

/** Half figures without a background, whose heads are all in one place. "talking" is "resting" with an open mouth. */
const POSES = {
  jasmine: {
    resting: require("@/assets/voice-avatar/resting/jasmine.webp"),
    talking: require("@/assets/voice-avatar/talking/jasmine.webp"),
    listening: require("@/assets/voice-avatar/listening/jasmine.webp"),
    thinking: require("@/assets/voice-avatar/thinking/jasmine.webp"),
    happy: require("@/assets/voice-avatar/happy/jasmine.webp"),
    greeting: require("@/assets/voice-avatar/greeting/jasmine.webp"),
  },
  kai: {
    resting: require("@/assets/voice-avatar/resting/kai.webp"),
    talking: require("@/assets/voice-avatar/talking/kai.webp"),
    listening: require("@/assets/voice-avatar/listening/kai.webp"),
    thinking: require("@/assets/voice-avatar/thinking/kai.webp"),
    happy: require("@/assets/voice-avatar/happy/kai.webp"),
    greeting: require("@/assets/voice-avatar/greeting/kai.webp"),
  },
  savage: {
    resting: require("@/assets/voice-avatar/resting/savage.webp"),
    talking: require("@/assets/voice-avatar/talking/savage.webp"),
    listening: require("@/assets/voice-avatar/listening/savage.webp"),
    thinking: require("@/assets/voice-avatar/thinking/savage.webp"),
    happy: require("@/assets/voice-avatar/happy/savage.webp"),
    greeting: require("@/assets/voice-avatar/greeting/savage.webp"),
  },
  quirky: {
    resting: require("@/assets/voice-avatar/resting/quirky.webp"),
    talking: require("@/assets/voice-avatar/talking/quirky.webp"),
    listening: require("@/assets/voice-avatar/listening/quirky.webp"),
    thinking: require("@/assets/voice-avatar/thinking/quirky.webp"),
    happy: require("@/assets/voice-avatar/happy/quirky.webp"),
    greeting: require("@/assets/voice-avatar/greeting/quirky.webp"),
  },
  liam: {
    resting: require("@/assets/voice-avatar/resting/liam.webp"),
    talking: require("@/assets/voice-avatar/talking/liam.webp"),
    listening: require("@/assets/voice-avatar/listening/liam.webp"),
    thinking: require("@/assets/voice-avatar/thinking/liam.webp"),
    happy: require("@/assets/voice-avatar/happy/liam.webp"),
    greeting: require("@/assets/voice-avatar/greeting/liam.webp"),
  },
  mia: {
    resting: require("@/assets/voice-avatar/resting/mia.webp"),
    talking: require("@/assets/voice-avatar/talking/mia.webp"),
    listening: require("@/assets/voice-avatar/listening/mia.webp"),
    thinking: require("@/assets/voice-avatar/thinking/mia.webp"),
    happy: require("@/assets/voice-avatar/happy/mia.webp"),
    greeting: require("@/assets/voice-avatar/greeting/mia.webp"),
  },
  noah: {
    resting: require("@/assets/voice-avatar/resting/noah.webp"),
    talking: require("@/assets/voice-avatar/talking/noah.webp"),
    listening: require("@/assets/voice-avatar/listening/noah.webp"),
    thinking: require("@/assets/voice-avatar/thinking/noah.webp"),
    happy: require("@/assets/voice-avatar/happy/noah.webp"),
    greeting: require("@/assets/voice-avatar/greeting/noah.webp"),
  },
  emma: {
    resting: require("@/assets/voice-avatar/resting/emma.webp"),
    talking: require("@/assets/voice-avatar/talking/emma.webp"),
    listening: require("@/assets/voice-avatar/listening/emma.webp"),
    thinking: require("@/assets/voice-avatar/thinking/emma.webp"),
    happy: require("@/assets/voice-avatar/happy/emma.webp"),
    greeting: require("@/assets/voice-avatar/greeting/emma.webp"),
  },
  leo: {
    resting: require("@/assets/voice-avatar/resting/leo.webp"),
    talking: require("@/assets/voice-avatar/talking/leo.webp"),
    listening: require("@/assets/voice-avatar/listening/leo.webp"),
    thinking: require("@/assets/voice-avatar/thinking/leo.webp"),
    happy: require("@/assets/voice-avatar/happy/leo.webp"),
    greeting: require("@/assets/voice-avatar/greeting/leo.webp"),
  },
  zoe: {
    resting: require("@/assets/voice-avatar/resting/zoe.webp"),
    talking: require("@/assets/voice-avatar/talking/zoe.webp"),
    listening: require("@/assets/voice-avatar/listening/zoe.webp"),
    thinking: require("@/assets/voice-avatar/thinking/zoe.webp"),
    happy: require("@/assets/voice-avatar/happy/zoe.webp"),
    greeting: require("@/assets/voice-avatar/greeting/zoe.webp"),
  },
  finn: {
    resting: require("@/assets/voice-avatar/resting/finn.webp"),
    talking: require("@/assets/voice-avatar/talking/finn.webp"),
    listening: require("@/assets/voice-avatar/listening/finn.webp"),
    thinking: require("@/assets/voice-avatar/thinking/finn.webp"),
    happy: require("@/assets/voice-avatar/happy/finn.webp"),
    greeting: require("@/assets/voice-avatar/greeting/finn.webp"),
  },
  luna: {
    resting: require("@/assets/voice-avatar/resting/luna.webp"),
    talking: require("@/assets/voice-avatar/talking/luna.webp"),
    listening: require("@/assets/voice-avatar/listening/luna.webp"),
    thinking: require("@/assets/voice-avatar/thinking/luna.webp"),
    happy: require("@/assets/voice-avatar/happy/luna.webp"),
    greeting: require("@/assets/voice-avatar/greeting/luna.webp"),
  },
} satisfies Record<string, Record<string, ImageSourcePropType>>;

export type TutorPoses = Record<keyof (typeof POSES)["jasmine"], ImageSourcePropType>;

/** Null for a tutor without a picture. */
export function resolveTutorPoses(personaKey: string, customPersonas?: CustomPersona[]): TutorPoses | null {
  const choice = choosePicture(personaKey, customPersonas);
  return choice.kind === "missing" ? null : POSES[choice.key];
}
