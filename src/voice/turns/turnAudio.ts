/*
 * Decides when a round may be finalized, from the arrival of sound, the end of speech, the
 * completion message and the player's reports. It shares the TurnRecord with the turn machine and
 * keeps nothing of its own. In the usual course sound arrives, the complete round is committed and
 * kept as pending, speech ends, and the player drains, which finalizes it. Timers are only asked
 * for through effects; when one runs out, fireFinalizeFallback has to be called.
 */
import type { TurnRound } from "@/voice/rounds";
import { committed, DONE, finalized, type TurnRecord } from "./turnRecord";
import type { TurnEffect } from "./turnTypes";

/** How long the end of the tutor's speech may take after the turn is complete. */
export const FINALIZE_FALLBACK_MS = 15_000;
/** How long the player may take to play out. */
export const DRAIN_FALLBACK_MS = 30_000;

const END: TurnEffect = { type: "audioEnd" };
const CANCEL: TurnEffect = { type: "cancelFinalize" };
const schedule = (ms: number, reason: string): TurnEffect => ({ type: "scheduleFinalize", ms, reason });

/** A round is done when the tutor has been heard to the end, or when that cannot be expected any more. */
export class TurnAudio {
  constructor(private readonly turn: TurnRecord) {}

  arrived(): TurnEffect[] {
    this.turn.note({ sawAudioThisTurn: true });
    // Only the first sound changes the state; while `ttsActive` holds, more of it adds no effect.
    return this.turn.state.ttsActive ? [] : [this.turn.set({ ttsActive: true, phase: "speaking" })];
  }

  /** Speech that comes one message at a time may be slow: each one renews the wait. */
  renewWait(): TurnEffect[] {
    const { pendingRound, awaitingDrain } = this.turn.progress;
    // Before the round is complete no timer runs for it, and during the drain the timer belongs to
    // the player.
    if (!pendingRound || awaitingDrain) return [];
    return [CANCEL, schedule(FINALIZE_FALLBACK_MS, "await-tts-end-idle")];
  }

  onTTSStopped(): TurnEffect[] {
    const { sawAudioThisTurn, pendingRound } = this.turn.progress;
    if (sawAudioThisTurn) return this.awaitDrain(CANCEL, schedule(DRAIN_FALLBACK_MS, "await-audio-drain"));
    if (!pendingRound) return [END, this.turn.set({ ttsActive: false })];
    this.turn.note({ pendingRound: undefined, finalizedThisTurn: true });
    return [END, CANCEL, ...finalized(pendingRound), this.turn.set({ ttsActive: false })];
  }

  onTurnComplete(round: TurnRound): TurnEffect[] {
    const { progress, state } = this.turn;
    if (progress.sawAudioThisTurn || state.ttsActive) {
      this.turn.note({ pendingRound: round });
      // If speech has already ended, the drain timer is running and must not be replaced by the
      // shorter one.
      const wait = progress.awaitingDrain ? [] : [schedule(FINALIZE_FALLBACK_MS, "await-tts-end")];
      return [...committed(round), ...wait];
    }
    // The round was finalized before, so this is a later version of it and is only committed.
    if (progress.finalizedThisTurn) return committed(round);
    this.turn.note({ finalizedThisTurn: true });
    return [...finalized(round), this.turn.set(DONE), { type: "audioReset" }];
  }

  onConversationEnded(reason: string): TurnEffect[] {
    const { sawAudioThisTurn, audioUnavailableThisTurn } = this.turn.progress;
    if (!sawAudioThisTurn) return [this.turn.clear(), { type: "conversationEnded", reason }];
    this.turn.pendingConversationEndedReason = reason;
    this.turn.note({ awaitingDrain: true });
    if (audioUnavailableThisTurn) return this.settleAudio();
    return [CANCEL, schedule(DRAIN_FALLBACK_MS, "await-audio-drain-before-hangup")];
  }

  becameUnavailable(): TurnEffect[] {
    this.turn.note({ audioUnavailableThisTurn: true });
    return this.settleAudio();
  }

  /** Nothing is left to play. */
  settleAudio(): TurnEffect[] {
    // A drain that nobody waits for, such as a second report, has no effect.
    if (!this.turn.progress.awaitingDrain) return [];
    // Built before the pending round is cleared below, since that round is what it returns when
    // there is one.
    const round = this.turn.buildInterruptedRound();
    this.turn.note({ awaitingDrain: false, sawAudioThisTurn: false });
    if (round) this.turn.note({ pendingRound: undefined, finalizedThisTurn: true });
    const begins: TurnEffect[] = round && !this.turn.hasHungUp() ? [{ type: "audioReset" }] : [];
    return [CANCEL, ...finalized(round), ...this.finish(), ...begins];
  }

  /** The wait was too long, unless the player has moved on meanwhile. */
  fireFinalizeFallback(hasProgress: boolean): TurnEffect[] {
    const { awaitingDrain, pendingRound, sawAudioThisTurn } = this.turn.progress;
    if (awaitingDrain && hasProgress) return [schedule(DRAIN_FALLBACK_MS, "await-audio-drain-progress")];
    if (!pendingRound) return this.turn.hasHungUp() ? this.finish() : [];
    // The end of speech never came: treat it as ended now and give the player its own time,
    // instead of cutting it off.
    if (sawAudioThisTurn && !awaitingDrain) {
      return this.awaitDrain(schedule(DRAIN_FALLBACK_MS, "await-audio-drain-after-tts-timeout"));
    }
    this.turn.note({
      pendingRound: undefined,
      sawAudioThisTurn: false,
      awaitingDrain: false,
      finalizedThisTurn: true,
    });
    return [END, ...finalized(pendingRound), ...this.finish()];
  }

  private awaitDrain(...wait: TurnEffect[]): TurnEffect[] {
    // Has to be noted first, as settleAudio does nothing unless a drain is awaited.
    this.turn.note({ awaitingDrain: true });
    if (this.turn.progress.audioUnavailableThisTurn) return [END, ...this.settleAudio()];
    return [END, ...wait, this.turn.set({ ttsActive: false })];
  }

  private finish(): TurnEffect[] {
    if (!this.turn.hasHungUp()) return [this.turn.set({ ...DONE, ttsActive: false })];
    // Taking the reason also uses it up, so the end of the conversation is reported once, after
    // the cleared state.
    const ended = this.turn.takeConversationEnd();
    return [this.turn.clear(), ...ended];
  }
}
