import type { AudioLease, AudioLeaseLifecycle } from "@/audio/audioLease";
import {
  hasBrokenOff,
  type TtsAudioSource,
  visualEndDelayMs,
  waitForTtsAudioSource,
  wasInterrupted,
} from "@/audio/audioReady";
import type { PlaybackAuthority } from "@/audio/playbackAuthority";
import type { SoundStatus } from "@/platform/types";
import { type FoundSpeech, findSpeech, type SpeechFinder, type SpokenText } from "./findSpeech";
import { createSpeechAhead, type TtsPlayer } from "./speechAhead";

/** What a screen sees. */
interface TtsState {
  isPlaying: boolean;
  isPaused: boolean;
  isLoading: boolean;
  activeText: string | null;
}

export interface SpeakOptions {
  /** what kind of text it is: "word", "sentence", "review" */
  source?: string;
  /** The text was spoken to its end. */
  onEnded?: () => void;
}

export interface TtsServices extends SpeechFinder {
  acquire(lifecycle: AudioLeaseLifecycle): Promise<AudioLease | null>;
  release(lease: AudioLease): Promise<void>;
  isOwner(lease: AudioLease): boolean;
  resolveLanguage(language: string | undefined): Promise<string>;
  discardLocalFile(text: string, language: string): Promise<void>;
  createPlayer(uri: string): TtsPlayer;
  speakWithDevice(text: string, language: string, authority: PlaybackAuthority): Promise<boolean>;
  stopDevice(authority: PlaybackAuthority): Promise<boolean>;
  /** Gives the way to report a failure of what begins now. */
  watchFailures(): (errorCode: string, operation: string, error: unknown, context: object) => void;
}

type Transport = "preloaded" | "remote" | "local";

/** One text on its way from the press to its end. */
interface Utterance extends SpokenText {
  onEnded: (() => void) | undefined;
  report: ReturnType<TtsServices["watchFailures"]>;
}

const idsOf = ({ lease, generation }: Utterance) => ({ leaseId: lease.id, generation });

export const SILENT: TtsState = { isPlaying: false, isPaused: false, isLoading: false, activeText: null };

/**
 * Speaks one text at a time: from the device's files, else from the server, else with the device's own voice. Every
 * press, stop and loss of the session raises the generation, and whatever belongs to an older one gives up by itself.
 */
