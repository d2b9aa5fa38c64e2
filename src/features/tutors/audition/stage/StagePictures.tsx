/*
 * Draws the picture version of a tutor: a still poster, with an animated picture laid over it at
 * the same size when one applies. The phase and the play identity choose between the speaking
 * picture, the idle one and none, while load results go up through onStatus and onMotion. A
 * speaking picture that fails is remembered by its play, so that play falls back to the idle
 * picture and the next one tries again. PosterFrame places both layers, straight on a light stage
 * or behind a round window on a dark one.
 */
import { type ReactNode, useState } from "react";
import { type ImageSourcePropType, View } from "react-native";
import type { AuditionPhase } from "@/features/tutors/audition/auditionRules";
import { STAGE_BEIGE, type TutorStagePalette } from "@/features/tutors/audition/kit/palette";
import { TeacherPoster } from "@/features/tutors/audition/kit/TeacherPoster";
import {
  type ShowcaseTutorId,
  showcasePosterCircle,
  showcasePosterRect,
  showcasePosterUrl,
} from "@/features/tutors/audition/showcase";
import { SHOWCASE_CDN_BASE } from "@/features/tutors/audition/showcaseHost";
import { TUTOR_MOTION, TUTOR_STAGE_SPEAK } from "@/features/tutors/audition/tutorMotion";
import { useReduceMotion } from "@/theme/reduceMotion";
import { StageMotion } from "./StageMotion";

interface StagePicturesProps {
  tutor: ShowcaseTutorId;
  width: number;
  height: number;
  palette: TutorStagePalette;
  playbackIdentity: string;
  phase: AuditionPhase | undefined;
  /** A moving picture is there. */
  onMotion: () => void;
  onStatus: (status: "ready" | "failed") => void;
}

/** A poster, and over it a tutor who moves, or talks while a clip is heard. */
export function StagePictures({
  tutor,
  width,
  height,
  palette,
  playbackIdentity,
  phase,
  onMotion,
  onStatus,
}: StagePicturesProps) {
  const reduceMotion = useReduceMotion();
  /** the play whose picture could not be shown */
  const [failedPlay, setFailedPlay] = useState("");
  // A paused clip still counts as speaking, so the same picture stays mounted and is held by its
  // paused prop instead of giving way to the idle one.
  const isSpeaking = (phase === "playing" || phase === "paused") && failedPlay !== playbackIdentity;
  const speaking: ImageSourcePropType | undefined = isSpeaking ? TUTOR_STAGE_SPEAK[tutor] : undefined;
  // Reduced motion leaves the poster alone. Otherwise speaking wins over idle, and a tutor without
  // an idle entry, such as aarav, shows just the poster until a clip plays.
  const motion = reduceMotion ? undefined : (speaking ?? TUTOR_MOTION[tutor]?.stageIdle);
  const rect = showcasePosterRect(tutor, width, height);
  return (
    <PosterFrame tutor={tutor} dark={palette.dark} width={width} height={height}>
      <TeacherPoster
        source={showcasePosterUrl(SHOWCASE_CDN_BASE, tutor, 720)}
        width={rect.width}
        height={rect.height}
        onLoad={() => onStatus("ready")}
        onError={() => onStatus("failed")}
      />
      {motion ? (
        <StageMotion
          // Every play begins with the first frame.
          key={speaking ? `speaking:${playbackIdentity}` : "idle"}
          source={motion}
          width={rect.width}
          height={rect.height}
          edgeColor={palette.dark ? STAGE_BEIGE : palette.lift}
          bottomColor={palette.dark ? STAGE_BEIGE : palette.bg}
          paused={phase === "paused"}
          onLoad={() => {
            // Both calls are needed: once the poster has been reported as failed, the reducer
            // drops a later "ready", and onMotion is then what lets the stage show this picture.
            onMotion();
            onStatus("ready");
          }}
          onError={() => speaking && setFailedPlay(playbackIdentity)}
        />
      ) : null}
    </PosterFrame>
  );
}

interface PosterFrameProps {
  tutor: ShowcaseTutorId;
  dark: boolean;
  width: number;
  height: number;
  children: ReactNode;
}

/** Posters have a light backdrop: on a dark stage they are seen through a round window. */
function PosterFrame({ tutor, dark, width, height, children }: PosterFrameProps) {
  const { left, top, ...size } = showcasePosterRect(tutor, width, height);
  if (!dark) return <View style={{ position: "absolute", left, top, ...size }}>{children}</View>;
  const circle = showcasePosterCircle(width, height);
  const window = {
    position: "absolute",
    left: circle.left,
    top: circle.top,
    width: circle.size,
    height: circle.size,
    borderRadius: circle.size / 2,
    backgroundColor: STAGE_BEIGE,
    overflow: "hidden",
  } as const;
  // The inner offset takes the window's own place away again, so the poster stays where it would
  // be on a light stage. With the poster at left 10 and the window at left 30, the inner left is
  // -20, and 30 - 20 gives 10.
  return (
    <View style={window}>
      <View style={{ position: "absolute", left: left - circle.left, top: top - circle.top, ...size }}>
        {children}
      </View>
    </View>
  );
}
