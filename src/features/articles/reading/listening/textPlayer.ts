/*
 * Plays one text from a single sound and reports each change of what a screen shows. A press leads
 * through playFrom or toggle to start, which obtains the lease, then the sound with its timeline,
 * and plays it. From then on follow turns each status of the sound into a lit sentence, time
 * heard, a pause, an end or a failure. Ends, stops, failures and a lost session all go through
 * resetPlayback. The async steps share the variables of the closure, which is why start looks at
 * its generation again once a wait is over.
 */
import { hasBrokenOff, waitUntilAudioReady, wasInterrupted } from "@/audio/audioReady";
import type { ManagedFilePlayerCore, SoundStatus } from "@/audio/managedFilePlayer";
import type { AudioLease, AudioLeaseLifecycle } from "@/audio/session";
import type { ReadingAudioAsset } from "@/features/articles/reading/api";
import type { ArticleSentence } from "@/features/articles/reading/sentences";
import type { Clock } from "@/platform/clock";
import { type DiagnosticLevel, recordDiagnostic } from "@/services/diagnostics/log";
import { createArticleAudioLease } from "./articleAudioLease";
import { clampListenDeltaMs } from "./listening";
import { changedState, errorOf, type ReadingPlayer, type ReadingState, SILENT } from "./player";
import {
  buildReadingTimeline,
  type ReadingTimeline,
  resolveSeekPositionMillis,
  resolveSentenceIndex,
} from "./timeline";

export interface SpokenText {
  text: string;
  sentences: Pick<ArticleSentence, "byteStart">[];
}

interface TextPlayerServices {
  acquire(lifecycle: AudioLeaseLifecycle): Promise<AudioLease | null>;
  release(lease: AudioLease): Promise<void>;
  isOwner(lease: AudioLease): boolean;
  /** Asks the server to speak the text. */
  resolveAudio(): Promise<ReadingAudioAsset>;
  createSound(url: string): ManagedFilePlayerCore;
  clock: Clock;
}

interface Sound {
  player: ManagedFilePlayerCore;
  timeline: ReadingTimeline;
}

const record = (event: string, data: object, level?: DiagnosticLevel) =>
  recordDiagnostic("reading.player", event, data, { level });

type Phase = "acquire" | "play-from" | "pause" | "resume";

/**
 * Reads one text aloud from a single sound. Every press, stop and loss of the session raises the generation, and
 * what belongs to an older one gives up by itself.
 */