export function createTtsSpeaker(
  services: TtsServices,
  defaultSource: string,
  onChange: (state: TtsState) => void,
) {
  const { clock, record } = services;
  const ahead = createSpeechAhead(services, defaultSource);
  let state = SILENT;
  let isMounted = true;
  let generation = 0;
  let lease: AudioLease | null = null;
  let player: TtsPlayer | null = null;
  let deviceAuthority: PlaybackAuthority | null = null;
  let deviceStopped: Promise<unknown> = Promise.resolve();
  let onEnded: (() => void) | undefined;
  let hasVisuallyEnded = false;
  let cancelVisualEnd = () => {};

  function show(change: Partial<TtsState>) {
    const isNews = Object.entries(change).some(([name, value]) => state[name as keyof TtsState] !== value);
    if (!isMounted || !isNews) return;
    state = { ...state, ...change };
    onChange(state);
  }

  const isHeld = (held: AudioLease, itsGeneration: number) =>
    isMounted && itsGeneration === generation && lease?.id === held.id;

  const isCurrent = (one: Utterance) => isHeld(one.lease, one.generation) && services.isOwner(one.lease);

  const authorityFor = (held: AudioLease, itsGeneration: number): PlaybackAuthority => ({
    lease: held,
    generation: itsGeneration,
    isGenerationCurrent: (asked) => isHeld(held, asked),
  });

  function clearVisualEnd() {
    cancelVisualEnd();
    hasVisuallyEnded = false;
  }

  function release(held: AudioLease | null) {
    // A failure is in the log of the session, which recovers by itself.
    if (held) services.release(held).catch(() => {});
  }

  function tearDown({ isLeaseLost = false } = {}) {
    clearVisualEnd();
    onEnded = undefined;
    if (deviceAuthority) deviceStopped = services.stopDevice(deviceAuthority);
    deviceAuthority = null;
    player?.dispose();
    player = null;
    if (!isLeaseLost) release(lease);
    lease = null;
    show(SILENT);
  }

  function stop() {
    generation += 1;
    tearDown();
  }

  /** The text is over: what was held is given back before the caller learns of it. */
  function end() {
    const callback = onEnded;
    tearDown();
    callback?.();
  }

  async function speak(text: string, language?: string, options: SpeakOptions = {}): Promise<void> {
    if (!text.trim()) return;
    stop();
    if (!isMounted) return;
    const itsGeneration = generation;
    const isNewest = () => isMounted && itsGeneration === generation;
    const source = options.source ?? defaultSource;
    const report = services.watchFailures();
    show({ isLoading: true, activeText: text });

    let granted: AudioLease | null;
    try {
      granted = await services.acquire({
        actor: "tts",
        onPreempt() {
          if (itsGeneration !== generation) return;
          generation += 1;
          tearDown({ isLeaseLost: true });
        },
        quiesce: async () => {
          await deviceStopped;
        },
      });
    } catch (error) {
      report("TTS_AUDIO_SESSION_FAILED", "tts_acquire_audio", error, { source });
      if (isNewest()) show(SILENT);
      return;
    }
    if (!granted || !isNewest() || !services.isOwner(granted)) {
      release(granted);
      if (isNewest()) show(SILENT);
      return;
    }
    lease = granted;
    const spokenLanguage = await services.resolveLanguage(language);
    const utterance: Utterance = {
      text,
      language: spokenLanguage,
      source,
      onEnded: options.onEnded,
      lease: granted,
      generation: itsGeneration,
      report,
    };
    if (isCurrent(utterance) && !(await playPreloaded(utterance))) await playFromCloud(utterance);
  }

  /** False when the text has still to be fetched. */
  async function playPreloaded(one: Utterance): Promise<boolean> {
    const ready = ahead.take(one.text, one.language);
    if (!ready) return false;
    try {
      await startPlayer(ready, one, "preloaded");
      return true;
    } catch (error) {
      if (!isCurrent(one)) return true;
      console.warn("[TTS] preloaded audio failed, retrying", error);
      return false;
    }
  }

  async function playFromCloud(one: Utterance): Promise<void> {
    const { text, language, source, report } = one;
    const ids = idsOf(one);
    const start = clock.now();
    const times = { peekMs: 0, resolveMs: 0 };
    const fallBack = (stage: "resolve_download" | "player", error: unknown, more?: { localHit: boolean }) => {
      const { name, code } = (error ?? {}) as { name?: string; code?: unknown };
      const failure = { source, stage, errorName: name, errorCode: code, ...more };
      record("device_fallback", { ...ids, ...failure, ...times, totalMs: clock.now() - start }, "warn");
      return speakWithDevice(one);
    };

    let found: FoundSpeech | null;
    try {
      found = await findSpeech(services, one, times, () => isCurrent(one));
    } catch (error) {
      if (!isCurrent(one)) return;
      console.warn("[TTS] cloud failed, device fallback", error);
      return fallBack("resolve_download", error);
    }
    if (!found) return;

    const { uri, localHit, download } = found;
    const playStart = clock.now();
    try {
      const transport = /^https?:/i.test(uri) ? "remote" : "local";
      if (!(await startPlayer(services.createPlayer(uri), one, transport, download))) return;
      const playMs = clock.now() - playStart;
      const totalMs = clock.now() - start;
      record("playback_started", { ...ids, source, localHit, ...times, playMs, totalMs });
    } catch (error) {
      if (!isCurrent(one)) return;
      console.warn("[TTS] cloud playback failed, device fallback", error);
      if (localHit) {
        void services.discardLocalFile(text, language);
        report("TTS_PLAYER_LOAD_FAILED", "tts_play", error, { state: "local_cache", source });
      }
      return fallBack("player", error, { localHit });
    }
  }

  /** False when the text is no longer wanted; fails when the sound does not load. */
  async function startPlayer(
    first: TtsPlayer,
    one: Utterance,
    transport: Transport,
    localFile?: Promise<string>,
  ): Promise<boolean> {
    if (!isCurrent(one)) {
      first.dispose();
      return false;
    }
    let used = first;
    player = used;
    const waitFor = async (name: Transport, file?: Promise<string>): Promise<TtsAudioSource> => {
      const waitStart = clock.now();
      const result = await waitForTtsAudioSource(used, file, () => isCurrent(one), undefined, clock);
      const durationMs = clock.now() - waitStart;
      record("player_ready", { ...idsOf(one), transport: name, outcome: result.kind, durationMs });
      return result;
    };
    let outcome = await waitFor(transport, localFile);
    if (outcome.kind === "local" && isCurrent(one)) {
      used.dispose();
      used = services.createPlayer(outcome.uri);
      player = used;
      outcome = await waitFor("local");
    }
    if (!isCurrent(one)) {
      used.dispose();
      return false;
    }
    if (outcome.kind !== "ready") {
      used.dispose();
      throw new Error("tts audio failed to load");
    }
    onEnded = one.onEnded;
    clearVisualEnd();
    const isPlaying = used.play(authorityFor(one.lease, one.generation), (status) => {
      if (isCurrent(one) && player === used) follow(one, status);
    });
    if (!isPlaying) used.dispose();
    if (!isPlaying || !isCurrent(one)) return false;
    show({ isLoading: false, isPlaying: true, isPaused: false });
    return true;
  }

  function follow(one: Utterance, status: SoundStatus) {
    // A sound that breaks off is over too: nobody should wait for its end.
    if (status.didJustFinish || hasBrokenOff(status)) return end();
    if (!status.isLoaded) return;
    if (wasInterrupted(status)) return pause();
    const delay = visualEndDelayMs(status);
    if (delay !== null && !hasVisuallyEnded) {
      cancelVisualEnd();
      cancelVisualEnd = clock.after(delay, () => {
        if (!isCurrent(one)) return;
        hasVisuallyEnded = true;
        show({ isPlaying: false });
      });
    }
    if (status.playing && !hasVisuallyEnded) show({ isPlaying: true, isPaused: false });
  }

  async function speakWithDevice(one: Utterance): Promise<void> {
    if (!isCurrent(one)) return;
    onEnded = one.onEnded;
    show({ isLoading: false, isPlaying: true, isPaused: false });
    const authority = authorityFor(one.lease, one.generation);
    deviceAuthority = authority;
    try {
      await services.speakWithDevice(one.text, one.language, authority);
    } catch (error) {
      console.warn("[TTS] device speech failed", error);
    }
    if (deviceAuthority === authority) deviceAuthority = null;
    if (isCurrent(one)) end();
  }

  function pause() {
    try {
      if (!player || !lease || !services.isOwner(lease) || !player.pause()) return;
      clearVisualEnd();
      show({ isPlaying: false, isPaused: true });
    } catch {
      // The device did not pause, and it shows.
    }
  }

  function resume() {
    try {
      if (!player || !lease || !state.isPaused || !services.isOwner(lease)) return;
      if (player.play(authorityFor(lease, generation))) show({ isPlaying: true, isPaused: false });
    } catch {
      // As above.
    }
  }

  return {
    speak,
    stop,
    pause,
    resume,
    /** Makes a text ready that is likely to be spoken next. */
    preload(text: string, language?: string) {
      if (isMounted && text.trim()) ahead.prepare(text, language).catch(() => {});
    },
    /** For as long as its screen is there. Returns the end. */
    mount() {
      isMounted = true;
      return () => {
        isMounted = false;
        stop();
        ahead.forget();
      };
    },
  };
}
