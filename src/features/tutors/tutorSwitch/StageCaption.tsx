/*
 * Maps the state of the tutor's voice to the caption: the words of the clip with the one being
 * said, or a loading or error text.
 */
import { ALL_SAID, Caption } from "@/features/tutors/audition/kit/Caption";
import type { TutorStagePalette } from "@/features/tutors/audition/kit/palette";
import type { TutorStageStyles } from "@/features/tutors/audition/kit/stageStyles";
import { lineTranslationKey } from "@/features/tutors/audition/showcase";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { useTutorVoice } from "./useTutorVoice";

interface StageCaptionProps {
  name: string;
  /**
   * Taken from the hook itself, so a change to its result shows up here as a type error.
   */
  voice: ReturnType<typeof useTutorVoice>;
  isTranslated: boolean;
  palette: TutorStagePalette;
  styles: TutorStageStyles;
}

/** What the chosen tutor says, or why nothing is heard. */
export function StageCaption({ name, voice, isTranslated, palette, styles }: StageCaptionProps) {
  const { t } = useMobileCoreI18n();
  // `clipTutor` decides two things below: which error text fits, and whether there can be a
  // translation, since its key is made from that tutor and the line.
  const { player, clipTutor, phase, clip } = voice;
  // Once the clip has ended all words count as said, wherever the player's index stopped.
  return (
    <Caption
      phase={phase}
      palette={palette}
      styles={styles}
      words={clip?.words ?? []}
      wordIndex={phase === "ended" ? ALL_SAID : player.wordIndex}
      loadingText={t("landing_tutor_demo_loading", { name })}
      errorText={t(clipTutor ? "landing_tutor_demo_error" : "core_voice_preview_failed")}
      translation={clipTutor && isTranslated ? t(lineTranslationKey(clipTutor, player.line)) : undefined}
    />
  );
}