export function createTextPlayer(
  { text, sentences }: SpokenText,
  services: TextPlayerServices,
  changed: (state: ReadingState) => void,
): ReadingPlayer & { dispose(reason: string): void } {
  const { clock } = services;
  const sentenceCount = sentences.length;
  let state = SILENT;
  let generation = 0;
  /** Counts the sounds: one that arrives after the text was stopped is not used. */
  let resourceGeneration = 0;
  /** Kept after the end, so that the server is not asked again. */
  let asset: ReadingAudioAsset | null = null;
  let sound: Sound | null = null;
  // Shared by starts that overlap, so that one request and one sound serve them all.
  let loading: Promise<Sound | null> | null = null;
  // True from a press until the sound plays; a pause in that time cancels the start instead of
  // pausing the sound.
  let isStarting = false;
  let leaseId: number | undefined;
  /** the sentence that it is on its way to; after a pause it goes there */
  let target: number | undefined;
  let listenedMs = 0;
  let durationMs = 0;
  let heardUntil: number | undefined;

  const lease = createArticleAudioLease({
    ...services,
    async acquire(lifecycle) {
      // A lease that arrives after a reset is still returned, but leaseId stays unset, and the
      // start that asked for it gives up because its generation was raised too.
      const mine = resourceGeneration;
      const start = clock.now();
      const granted = await services.acquire(lifecycle);
      const data = { leaseId: granted?.id, elapsedMs: clock.now() - start };
      if (granted && mine === resourceGeneration) {
        leaseId = granted.id;
        record("lease_acquired", data);
      } else {
        const reason = granted ? "stale_request" : "acquire_returned_null";
        record("lease_denied", { reason, ...data }, "warn");
      }
      return granted;
    },
    stop() {
      record("preempted", { generation });
      resetPlayback("preempted");
    },
  });

  function show(change: Partial<ReadingState>) {
    const next = changedState(state, change);
    if (next === state) return;
    state = next;
    changed(state);
  }

  const held = () => ({ hadSound: sound !== null, hadLease: leaseId !== undefined });

  /** Lets go of the sound and of the right to play it. */
  function resetPlayback(reason: string, error: Error | null = null, errorPhase?: Phase) {
    const had = held();
    const releaseLease = reason !== "preempted";
    if (had.hadSound || had.hadLease) record("resource_detached", { reason, ...had, releaseLease });
    // The counters go up before the sound is disposed and the lease released, so anything these
    // set off already finds itself outdated. The asset and the time heard are left alone: a later
    // play can reuse the one and adds to the other.
    generation += 1;
    resourceGeneration += 1;
    isStarting = false;
    target = undefined;
    leaseId = undefined;
    loading = null;
    sound?.player.dispose();
    sound = null;
    void lease.release();
    show({ ...SILENT, error, errorPhase });
  }

  function failPlayback(failure: unknown, phase: Phase) {
    const error = errorOf(failure, "reading tts unavailable");
    const { message } = error;
    // Gathered before the reset, which clears the sound and the lease id and raises both counters.
    const details = {
      phase,
      errorClass: message.slice(0, 120),
      generation,
      resourceGeneration,
      hasSound: sound !== null,
      isLoaded: sound?.player.isLoaded,
      isDisposed: sound?.player.isDisposed,
      hasLease: leaseId !== undefined,
      hasTimeline: sound?.timeline.mode === "exact",
      hasMemoAsset: asset !== null,
      sentenceCount,
    };
    record("play_failed", details, "error");
    const sizes = { contentLength: text.length, sentenceCount };
    recordDiagnostic("reading", "playback_failed", { phase, message, ...sizes }, { level: "warn" });
    // Dropped so that the next press asks the server anew instead of failing again on the same
    // answer.
    asset = null;
    resetPlayback(`failed:${phase}`, error, phase);
  }

  function ensurePlayer(): Promise<Sound | null> {
    if (sound) return Promise.resolve(sound);
    loading ??= createSound();
    return loading;
  }

  /** Null when the text was stopped meanwhile. */
  async function createSound(): Promise<Sound | null> {
    const mine = resourceGeneration;
    const start = clock.now();
    const fromMemo = asset !== null;
    const resolved = asset ?? (await services.resolveAudio());
    const { url, marks } = resolved;
    const elapsedMs = clock.now() - start;
    record("asset_resolved", { fromMemo, elapsedMs, marksCount: marks.length, sentenceCount });
    // Checked before anything is stored: the reset has already run, so a sound made now would be
    // left without an owner to dispose it.
    if (mine !== resourceGeneration) return null;
    asset = resolved;
    sound = { player: services.createSound(url), timeline: buildReadingTimeline(text, sentences, marks) };
    record("player_created", { resourceGeneration, fromMemo });
    return sound;
  }

  /** Plays from a sentence, or else from where the sound was paused. */
  async function start(sentenceIndex?: number) {
    generation += 1;
    const mine = generation;
    const isOver = () => mine !== generation;
    isStarting = true;
    // Stays set when a pause breaks off this start, so that toggle can pass it on; undefined means
    // going on where the sound stands.
    target = sentenceIndex;
    const phase = sentenceIndex === undefined ? "resume" : "play-from";
    const ids = { sentenceIndex: sentenceIndex ?? state.currentSentence, generation };
    const known = { alreadyLoaded: sound !== null, hasMemoAsset: asset !== null, sentenceCount };
    record("play_requested", { phase: phase === "resume" ? phase : "play_from", ...ids, ...known });
    // Tells failPlayback how far the start came: "acquire" until the lease has been answered, then
    // the phase of the press.
    let step: Phase = "acquire";
    try {
      const granted = await lease.get();
      if (isOver()) return;
      if (!granted) {
        isStarting = false;
        // A refused lease is no error: going on falls back to paused with the sound kept, and a
        // start from a sentence falls back to silence.
        return show(phase === "resume" ? { isPlaying: false, isPaused: true } : SILENT);
      }
      step = phase;
      const ready = await ensurePlayer();
      if (isOver() || !ready) return;
      // A player that has just been moved is not loaded for a moment, and plays all the same.
      if (sentenceIndex !== undefined) await moveTo(ready, sentenceIndex, isOver);
      else if (!(await waitUntilAudioReady(ready.player, undefined, clock))) {
        throw new Error("reading audio resume failed");
      }
      if (isOver()) return;
      // Reads the generation and the owner at the time it is called, so a later press or a lost
      // lease makes this play outdated.
      const isGenerationCurrent = (asked: number) => asked === generation && lease.owns(granted);
      if (!ready.player.play({ lease: granted, generation, isGenerationCurrent }, follow)) {
        throw new Error(`reading audio ownership lost before ${phase === "resume" ? phase : "play"}`);
      }
      isStarting = false;
      target = undefined;
      show({ isPlaying: true, isPaused: false, isLoading: false });
      record(phase === "resume" ? "resumed" : "play_started", { ...ids, leaseId: granted.id });
    } catch (error) {
      // The failure of an overtaken start is dropped, since handling it would reset what a newer
      // start has set up.
      if (!isOver()) failPlayback(error, step);
    }
  }

  // Waits for the sound to load, looks the sentence up in the timeline and seeks there. When
  // overtaken during the wait it returns without moving, so the caller has to check isOver itself
  // afterwards.
  async function moveTo({ player, timeline }: Sound, sentenceIndex: number, isOver: () => boolean) {
    const start = clock.now();
    const ready = await waitUntilAudioReady(player, undefined, clock);
    if (isOver()) return;
    const waited = { ready, elapsedMs: clock.now() - start, isDisposed: player.isDisposed };
    record("ready_wait", waited, ready ? undefined : "warn");
    if (!ready) throw new Error("reading audio is not loaded");
    const positionMs = resolveSeekPositionMillis(timeline, sentenceIndex);
    if (positionMs === undefined) throw new Error("reading sentence timeline is unavailable");
    await player.seekTo(positionMs / 1000);
    record("seeked", { sentenceIndex, positionMs });
  }

  // The order of the checks matters. A broken sound is a failure even while paused; after that, a
  // status that arrives during a pause is ignored, so that it cannot show the text as playing
  // again. An interruption becomes a pause before its position is counted.
  function follow(status: SoundStatus) {
    if (hasBrokenOff(status)) return failPlayback(new Error("reading audio broke off"), "play-from");
    if (!status.isLoaded || state.isPaused) return;
    if (wasInterrupted(status)) return pause();
    const positionMs = status.currentTime * 1000;
    // From 1000 to 1500 ms adds 500; a step back, or one of more than 2000 ms, adds nothing but
    // still moves the starting point.
    listenedMs += clampListenDeltaMs(heardUntil, positionMs);
    heardUntil = positionMs;
    // A duration of zero or one that is not finite is passed over, so the last usable one remains
    // for the stats.
    if (status.duration > 0 && Number.isFinite(status.duration)) durationMs = status.duration * 1000;
    if (status.didJustFinish) {
      record("finished", { listenedMs: Math.round(listenedMs), durationMs: Math.round(durationMs), leaseId });
      return resetPlayback("finished");
    }
    if (status.playing) show({ isPlaying: true, isLoading: false });
    else if (status.isBuffering && !state.isPlaying) show({ isLoading: true });
    const sentence = sound ? resolveSentenceIndex(sound.timeline, positionMs) : -1;
    // When no sentence is found, the one that was lit stays lit.
    if (sentence >= 0 && sentence !== state.currentSentence) show({ currentSentence: sentence });
  }

  /** What is loaded will be heard at once. */
  function starting() {
    const isLoaded = sound?.player.isLoaded === true;
    return { isPlaying: isLoaded, isLoading: !isLoaded, isPaused: false };
  }

  function playFrom(sentenceIndex: number) {
    // An index without a sentence, or a blank text, leaves everything as it is, even a sound that
    // is playing.
    if (!sentences[sentenceIndex] || !text.trim()) return;
    // A new generation could not silence it any more.
    sound?.player.pause();
    show({ currentSentence: sentenceIndex, ...starting(), error: null, errorPhase: undefined });
    void start(sentenceIndex);
  }

  function pause() {
    // During a start the new generation is enough: the start gives up after its current wait, and
    // target keeps the sentence. Otherwise the sound itself must accept the pause, or it counts as
    // a failure.
    if (isStarting) generation += 1;
    else if (!sound?.player.pause()) {
      return failPlayback(new Error("reading audio ownership lost before pause"), "pause");
    }
    isStarting = false;
    show({ isPlaying: false, isPaused: true, isLoading: false });
    record("paused", { sentenceIndex: state.currentSentence, isLoaded: sound?.player.isLoaded });
  }

  return {
    playFrom,
    // While the state is only loading, a press does nothing. With no sentence lit, currentSentence
    // is -1 and reading starts at 0.
    toggle() {
      if (state.isPlaying) return pause();
      if (state.isPaused) {
        show(starting());
        // Holds a sentence only if the pause cut a start short; otherwise it is undefined and the
        // sound goes on from its position.
        void start(target);
      } else if (!state.isLoading) playFrom(Math.max(0, state.currentSentence));
    },
    stop() {
      record("stopped", { ...held(), generation, resourceGeneration });
      // Hands the present error back in, because the reset would otherwise clear it; a stop leaves
      // it on the screen.
      resetPlayback("stopped", state.error, state.errorPhase as Phase | undefined);
    },
    clearError: () => show({ error: null, errorPhase: undefined }),
    getListenStats: () => ({ listenedMs, durationMs }),
    dispose(reason) {
      // The reset still releases the lease, so it runs before the lease is disposed.
      resetPlayback(reason);
      void lease.dispose();
    },
  };
}
