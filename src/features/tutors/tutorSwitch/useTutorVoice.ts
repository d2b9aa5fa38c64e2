/*
 * Joins two sources of sound, the showcase player and the server preview, into one phase and one
 * set of controls. The chosen card and the learning language decide which source applies, and the
 * phase is then read from that source alone. Taps go back to the same source, while stop silences
 * both. A source busy with a different tutor counts as idle for this one.
 */
import { useState } from "react";
import {
  AUDITION_FALLBACK_TUTOR,
  type AuditionPhase,
  cellGlyph,
  cellTapAction,
  isLearningEnglish,
} from "@/features/tutors/audition/auditionRules";
import {
  isShowcaseTutorId,
  lineLabelKey,
  SHOWCASE_LINES,
  type ShowcaseLine,
} from "@/features/tutors/audition/showcase";
import { useTutorAuditionPlayer } from "@/features/tutors/audition/useTutorAuditionPlayer";
import { previewKeyOf } from "@/features/tutors/preview/previewPlayer";
import { type PreviewTarget, usePersonaPreview } from "@/features/tutors/preview/usePersonaPreview";
import type { TutorSwitchMode } from "@/features/tutors/sheetMode";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { StageDockControl } from "./StageAuditionDock";
import type { TutorCard } from "./tutorCards";

const PLAY_LABEL = {
  idle: "voice_pro_preview_listen",
  loading: "voice_pro_preview_listen",
  playing: "core_pause",
  paused: "landing_tutor_demo_resume",
  ended: "voice_pro_preview_again",
  error: "core_retry",
} as const satisfies Record<AuditionPhase, string>;

/**
 * A control that is not active keeps its idle label, whatever the phase of the others.
 */
const playLabelKey = (isActive: boolean, phase: AuditionPhase) => PLAY_LABEL[isActive ? phase : "idle"];

/**
 * What can be heard of the chosen tutor. Learners of English hear the lines of the showcase ("clip"), everybody else,
 * and of their own tutors also they, a sample from the server ("sample").
 */
export function useTutorVoice(mode: TutorSwitchMode, card: TutorCard | undefined) {
  const { t } = useMobileCoreI18n();
  const player = useTutorAuditionPlayer(
    isShowcaseTutorId(mode.currentKey) ? mode.currentKey : AUDITION_FALLBACK_TUTOR,
    "idle",
  );
  const preview = usePersonaPreview(mode.learningLanguage, mode.supportLocale);
  // Ties a failed sample to the card it was requested for, so an error does not show up on the
  // next card chosen.
  const [requestedKey, setRequestedKey] = useState<string | null>(null);

  const key = card?.key;
  const clipTutor = isShowcaseTutorId(key) && isLearningEnglish(mode.learningLanguage) ? key : null;
  // Undefined for clips, and also for a tutor of the house without a preset; there is then no
  // sample to play and no primary control.
  const target: PreviewTarget | undefined = clipTutor ? undefined : (card?.custom ?? card?.preset);
  // The player may still hold the tutor it started with or played before; its phase and clip count
  // only when the two match.
  const isPlayersTutor = clipTutor !== null && player.tutor === clipTutor;

  function samplePhase(): AuditionPhase {
    if (target && preview.previewingKey === previewKeyOf(target)) {
      // Loading is tested first, so it wins if the preview reports both.
      if (preview.isLoading) return "loading";
      return preview.isPlaying ? "playing" : "idle";
    }
    return target && preview.error && requestedKey === key ? "error" : "idle";
  }
  const phase = clipTutor ? (isPlayersTutor ? player.phase : "idle") : samplePhase();

  function stop() {
    player.stop();
    preview.stop();
    setRequestedKey(null);
  }

  function tapLine(line: ShowcaseLine) {
    if (!clipTutor || mode.switching) return;
    // The action depends on whether the tapped line is the player's own; anything other than pause
    // or resume plays the line for this tutor.
    const action = cellTapAction(player.line === line, phase);
    if (action === "pause") player.pause();
    else if (action === "resume") player.resume();
    else void player.play(clipTutor, line);
  }

  function tapSample() {
    if (!target || !key || mode.switching) return;
    if (phase === "loading" || phase === "playing") {
      preview.stop();
      // Forgotten on a deliberate stop, so that an error left in the preview is not shown as this
      // card's.
      setRequestedKey(null);
      return;
    }
    // The player is silenced first so that a clip and a sample do not sound together.
    player.stop();
    setRequestedKey(key);
    void preview.play(target);
  }

  const lineControl = (line: ShowcaseLine, label?: string): StageDockControl => {
    // The player keeps a line even when idle, so the line alone does not make its control active.
    const active = player.line === line && phase !== "idle";
    return {
      key: line,
      label: label ?? t(playLabelKey(active, phase)),
      glyph: cellGlyph(active, phase),
      active,
      ended: active && phase === "ended",
      sig: line === "sig",
      onPress: () => tapLine(line),
    };
  };

  const sampleControl = (): StageDockControl => ({
    key: "preview",
    label: t(playLabelKey(phase !== "idle", phase)),
    glyph: cellGlyph(phase !== "idle", phase),
    active: false,
    ended: false,
    onPress: tapSample,
  });

  return {
    player,
    /** the tutor whose lines can be heard */
    clipTutor,
    phase,
    clip: isPlayersTutor ? player.clip : undefined,
    primary: clipTutor ? lineControl("greet") : target && sampleControl(),
    lines: clipTutor
      ? SHOWCASE_LINES.slice(1).map((line) => lineControl(line, t(lineLabelKey(clipTutor, line))))
      : undefined,
    tapSample,
    stop,
    getLevel: () => {
      if (clipTutor) return player.getPlaybackLevel();
      // A sample's level comes from the clock and not from its sound: it swings between 0.5 and
      // 0.9 about every 300 ms (95 times pi), and is 0 when nothing plays.
      return phase === "playing" ? 0.5 + 0.4 * Math.abs(Math.sin(Date.now() / 95)) : 0;
    },
  };
}
