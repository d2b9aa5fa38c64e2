/*
 * Plays one clip at a time and tells its screen the phase, the current word and the share heard.
 * Each play begins a new turn, which loads the manifest, acquires the sound, creates a player and
 * waits until it is ready; after each wait a turn that is no longer current stops silently. From
 * then on the native status sets the phase, and a timer follows the words while it is "playing".
 * Pause and resume keep the turn, whereas stop, a failure and leaving the screen end it.
 */
import { waitUntilAudioReady, wasInterrupted } from "@/audio/audioReady";
import type { ManagedFilePlayerCore } from "@/audio/managedFilePlayer";
import { createSoundTurns, type SoundTurn, type SoundTurnServices } from "@/audio/soundTurns";
import { type Clock, inTime } from "@/platform/clock";
import type { SoundStatus } from "@/platform/types";
import { type AuditionPhase, auditionProgress } from "./auditionRules";
import { activeWordIndex, clipKey, isSpeakingAt, type ShowcaseClip, type ShowcaseManifest } from "./clips";
import type { ShowcaseLine, ShowcaseTutorId } from "./showcase";

/**
 * Counted separately for the manifest and for the player, so one play may wait for both.
 */
const READY_TIMEOUT_MS = 10_000;
const TICK_MS = 50;

type AuditionPlayerSound = Pick<
  ManagedFilePlayerCore,
  "isLoaded" | "hasFailed" | "currentTime" | "duration" | "play" | "pause" | "setMuted" | "dispose"
>;

type FailureReason = "clip_missing" | "ready_timeout" | "play_rejected" | "native_error" | "exception";

export interface AuditionServices extends SoundTurnServices {
  loadManifest(): Promise<ShowcaseManifest>;
  createPlayer(tutor: ShowcaseTutorId, line: ShowcaseLine): AuditionPlayerSound;
  /** Gives the way to report a failure of what begins now. */
  watchFailures(): (reason: FailureReason, error: unknown) => void;
  clock: Clock;
}

export interface AuditionState {
  /** whose clip was asked for last */
  tutor: ShowcaseTutorId;
  line: ShowcaseLine;
  phase: AuditionPhase;
  muted: boolean;
  /** of the word that is being said */
  wordIndex: number;
  manifest: ShowcaseManifest | undefined;
  clip: ShowcaseClip | undefined;
  /** another one for each play */
  playbackIdentity: string;
}

export const openingState = (tutor: ShowcaseTutorId, phase: AuditionPhase): AuditionState => ({
  tutor,
  line: "greet",
  phase,
  muted: false,
  wordIndex: -1,
  manifest: undefined,
  clip: undefined,
  playbackIdentity: `${tutor}/greet/0`,
});

type PlayerStatus = Pick<
  SoundStatus,
  "isLoaded" | "playing" | "isBuffering" | "didJustFinish" | "playbackState"
>;

/**
 * The order decides: a failure outranks the rest, and a clip that finishes is "ended" even when
 * play is no longer wanted. A sound that is wanted but buffers counts as "loading".
 */
export function auditionNativePhase(status: PlayerStatus, wantsPlay: boolean): AuditionPhase {
  if (status.playbackState === "failed" || status.playbackState === "error") return "error";
  if (status.didJustFinish) return "ended";
  if (!wantsPlay) return "paused";
  return status.isLoaded && status.playing && !status.isBuffering ? "playing" : "loading";
}

/** The position is in seconds; without one, what was known before holds. */
export function auditionPlayedMs(position: number | undefined, fallbackMs: number): number {
  // 0.75 gives 750; undefined or NaN gives the fallback, and a negative position becomes 0.
  const ms = Number.isFinite(position) ? Number(position) * 1000 : fallbackMs;
  return Number.isFinite(ms) ? Math.max(0, ms) : 0;
}

