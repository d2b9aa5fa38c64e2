import type { ImageSourcePropType } from "react-native";
import { SHOWCASE_TUTORS, showcaseThumbUrl } from "@/features/tutors/audition/showcase";
import { SHOWCASE_CDN_BASE } from "@/features/tutors/audition/showcaseHost";
import { resolvePersonaAvatar } from "@/features/tutors/avatars";
import type { CustomPersona, VoicePersona } from "@/features/tutors/personasApi";
import type { Translator } from "@/i18n/messages";

/** Somebody whom the learner can choose, or soon can. */
export interface TutorCard {
  key: string;
  name: string;
  tagline: string;
  accent?: string;
  source: ImageSourcePropType | null;
  soon: boolean;
  /** what the server knows of a tutor of the house */
  preset?: VoicePersona;
  custom?: CustomPersona;
}

export function tutorCards(
  personas: VoicePersona[],
  customPersonas: CustomPersona[],
  t: Translator,
  isEnglishLearner: boolean,
): TutorCard[] {
  const house = SHOWCASE_TUTORS.flatMap(({ id, name, voiceKey, tagKey, soon }): TutorCard[] => {
    const preset = personas.find(({ key }) => key === id);
    if (!preset && !soon) return [];
    const accent = isEnglishLearner ? t(voiceKey) : undefined;
    const source = { uri: showcaseThumbUrl(SHOWCASE_CDN_BASE, id) };
    return [{ key: id, name, tagline: t(tagKey), accent, source, soon, preset }];
  });
  const own = customPersonas.map(
    (custom): TutorCard => ({
      key: custom.id,
      name: custom.displayName,
      tagline: custom.summary || custom.styleDescription,
      source: resolvePersonaAvatar(custom.id, customPersonas),
      soon: false,
      custom,
    }),
  );
  return [...house, ...own];
}

interface CardPlace {
  /** of the card in the list */
  top: number;
  height: number;
  viewportHeight: number;
  scrollY: number;
  margin?: number;
}

/** How far the list has to be scrolled so that a card is seen whole; null when it is. */
export function selectedCardScrollOffset({
  top,
  height,
  viewportHeight,
  scrollY,
  margin = 12,
}: CardPlace): number | null {
  if (viewportHeight <= 0 || height <= 0) return null;
  const toTop = Math.max(0, top - margin);
  if (height > viewportHeight - 2 * margin) return Math.abs(toTop - scrollY) > 1 ? toTop : null;
  if (top < scrollY + margin) return toTop;
  const bottom = top + height + margin;
  return bottom > scrollY + viewportHeight ? Math.max(0, bottom - viewportHeight) : null;
}
