import { useState } from "react";
import { View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useDeviceClass } from "@/theme/deviceClass";
import { spacing } from "@/theme/tokens";
import { HeroFade } from "@/ui/HeroFade";
import { PracticeHeader } from "./PracticeHeader";
import { type StandingTutor, TutorInHero } from "./tutor/TutorInHero";
import type { TutorAir } from "./tutor/tutorAir";

/** Where there is little room, only the buttons stay. */
export function useHeroHeight(isFolded: boolean): number {
  const { top } = useSafeAreaInsets();
  const { isPhone } = useDeviceClass();
  if (isFolded) return top + (isPhone ? 60 : 68);
  return Math.max(top, 16) + (isPhone ? 98 : 104);
}

type HeaderProps = Parameters<typeof PracticeHeader>[0];

interface PracticeHeroProps extends HeaderProps {
  air: TutorAir;
  /** None while the tutor stands elsewhere. */
  tutor: StandingTutor | null;
  height: number;
  /** The conversation is under way: the colours are those behind the tutor. */
  isUnderWay: boolean;
}

/** The upper end of a chat, with the tutor behind the edge of the conversation. */
export function PracticeHero({ air, personaKey, onBack, tutor, height, isUnderWay }: PracticeHeroProps) {
  const { top } = useSafeAreaInsets();
  const { isPhone } = useDeviceClass();
  const [hasStoodLarge] = useState(!isUnderWay);
  return (
    <View style={{ height, paddingTop: top + spacing.sm, backgroundColor: air.lift }}>
      <HeroFade from={air.lift} to={isUnderWay ? air.disc : air.page} height={height} />
      {tutor ? <TutorInHero {...tutor} size={isPhone ? 155 : 184} comesFromFront={hasStoodLarge} /> : null}
      <PracticeHeader personaKey={personaKey} onBack={onBack} />
    </View>
  );
}
