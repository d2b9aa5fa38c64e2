import { useEffect } from "react";
import { Animated } from "react-native";
import { type AuditionPhase, auditionGlowState } from "@/features/tutors/audition/auditionRules";
import { POSTER_AR, TEACHER_TOP } from "@/features/tutors/audition/kit/palette";
import { CaptionScrim } from "@/features/tutors/audition/kit/StageGradients";
import { AvatarGlow } from "@/features/tutors/tutorFace/glow/AvatarGlow";
import { personaGlowHue } from "@/features/tutors/tutorFace/glow/glowMotion";
import { useReduceMotion } from "@/theme/reduceMotion";
import { timing, useAnimatedValue } from "@/ui/motion";
import { TutorAuditionStage, type TutorAuditionStageProps } from "./TutorAuditionStage";

interface TutorOnStageProps extends Omit<TutorAuditionStageProps, "width" | "height" | "avatarSize"> {
  /** of the stage */
  width: number;
  height: number;
  /** of the box that the tutor stands in */
  boxHeight: number;
  scrimHeight: number;
  /** how much of the stage stands before the tutor: its caption and controls */
  coveredHeight: number;
  phase: AuditionPhase;
  /** of the voice, 0 to 1 */
  getLevel: () => number;
}

/** Where the chin is, as a part of the box. */
const CHIN = 0.67;
const SMALLEST = 0.7;

/** The tutor with the light behind, in the middle of a stage. The face stays free: before a long caption the tutor steps back. */
export function TutorOnStage({
  width,
  height,
  boxHeight,
  scrimHeight,
  coveredHeight,
  phase,
  getLevel,
  ...tutor
}: TutorOnStageProps) {
  const reduceMotion = useReduceMotion();
  const boxWidth = Math.round(boxHeight * POSTER_AR);
  const free = height - coveredHeight - TEACHER_TOP;
  const wanted = Math.min(1, Math.max(SMALLEST, free / (boxHeight * CHIN)));
  const scale = useAnimatedValue(wanted);
  useEffect(() => {
    const step = timing(scale, { toValue: wanted, duration: reduceMotion ? 0 : 240 });
    step.start();
    return () => step.stop();
  }, [scale, wanted, reduceMotion]);
  const glow = {
    position: "absolute",
    left: Math.round(width / 2 - boxWidth * 0.95),
    top: TEACHER_TOP - boxHeight * 0.05,
    width: Math.round(boxWidth * 1.9),
    height: Math.round(boxHeight * 1.05),
  } as const;
  return (
    <>
      {tutor.palette.dark ? (
        <AvatarGlow
          state={auditionGlowState(phase)}
          hue={personaGlowHue(tutor.personaKey)}
          theme="dark"
          getPlaybackRms={getLevel}
          style={glow}
        />
      ) : null}
      <Animated.View
        style={{
          position: "absolute",
          top: TEACHER_TOP,
          left: (width - boxWidth) / 2,
          transform: [{ scale }],
          transformOrigin: "top",
        }}
      >
        <TutorAuditionStage
          {...tutor}
          width={boxWidth}
          height={boxHeight}
          avatarSize={Math.round(Math.min(boxWidth, boxHeight * 0.72))}
        />
      </Animated.View>
      <CaptionScrim palette={tutor.palette} width={width} height={Math.min(scrimHeight, height)} />
    </>
  );
}
