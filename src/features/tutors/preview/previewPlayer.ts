/*
 * Takes a press on a tutor through getting the sound session, finding the sample and starting it,
 * and tells each step through onChange. Each press begins a turn, and after every wait the code
 * asks whether that turn is still current, so a late answer cannot disturb a newer press. Endings
 * meet in settle, which stops the timer, gives up the app-wide stop and shows the quiet state with
 * or without an error. The session and the player are handled by the turns, the preset addresses
 * and the preloaded sound by the samples.
 */
import { hasBrokenOff, wasInterrupted } from "@/audio/audioReady";
import type { ManagedFilePlayerCore } from "@/audio/managedFilePlayer";
import { createSoundTurns, type SoundTurn } from "@/audio/soundTurns";
import type { CustomPersona, VoicePersona } from "@/features/tutors/personasApi";
import type { Clock } from "@/platform/clock";
import { clearActivePreview, setActivePreview } from "./activePreview";
import { createPresetSamples, type Languages, type SampleServices } from "./presetSamples";

/**
 * Runs from the press until the sound tells that it plays, so it covers the session, the fetch and
 * the loading together.
 */
const START_TIMEOUT_MS = 15_000;

/** "audio_busy": a recording or a call has the sound. */
export type PersonaPreviewError = "audio_busy" | "preview_failed" | "preview_timeout";

export type PreviewTarget = VoicePersona | CustomPersona;

/**
 * Custom tutors are told apart by having an id, here and in findPlayer.
 */
export const previewKeyOf = (target: PreviewTarget): string => ("id" in target ? target.id : target.key);

type PreviewPlayer = Pick<ManagedFilePlayerCore, "play" | "dispose">;

export interface PreviewServices<Player = PreviewPlayer> extends SampleServices<Player> {
  /** "" when there is no sample. */
  fetchCustomUrl(tutor: CustomPersona): Promise<string>;
  /** Gives the way to report a failure of what begins now. */
  watchFailures(): (error: unknown) => void;
  clock: Clock;
}

export interface PreviewState {
  phase: "idle" | "loading" | "playing";
  error: PersonaPreviewError | null;
  /** of the tutor who is heard or on the way */
  previewingKey: string | null;
}

export const QUIET: PreviewState = { phase: "idle", error: null, previewingKey: null };

/** Lets a learner hear how a tutor sounds; one at a time in the whole app. */
export function createPreviewPlayer<Player extends PreviewPlayer>(
  services: PreviewServices<Player>,
  onChange: (state: PreviewState) => void,
) {
  const samples = createPresetSamples(services);
  // When the turns end a sample themselves, only the state is left to settle. The arrow passes no
  // argument on, so no error is shown.
  const turns = createSoundTurns<Player>(services, "persona-preview", () => settle());
  let state = QUIET;
  let cancelTimeout = () => {};

  function show(next: PreviewState) {
    state = next;
    onChange(state);
  }

  // Can run more than once for one sample; clearActivePreview leaves a stop alone that another
  // player has registered since.
  function settle(error: PersonaPreviewError | null = null) {
    cancelTimeout();
    clearActivePreview(stop);
    show({ ...QUIET, error });
  }

  function stop(error: PersonaPreviewError | null = null) {
    turns.end();
    settle(error);
  }

  async function play(target: PreviewTarget, languages: Languages): Promise<void> {
    const previewingKey = previewKeyOf(target);
    // Also holds while the sample is still loading, so a second press calls it off.
    if (state.phase !== "idle" && state.previewingKey === previewingKey) return stop();
    const turn = turns.begin();
    // Taken before the first wait, so a later report belongs to the moment of the press.
    const report = services.watchFailures();
    const fail = (error: PersonaPreviewError, cause: unknown) => {
      stop(error);
      report(cause);
    };
    // An earlier press that is still loading has its timer running, and its cancel function is
    // overwritten below.
    cancelTimeout();
    setActivePreview(stop);
    show({ phase: "loading", error: null, previewingKey });
    cancelTimeout = services.clock.after(START_TIMEOUT_MS, () => {
      if (turn.isCurrent()) fail("preview_timeout", new Error("persona preview timed out"));
    });

    try {
      if (!(await turn.acquire())) {
        // No session while the turn is current means that someone else holds it; otherwise a newer
        // press or a stop came first, and nothing is shown.
        if (turn.isCurrent()) stop("audio_busy");
        return;
      }
      const player = await findPlayer(target, languages, turn);
      if (!player || !turn.hold(player)) return;
      const hasStarted = turn.play((status) => {
        // Neither the end of the sample nor an interruption is a failure, so no error is shown and
        // nothing is reported.
        if (status.didJustFinish || wasInterrupted(status)) return stop();
        if (hasBrokenOff(status)) return fail("preview_failed", new Error("persona preview broke off"));
        // Moves from "loading" to "playing" once; later statuses stop here, as do those of a sound
        // that is loaded but not yet playing.
        if (state.phase !== "loading" || !status.isLoaded || !status.playing) return;
        cancelTimeout();
        show({ phase: "playing", error: null, previewingKey });
      });
      // Goes to the catch below, which shows and reports it like a failed fetch.
      if (!hasStarted && turn.isCurrent()) throw new Error("persona preview play rejected");
    } catch (error) {
      if (turn.isCurrent()) fail("preview_failed", error);
    }
  }

  /** Null when the sample is no longer wanted. */
  async function findPlayer(target: PreviewTarget, languages: Languages, turn: SoundTurn<Player>) {
    const isCustom = "id" in target;
    const ready = isCustom ? null : await samples.takePreloaded(target.key, languages);
    // A preloaded player is handed on even when the turn is over, because the samples have given
    // it up and it needs an owner; hold then decides.
    if (ready || !turn.isCurrent()) return ready;
    const url = await (isCustom ? services.fetchCustomUrl(target) : samples.findUrl(target.key, languages));
    if (!turn.isCurrent()) return null;
    if (!url) throw new Error("persona preview audio url missing");
    return services.createPlayer(url);
  }

  return {
    play,
    // Takes no argument, so a press event handed to it cannot become the error.
    stop: () => stop(),
    preload: samples.preload,
    releasePreloaded: samples.release,
    // Renews the stored addresses without creating players. One that fails does not keep the
    // others from being stored, and a preloaded sound whose address has changed is dropped when it
    // is asked for.
    async prefetch(personaKeys: string[], languages: Languages): Promise<void> {
      await Promise.allSettled(
        personaKeys.map((key) => samples.findUrl(key, languages, { isRefresh: true })),
      );
    },
    /** Its screen goes away. */
    leave() {
      // Also makes a preload that is still fetching void, so it creates no player afterwards.
      samples.release();
      stop();
    },
  };
}
