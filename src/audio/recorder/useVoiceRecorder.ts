/*
 * Joins the recorder to the device, the log and the clock, and offers it as a plain object or as a
 * React hook. The hook makes one recorder per mounted component, receives its state through
 * `setState` and stops it on unmounting.
 */
import { useEffect, useState } from "react";
import { isAudioOwner } from "@/audio/session";
import { logVoiceDebug } from "@/audio/voiceLog";
import { systemClock } from "@/platform/clock";
import { nativePcmStreamPlayer } from "@/platform/sound/pcmAudio";
import { pcmRecorder } from "@/platform/sound/pcmRecorder";
import { reportAutomaticError } from "@/services/diagnostics/automaticErrorReporting";
import { createVoiceRecorder, type RecorderServices } from "./recorder";
import { NOT_RECORDING, type RecorderState, type VoiceRecorderOptions } from "./recorderOptions";

const services: RecorderServices = {
  isLeaseCurrent: isAudioOwner,
  player: nativePcmStreamPlayer,
  plainRecorder: pcmRecorder,
  log: logVoiceDebug,
  report: reportAutomaticError,
  clock: systemClock,
  // Called through an arrow so that `now` keeps `performance` as its receiver.
  monotonicNow: () => performance.now(),
};

/** For machines; a screen has `useVoiceRecorder`. Whoever opens it stops it. */
export const openVoiceRecorder = (options: VoiceRecorderOptions, tell: (state: RecorderState) => void) =>
  createVoiceRecorder(services, options, tell);

/** The one way to record a voice: take a lease for the microphone, then start with it. */
export function useVoiceRecorder(options: VoiceRecorderOptions = {}) {
  const [state, setState] = useState(NOT_RECORDING);
  const [recorder] = useState(() => openVoiceRecorder(options, setState));
  // Has no dependency list on purpose: it runs after each render, so the recorder works with the
  // options of the latest one.
  useEffect(() => recorder.setOptions(options));
  // A failing stop is ignored, as the component is gone by then.
  useEffect(() => () => void recorder.stop().catch(() => {}), [recorder]);
  const { start, stop, setOnPcmChunk } = recorder;
  return { ...state, start, stop, setOnPcmChunk };
}
