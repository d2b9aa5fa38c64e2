import { type Clock, createTimer } from "@/platform/clock";
import { RealtimePlaybackActivity } from "./playbackActivity";
import type { TutorVoice } from "./tutorVoice";

const REPORT_MS = 5000;

/** Tells the server now and then that the tutor is still being heard, as long as the speech moves on. */
export function createPlaybackReport(
  clock: Clock,
  voice: TutorVoice,
  { turnId, isReady, tell }: { turnId(): string; isReady(): boolean; tell(): void },
) {
  const activity = new RealtimePlaybackActivity();
  const timer = createTimer(clock);
  let lastAt = Number.NEGATIVE_INFINITY;

  async function report(): Promise<void> {
    if (!isReady() || clock.now() - lastAt < REPORT_MS) return;
    lastAt = clock.now();
    await voice.sink()?.refreshPlaybackProgress();
    if (activity.observe(turnId(), voice.isPlaying(), voice.playedMs(), clock.now())) tell();
  }

  function start() {
    report().catch(() => {});
    timer.start(REPORT_MS, start);
  }

  return { report, start, stop: timer.stop };
}
