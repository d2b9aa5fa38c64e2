import { createTimer } from "@/platform/clock";
import type { AutomaticErrorContext } from "@/services/diagnostics/automaticErrorReporting";
import { errorText } from "@/services/errorText";
import type { ReplayOptions, ReplayServices } from "./replayServices";

const START_TIMEOUT_MS = 15_000;

type Outcome = "completed" | "cancelled" | "failed";

/** One replay, from the first wish to its outcome, which is told once. */
export interface Replay {
  generation: number;
  errorContext: AutomaticErrorContext;
  /** Nothing was asked for yet, something is on its way or sounds, or its outcome was told. */
  phase: "open" | "active" | "settled";
  isPlaying: boolean;
  isStreamEnded: boolean;
  hasStarted: boolean;
  /** The headphones or the like have gone. */
  waitsForRoute: boolean;
  /** Ends the sound; set by whatever makes it. */
  silence?(outcome?: Outcome): void;
}

/** Knows the one replay that counts. Whatever comes for an earlier one finds it no longer live. */
export function createReplayState(
  { clock, log, captureErrorContext, reportError }: ReplayServices,
  options: () => ReplayOptions,
  showPlaying: (isPlaying: boolean) => void,
) {
  const startTimeout = createTimer(clock);
  let current = open(0);

  function open(generation: number): Replay {
    return {
      generation,
      errorContext: captureErrorContext(),
      phase: "open",
      isPlaying: false,
      isStreamEnded: false,
      hasStarted: false,
      waitsForRoute: false,
    };
  }

  const isLive = (one: Replay) => one === current && one.phase !== "settled";

  function setPlaying(one: Replay, isPlaying: boolean) {
    one.isPlaying = isPlaying;
    showPlaying(isPlaying);
  }

  function settle(one: Replay, outcome: Outcome, cause?: unknown) {
    if (!isLive(one)) return;
    one.phase = "settled";
    one.isStreamEnded = true;
    startTimeout.stop();
    one.silence?.(outcome);
    setPlaying(one, false);
    log("voice_replay_settled", { generation: one.generation, outcome });
    if (outcome === "completed") return options().onPlaybackEnd?.();
    if (outcome === "cancelled") return options().onPlaybackCancelled?.();
    const error =
      cause instanceof Error ? cause : new Error(errorText(cause ?? "") || "audio playback failed");
    reportError({
      ...one.errorContext,
      category: "voice",
      errorCode: "VOICE_PLAYBACK_FAILED",
      operation: "tts_playback",
      screen: "Voice",
      error,
      finalFailure: true,
    });
    options().onPlaybackError?.(error);
  }

  return {
    current: () => current,
    isLive,
    setPlaying,
    settle,
    /** Ends the replay so far without an outcome. */
    reset(): Replay {
      startTimeout.stop();
      current.silence?.();
      current = open(current.generation + 1);
      showPlaying(false);
      return current;
    },
    fail(one: Replay, event: string, error: unknown) {
      if (!isLive(one)) return;
      log(event, { message: errorText(error) });
      settle(one, "failed", error);
    },
    limitStart(one: Replay) {
      startTimeout.start(START_TIMEOUT_MS, () =>
        settle(one, "failed", new Error("audio playback start timed out")),
      );
    },
    /** It can be heard, for the first time or again. */
    started(one: Replay, isAgain = one.waitsForRoute) {
      startTimeout.stop();
      setPlaying(one, true);
      if (one.hasStarted && !isAgain) return;
      one.hasStarted = true;
      one.waitsForRoute = false;
      options().onPlaybackStart?.();
    },
  };
}

export type ReplayState = ReturnType<typeof createReplayState>;