/** Plays the clips of the showcase, one at a time. `showProgress` gets the share that has been heard, 0 to 1. */
export function createAuditionPlayer(
  services: AuditionServices,
  opening: AuditionState,
  onChange: (state: AuditionState) => void,
  showProgress: (progress: number) => void,
) {
  const { clock } = services;
  let state = opening;
  // What the user wants, as opposed to what the native player does; it tells a pause from a wait.
  let wantsPlay = false;
  let playedMs = 0;
  // Set only while the timer runs, so it also answers whether the clip is being followed.
  let stopTicking: (() => void) | undefined;
  // Plays on with the player of the current turn. Without it, resume has to start the line anew.
  let resumeTurn: (() => boolean) | undefined;

  const turns = createSoundTurns<AuditionPlayerSound>(services, "persona-preview", () => {
    rest();
    show({ phase: "paused" });
  });

  // Tells the screen only when a value differs. The timer calls this every 50 ms, mostly with the
  // same word.
  function show(change: Partial<AuditionState>) {
    const isNews = Object.entries(change).some(
      ([name, value]) => state[name as keyof AuditionState] !== value,
    );
    if (!isNews) return;
    state = { ...state, ...change };
    onChange(state);
  }

  const getAudioPlayedMs = () => auditionPlayedMs(turns.player()?.currentTime, playedMs);

  function tick() {
    const player = turns.player();
    if (!player || !state.clip) return;
    playedMs = getAudioPlayedMs();
    // A duration of 0 or NaN, as before the file is known, falls back to the length in the
    // manifest.
    showProgress(auditionProgress("playing", playedMs, player.duration * 1000 || state.clip.ms));
    show({ wordIndex: activeWordIndex(state.clip, playedMs) });
    stopTicking = clock.after(TICK_MS, tick);
  }

  function stopTimer() {
    stopTicking?.();
    stopTicking = undefined;
  }

  /** Nothing is heard any more; how far it came stays known. */
  function rest() {
    playedMs = getAudioPlayedMs();
    wantsPlay = false;
    resumeTurn = undefined;
    stopTimer();
  }

  // The position is read from the turn's player, so rest comes before the turn ends.
  function end(phase: AuditionPhase) {
    rest();
    turns.end();
    show({ phase });
  }

  function follow(status: SoundStatus, fail: (reason: FailureReason, message: string) => void) {
    // An interruption counts as a wish to pause; otherwise the phase would be "loading" with
    // nobody to continue it.
    if (wasInterrupted(status)) wantsPlay = false;
    const phase = auditionNativePhase(status, wantsPlay);
    if (phase === "error") return fail("native_error", "tutor audition native playback error");
    if (phase === "playing") {
      // Several "playing" statuses may come in a row; the check keeps them from starting a second
      // timer.
      if (!stopTicking) tick();
    } else stopTimer();
    if (phase === "ended") {
      wantsPlay = false;
      playedMs = auditionPlayedMs(status.currentTime, playedMs);
      showProgress(1);
      // Lights the last word, index 1 of two, even if the timer did not get that far. A clip
      // without words gives -1.
      return show({ phase, wordIndex: (state.clip?.words.length ?? 0) - 1 });
    }
    show({ phase });
  }

  async function play(tutor: ShowcaseTutorId, line: ShowcaseLine): Promise<void> {
    rest();
    const turn = turns.begin();
    // Only after rest, which stores the position of the clip before.
    playedMs = 0;
    showProgress(0);
    const playbackIdentity = `${tutor}/${line}/${turn.generation}`;
    // Known already if the manifest has come, so the words can be shown while the sound loads.
    const clip = state.manifest?.clips[clipKey(tutor, line)];
    show({ tutor, line, clip, playbackIdentity, phase: "loading", wordIndex: -1 });
    const report = services.watchFailures();
    const fail = (reason: FailureReason, error: unknown) => {
      end("error");
      report(reason, typeof error === "string" ? new Error(error) : error);
    };
    try {
      await start(turn, tutor, line, fail);
    } catch (error) {
      // An error of a turn that was replaced must not put the newer one into "error".
      if (turn.isCurrent()) fail("exception", error);
    }
  }

  async function start(
    turn: SoundTurn<AuditionPlayerSound>,
    tutor: ShowcaseTutorId,
    line: ShowcaseLine,
    fail: (reason: FailureReason, error: unknown) => void,
  ) {
    const manifest = await inTime(clock, READY_TIMEOUT_MS, services.loadManifest(), "no audition lines");
    if (!turn.isCurrent()) return;
    const clip = manifest.clips[clipKey(tutor, line)];
    show({ manifest, clip });
    if (!clip) return fail("clip_missing", "tutor audition clip missing");
    if (!(await turn.acquire())) {
      // A recording or a call has the sound: that is no fault.
      if (turn.isCurrent()) end("error");
      return;
    }
    const player = services.createPlayer(tutor, line);
    // The turn gets the player before the wait, so that pause and setMuted reach it through
    // turns.player().
    if (!turn.hold(player)) return;
    player.setMuted(state.muted);
    const isReady = await waitUntilAudioReady(player, READY_TIMEOUT_MS, clock);
    if (!turn.isCurrent()) return;
    if (!isReady) return fail("ready_timeout", "tutor audition player not ready");
    // Before playing starts, since a status that came while this is false would show "paused".
    wantsPlay = true;
    resumeTurn = () => turn.play((status) => follow(status, fail));
    if (!resumeTurn() && turn.isCurrent()) fail("play_rejected", "tutor audition play rejected");
  }

  return {
    play,
    pause() {
      // Read before the pause; it is kept only if the pause succeeds.
      const position = getAudioPlayedMs();
      const before = wantsPlay;
      wantsPlay = false;
      if (!turns.player()?.pause()) {
        // Nothing was paused, so the wish to play holds and the phase stays as it is.
        wantsPlay = before;
        return;
      }
      playedMs = position;
      stopTimer();
      show({ phase: "paused" });
    },
    /** Goes on where it stopped, or from the beginning when the sound was taken away. */
    resume() {
      wantsPlay = true;
      show({ phase: "loading" });
      if (!resumeTurn?.()) void play(state.tutor, state.line);
    },
    stop() {
      rest();
      turns.end();
      playedMs = 0;
      showProgress(0);
      show({ phase: "idle", wordIndex: -1 });
    },
    setMuted(muted: boolean) {
      // Reaches a sound that exists; the state keeps the choice for those created later.
      turns.player()?.setMuted(muted);
      show({ muted });
    },
    getAudioPlayedMs,
    /** For the light behind the tutor, 0 to 0.9. */
    getPlaybackLevel() {
      if (!turns.player() || !stopTicking) return 0;
      // Swings between 0.5 and 0.9 during a word and drops to 0.06 in the gaps. The position is
      // the last tick's.
      return isSpeakingAt(state.clip, playedMs) ? 0.5 + 0.4 * Math.abs(Math.sin(clock.now() / 95)) : 0.06;
    },
    /** For as long as its screen is there: what is said is known before anything plays. Returns the end. */
    mount() {
      let isThere = true;
      services.loadManifest().then(
        (manifest) => {
          // The manifest may come after the screen has gone, and must not change its state then.
          if (isThere) show({ manifest, clip: manifest.clips[clipKey(state.tutor, state.line)] });
        },
        // The next play loads it again.
        () => {},
      );
      return () => {
        isThere = false;
        rest();
        turns.end();
      };
    },
  };
}
