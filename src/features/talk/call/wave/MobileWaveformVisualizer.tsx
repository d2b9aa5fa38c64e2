import { useEffect, useRef, useState } from "react";
import { View } from "react-native";
import { getVoiceInputVolumeSnapshot } from "@/audio/levelStore";
import { useImmersiveIsDark } from "@/features/talk/call/immersivePalette";
import { IS_DEBUG_ENABLED } from "@/platform/environment";
import { WebPage, type WebPageHandle } from "@/platform/outside/WebPage";
import { useLatest } from "@/ui/useLatest";
import { breathAt, computeWaveProps, createTutorLevel, type WaveState } from "./waveMotion";
import { wavePage } from "./wavePage";

const TICK_MS = 50;
const LOG_MS = 1500;

interface WaveProps {
  sessionState: WaveState;
  /** how loud the learner is; without it the wave listens to the microphone itself */
  volume?: number;
  getPlaybackRms?(): number;
  getAudioPlayedMs?(): number;
}

/** The tutor as a wave that moves with both voices. */
export function MobileWaveformVisualizer(props: WaveProps) {
  const isDark = useImmersiveIsDark();
  const page = useRef<WebPageHandle>(null);
  const [isLoaded, setIsLoaded] = useState(false);
  const latest = useLatest(props);

  useEffect(() => {
    if (!isLoaded) return;
    const startedAt = Date.now();
    const tutorLevel = createTutorLevel();
    let smoothed = 0.014;
    let loggedAt = Number.NEGATIVE_INFINITY;
    const timer = setInterval(() => {
      const { sessionState, volume, ...playback } = latest.current;
      const ms = Date.now() - startedAt;
      const learner = volume ?? getVoiceInputVolumeSnapshot();
      const tutor = tutorLevel(sessionState, ms, playback);
      const { amplitude, speed } = computeWaveProps(sessionState, { breath: breathAt(ms), learner, tutor });
      smoothed += (speed - smoothed) * 0.2;
      const wave = [amplitude.toFixed(3), smoothed.toFixed(4)];
      page.current?.run(`window.__sw && __sw(${wave.join(", ")})`);
      if (!IS_DEBUG_ENABLED || ms - loggedAt < LOG_MS) return;
      loggedAt = ms;
      console.debug("[ImmersiveWave]", sessionState, learner.toFixed(3), tutor.toFixed(3), ...wave);
    }, TICK_MS);
    return () => clearInterval(timer);
  }, [isLoaded]);

  return (
    <View style={{ width: "100%", height: 150, pointerEvents: "none" }} aria-hidden>
      <WebPage ref={page} html={wavePage(isDark)} onMessage={() => setIsLoaded(true)} style={{ flex: 1 }} />
    </View>
  );
}
