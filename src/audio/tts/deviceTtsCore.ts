/*
 * Runs one utterance at a time against a speech adapter and resolves each call to whether it was
 * heard to its end. A new run replaces the active one, silences the device, speaks, and then waits
 * for a callback or the timer. The activeRun field is the shared state: after every wait the code
 * compares it with its own run to learn whether it still counts.
 */
import {
  type IsLeaseOwner,
  isPlaybackAuthorityCurrent,
  isSamePlaybackAuthority,
  type PlaybackAuthority,
} from "@/audio/playbackAuthority";
import { type Clock, systemClock } from "@/platform/clock";
import type { SpeechCallbacks } from "@/platform/types";

interface DeviceTtsOptions {
  adapter: {
    stop(): Promise<void>;
    speak(text: string, language: string, callbacks: SpeechCallbacks): void;
  };
  isLeaseOwner: IsLeaseOwner;
  onError(error: unknown): void;
  /** Some devices have no voice and never say that they are done. */
  timeoutForText?(text: string): number;
  clock?: Clock;
}

interface Utterance {
  authority: PlaybackAuthority;
  finish(result: boolean): void;
}

/** Speaks one text at a time with the device's own voice; a newer text ends the one before. */
export class DeviceTtsCore {
  private activeRun: Utterance | null = null;

  constructor(private readonly options: DeviceTtsOptions) {}

  /** True when the text was spoken to its end while the caller still had the right to. */
  speak(text: string, language: string, authority: PlaybackAuthority): Promise<boolean> {
    const trimmed = text.trim();
    const { isLeaseOwner, clock = systemClock, timeoutForText = timeLimit } = this.options;
    if (!trimmed || !isPlaybackAuthorityCurrent(authority, isLeaseOwner)) return Promise.resolve(false);
    return new Promise((resolve) => {
      let cancelTimer = () => {};
      const run: Utterance = {
        authority,
        // May be called more than once, by a callback, a newer text and a stop; only the first
        // result reaches the caller, and a run that was replaced leaves the newer one in place.
        finish: (result) => {
          cancelTimer();
          if (this.activeRun === run) this.activeRun = null;
          resolve(result);
        },
      };
      const previous = this.activeRun;
      this.activeRun = run;
      previous?.finish(false);
      const startTimer = () => {
        cancelTimer = clock.after(timeoutForText(trimmed), () => {
          if (this.activeRun === run) void this.stop(authority);
        });
      };
      void this.begin(run, trimmed, language, startTimer);
    });
  }

  /** Stops the text of this caller; another one's goes on. */
  async stop(authority: PlaybackAuthority): Promise<boolean> {
    const run = this.activeRun;
    if (!run || !isSamePlaybackAuthority(run.authority, authority)) return false;
    // Cleared before the wait, so an onDone that arrives while the device is being silenced gives
    // false, and a text begun meanwhile is not mistaken for this one.
    this.activeRun = null;
    const isStopped = await this.silence();
    run.finish(false);
    return isStopped;
  }

  private async begin(run: Utterance, text: string, language: string, startTimer: () => void) {
    // The device may take a while to fall silent; a newer text or a lost lease in that time means
    // this text must not start.
    if (!(await this.silence()) || !this.isCurrent(run)) return run.finish(false);
    const fail = (error: unknown) => {
      this.options.onError(error);
      run.finish(false);
    };
    try {
      this.options.adapter.speak(text, language, {
        onDone: () => run.finish(this.isCurrent(run)),
        onStopped: () => run.finish(false),
        onError: (error) => fail(error ?? new Error("device speech failed")),
      });
      // The adapter may call back before speak returns; a timer started after that would have
      // nobody left to cancel it.
      if (this.activeRun === run) startTimer();
    } catch (error) {
      fail(error);
    }
  }

  private async silence(): Promise<boolean> {
    try {
      await this.options.adapter.stop();
      return true;
    } catch (error) {
      this.options.onError(error);
      return false;
    }
  }

  private isCurrent(run: Utterance): boolean {
    return this.activeRun === run && isPlaybackAuthorityCurrent(run.authority, this.options.isLeaseOwner);
  }
}

/**
 * The cap is reached at 240 characters: 800 + 80 * 240 = 20,000 ms.
 */
const timeLimit = (text: string) => Math.min(20_000, 800 + 80 * text.length);
