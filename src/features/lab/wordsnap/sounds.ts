import type { AudioLease, AudioLeaseLifecycle } from "@/audio/audioLease";
import { hasBrokenOff, wasInterrupted } from "@/audio/audioReady";
import type { ManagedFilePlayerCore } from "@/audio/managedFilePlayer";
import type { PlaybackAuthority } from "@/audio/playbackAuthority";
import { type Clock, createTimer } from "@/platform/clock";
import type { SoundStatus } from "@/platform/types";
import type { HapticTone } from "@/theme/haptics";
import type { WordSnapVerdict } from "./round";

/** A cue that never tells of its end must not keep the learner unheard. */
const LONGEST_COUNTDOWN_CUE_MS = 1500;

export type WordSnapCue = "countdown-3" | "countdown-2" | "countdown-1" | "correct" | "wrong";

export interface WordSnapSoundServices {
  clock: Clock;
  createPlayer(cue: WordSnapCue): Pick<ManagedFilePlayerCore, "play" | "playCaptureCue" | "dispose">;
  acquire(lifecycle: AudioLeaseLifecycle): Promise<AudioLease | null>;
  release(lease: AudioLease): Promise<void>;
  isOwner(lease: AudioLease): boolean;
  haptic(tone: HapticTone): void;
  speak(text: string, language: string, options: { onEnded(): void }): void;
  stopSpeaking(): void;
}

/** What a cue leaves behind: its lease, and whoever waits for its end. */
interface Left {
  lease?: AudioLease;
  settle?: () => void;
}

/** The sounds of the game, one at a time. A newer one raises the generation, and the older one falls silent. */
export function createWordSnapSounds(services: WordSnapSoundServices) {
  const { clock, isOwner } = services;
  const fallback = createTimer(clock);
  let generation = 0;
  let player: ReturnType<WordSnapSoundServices["createPlayer"]> | undefined;
  let captureCue: { leaseId: number; generation: number } | undefined;
  let left: Left = {};
  let isCuePlaying = false;
  let isSpeaking = false;

  /** Ends the cue; none when a newer one plays. */
  function reset(cue = generation): Left | undefined {
    if (cue !== generation) return undefined;
    generation += 1;
    isCuePlaying = false;
    fallback.stop();
    player?.dispose();
    player = undefined;
    captureCue = undefined;
    const taken = left;
    left = {};
    return taken;
  }

  async function release(cue?: number): Promise<void> {
    const taken = reset(cue);
    try {
      if (taken?.lease) await services.release(taken.lease);
    } finally {
      taken?.settle?.();
    }
  }

  /** Whoever ended the cue does not wait for the device, which looks after its own failures. */
  const end = (cue?: number) => void release(cue).catch(() => {});

  const authorityOf = (lease: AudioLease, cue: number): PlaybackAuthority => ({
    lease,
    generation: cue,
    isGenerationCurrent: (asked) => asked === generation,
  });

  /** A sound that breaks off or is interrupted is over too: it must not keep the learner waiting. */
  const whenOver = (step: () => void) => (status: SoundStatus) => {
    const isOver =
      (status.isLoaded && status.didJustFinish) || hasBrokenOff(status) || wasInterrupted(status);
    if (isOver) step();
  };

  function playCountdown(seconds: number, lease: AudioLease) {
    end();
    generation += 1;
    const cue = generation;
    isCuePlaying = true;
    try {
      const isGranted = lease.profile === "processed-capture" && lease.actor === "wordsnap" && isOwner(lease);
      if (!isGranted) throw new Error("invalid WordSnap capture cue lease");
      const sound = services.createPlayer(`countdown-${seconds}` as WordSnapCue);
      player = sound;
      captureCue = { leaseId: lease.id, generation: cue };
      const isPlaying = sound.playCaptureCue(
        authorityOf(lease, cue),
        whenOver(() => end(cue)),
      );
      if (!isPlaying) throw new Error("managed capture cue rejected");
      fallback.start(LONGEST_COUNTDOWN_CUE_MS, () => end(cue));
    } catch {
      end(cue);
    }
  }

  async function playFeedback(verdict: WordSnapVerdict): Promise<void> {
    await release();
    generation += 1;
    const cue = generation;
    const isCorrect = verdict === "correct";
    services.haptic(isCorrect ? "success" : "failure");
    let lease: AudioLease | null = null;
    // The lease is gone already.
    const giveWay = () => reset(cue)?.settle?.();
    try {
      lease = await services.acquire({
        actor: "wordsnap",
        onPreempt: giveWay,
        quiesce: async () => giveWay(),
      });
      if (!lease) throw new Error("audio device busy");
      if (cue !== generation || !isOwner(lease)) {
        await services.release(lease);
        return;
      }
      const sound = services.createPlayer(isCorrect ? "correct" : "wrong");
      player = sound;
      const authority = authorityOf(lease, cue);
      await new Promise<void>((settle) => {
        left = { lease: authority.lease, settle };
        const isPlaying = sound.play(
          authority,
          whenOver(() => end(cue)),
        );
        if (!isPlaying) end(cue);
      });
    } catch {
      const taken = reset(cue);
      const held = taken?.lease ?? lease;
      if (held) await services.release(held).catch(() => {});
      taken?.settle?.();
    }
  }

  return {
    playCountdown,
    playFeedback,
    /** Without a lease: the countdown cue, whosever it is. */
    async stopCaptureCue(lease?: AudioLease): Promise<void> {
      if (!captureCue || (lease && lease.id !== captureCue.leaseId)) return;
      reset(captureCue.generation)?.settle?.();
    },
    speakAnswer(text: string, language = "en-US", onDone?: () => void) {
      isSpeaking = true;
      services.speak(text, language, {
        onEnded() {
          isSpeaking = false;
          onDone?.();
        },
      });
    },
    /** False while the microphone would hear the app itself. */
    canSendAudio: () => !isCuePlaying && !isSpeaking,
    stop() {
      end();
      isSpeaking = false;
      services.stopSpeaking();
    },
  };
}
