/*
 * Passes the frames of one turn after another through an ownership gate to the native player, and
 * turns the player's events into a position, a level, a playing flag and word of the turn's end. A
 * turn starts with resetForTurn (the constructor starts the first), is bound to a lease by
 * activate, takes frames, and closes with endStream. The end is then reported on a later idle
 * event, or by a timer if no sound came. Work that waits compares the turn's generation again
 * afterwards, so a late answer does not touch a newer turn.
 */
import type { AudioLease } from "@/audio/audioLease";
import { isAudioOwner } from "@/audio/session";
import { logVoiceDebug } from "@/audio/voiceLog";
import { type Clock, systemClock } from "@/platform/clock";
import {
  nativePcmStreamPlayer,
  type PcmPlayerSubscription,
  type PcmStreamPlayer,
  type PlaybackStateEvent,
  playsOpusStreams,
} from "@/platform/sound/pcmAudio";
import { decodeBase64 } from "@/platform/storage/base64";
import { errorText } from "@/services/errorText";
import { NativeStreamOwnershipGate, type StreamAbortReason } from "./nativeStreamOwnershipGate";
import { CODEC_NAME_OPUS, CODEC_NAME_PCM, CODEC_OPUS, CODEC_PCM, MODE, type VoiceMode } from "./protocol";

const POLL_MS = 100;
const REALTIME_WAIT_MS = 6000;
const MESSAGE_WAIT_MS = 10_000;

interface StreamSinkOptions {
  mode?: VoiceMode;
  /** The turn's sound could not be played; its stream has been asked to stop. */
  onFailed?: (reason: StreamAbortReason, generation: number) => void;
  onCancelled?: (generation: number) => void;
}

interface SinkDevice {
  player: PcmStreamPlayer | null;
  isAudioOwner: (lease: AudioLease) => boolean;
  clock: Clock;
}

/** Plays the tutor's speech as it streams in, one turn at a time, under a lease of the device's sound. */
export class NativeStreamSink {
  private positionMs = 0;
  private playbackRms = 0;
  private playingFlag = false;
  /**
   * Becomes true at the turn's first "playing" event. Before that, rebuffering does not count as
   * playing, the position is not asked for, and an idle after the stream's end is a failure.
   */
  private turnObservedPlaybackState = false;
  private streamEndedFlag = false;
  private turnHasSound = false;
  private boundLease: AudioLease | undefined;
  /** The highest one accepted; an event of an older engine is late. */
  private callbackEngineGeneration = 0;
  private routeAvailable = true;
  private disposed = false;
  private cancelPoll: (() => void) | undefined;
  private cancelSilentEnd: (() => void) | undefined;

  private readonly gate: NativeStreamOwnershipGate;
  private readonly player: PcmStreamPlayer;
  private readonly subscription: PcmPlayerSubscription;

  constructor(
    private onDrained: (() => void) | undefined,
    private readonly onState?: (event: PlaybackStateEvent) => void,
    private readonly options: StreamSinkOptions = {},
    private readonly device: SinkDevice = {
      player: nativePcmStreamPlayer,
      isAudioOwner,
      clock: systemClock,
    },
  ) {
    const { player } = device;
    if (!player) throw new Error("native PCM stream player unavailable");
    this.player = player;
    this.gate = new NativeStreamOwnershipGate({
      native: {
        reset: (epoch, generation) => player.reset(epoch, generation),
        appendFrame: ({ sequence, codec, data }, epoch, generation) =>
          player.appendFrame(sequence, codec, data, epoch, generation),
        markStreamEnded: (epoch, generation) => player.markStreamEnded(epoch, generation),
        stop: (epoch, generation) => player.stop(epoch, generation),
      },
      isLeaseCurrent: device.isAudioOwner,
      onTurnAborted: (reason, generation) => this.handleAbort(reason, generation),
      maxWaitMs: options.mode === MODE.Realtime ? REALTIME_WAIT_MS : MESSAGE_WAIT_MS,
      clock: device.clock,
    });
    this.subscription = player.addListener("onPlaybackState", (event) => this.handleState(event));
    this.gate.startTurn();
  }

  currentGeneration(): number {
    return this.gate.currentTurnGeneration();
  }

  /** What the server may send. */
  capabilities(): string[] {
    return playsOpusStreams ? [CODEC_NAME_OPUS, CODEC_NAME_PCM] : [CODEC_NAME_PCM];
  }

  getPlayedMs(): number {
    return this.positionMs;
  }

  getPlaybackRms(): number {
    return this.playbackRms;
  }

  isPlaying(): boolean {
    return this.playingFlag && this.routeAvailable;
  }

  setRouteAvailable(available: boolean): void {
    this.routeAvailable = available;
  }

  /** Lets the turn sound under this lease. False when the turn or the lease is no longer current. */
  async activate(lease: AudioLease, generation = this.currentGeneration()): Promise<boolean> {
    if (generation !== this.currentGeneration() || this.disposed || !this.device.isAudioOwner(lease)) {
      return false;
    }
    // Bound before the wait, so that an abort or event arriving during activation finds the lease.
    // The engine floor falls back to 0, letting the first accepted event set it anew.
    this.boundLease = lease;
    this.callbackEngineGeneration = 0;
    const isActive = await this.gate.activate(lease, generation);
    if (generation !== this.currentGeneration()) return false;
    // Compared by identity: if another call bound a different lease meanwhile, this failure must
    // not remove it.
    if (!isActive && this.boundLease === lease) this.boundLease = undefined;
    return isActive;
  }

  activationFailed(generation?: number, reason?: StreamAbortReason): void {
    this.gate.activationFailed(generation, reason);
  }

  detachLease(lease: AudioLease): void {
    this.gate.detachLease(lease);
    if (this.boundLease?.id === lease.id) this.boundLease = undefined;
  }

  /** Makes room for the next reply. The lease of a call stays bound, any other has to be bound anew. */
  resetForTurn(): void {
    this.routeAvailable = true;
    // Also cancels a silent end still pending from the last turn, which could otherwise mark the
    // new one as drained.
    this.silence();
    this.positionMs = 0;
    this.turnHasSound = false;
    this.callbackEngineGeneration = 0;
    this.gate.startTurn();
    const lease = this.boundLease;
    if (lease && (lease.profile !== "call-duplex" || !this.device.isAudioOwner(lease))) {
      this.boundLease = undefined;
    }
  }

  pushFrame(sequence: number, codec: number, payload: Uint8Array): void {
    // An empty payload is not passed on and a refused frame does not count, so a turn made only of
    // those ends as one without sound.
    if (payload.length > 0 && this.gate.pushFrame(sequence, codec, payload)) this.turnHasSound = true;
  }

  pushBase64(sequence: number, codecName: string | undefined, data: string): void {
    try {
      // Any name but "opus", a missing one included, is read as PCM. Data that fails to decode
      // makes the turn fail instead of throwing at the caller.
      const codec = codecName === CODEC_NAME_OPUS ? CODEC_OPUS : CODEC_PCM;
      this.pushFrame(sequence, codec, decodeBase64(data));
    } catch {
      this.gate.activationFailed(this.currentGeneration(), "native_failure");
    }
  }

  endStream(): void {
    if (!this.turnHasSound) this.endWithoutSound();
    else if (this.gate.endStream()) this.streamEndedFlag = true;
  }

  /** There is nothing to play out. The owner hears of it when it is done with what ended the stream. */
  private endWithoutSound() {
    // The zero delay lets the caller finish first, and ??= keeps repeated calls to one timer. If
    // the gate refuses the drain, the owner is not told.
    this.cancelSilentEnd ??= this.device.clock.after(0, () => {
      this.cancelSilentEnd = undefined;
      if (this.gate.markDrained()) this.onDrained?.();
    });
  }

  interruptStop(generation = this.currentGeneration()): void {
    if (generation !== this.currentGeneration()) return;
    this.silence();
    this.positionMs = 0;
    // Not awaited: the sink's own state is already quiet while the gate stops the stream. The
    // method quiesce waits for the gate first and keeps the position.
    this.gate.quiesce(generation).catch(() => {});
  }

  async quiesce(generation = this.currentGeneration()): Promise<void> {
    if (generation !== this.currentGeneration()) return;
    await this.gate.quiesce(generation);
    // A turn that began during the wait keeps its own poll and flags.
    if (generation === this.currentGeneration()) this.silence();
  }

  async refreshPlaybackProgress(): Promise<void> {
    const { boundLease: lease } = this;
    const generation = this.currentGeneration();
    // Until this turn sounds, the player still tells how far the one before has come.
    const isSame = () =>
      !this.disposed &&
      this.turnObservedPlaybackState &&
      lease !== undefined &&
      this.boundLease === lease &&
      this.device.isAudioOwner(lease) &&
      generation === this.currentGeneration();
    // Tested before asking and again after the answer, since the lease, the turn or the sink
    // itself may be gone by then.
    if (!isSame()) return;
    const position = await this.player.getPositionMs?.();
    if (isSame() && position !== undefined && Number.isFinite(position) && position >= 0) {
      this.positionMs = position;
    }
  }

  startPositionPoll(): void {
    this.cancelPoll ??= this.device.clock.after(POLL_MS, () => {
      // Cleared first, or the ??= in the startPositionPoll call below would find the spent timer
      // and the poll would end after one tick.
      this.cancelPoll = undefined;
      if (!this.boundLease || !this.device.isAudioOwner(this.boundLease)) return this.stopPositionPoll();
      this.refreshPlaybackProgress().catch(() => {});
      this.refreshLevel().catch(() => {});
      this.startPositionPoll();
    });
  }

  stopPositionPoll(): void {
    this.cancelPoll?.();
    this.cancelPoll = undefined;
    this.playbackRms = 0;
  }

  dispose(): void {
    // Set before stopping, so that an abort caused by it is logged but goes no further, and a late
    // drain finds no callback.
    this.disposed = true;
    this.onDrained = undefined;
    this.interruptStop();
    this.subscription.remove();
  }

  private async refreshLevel() {
    const level = await this.player.getPlaybackRms?.();
    // The poll may have ended while the player answered.
    if (this.cancelPoll && typeof level === "number") this.playbackRms = level;
  }

  private silence() {
    this.stopPositionPoll();
    this.cancelSilentEnd?.();
    this.cancelSilentEnd = undefined;
    this.playingFlag = false;
    this.turnObservedPlaybackState = false;
    this.streamEndedFlag = false;
  }

  private handleAbort(reason: StreamAbortReason, generation: number) {
    const { id, transitionEpoch } = this.boundLease ?? {};
    logVoiceDebug("native_stream_turn_aborted", {
      reason,
      generation,
      leaseId: id ?? null,
      transitionEpoch: transitionEpoch ?? null,
    });
    // Aborts of old turns are logged, but may not reset the state of the current one.
    if (this.disposed || generation !== this.currentGeneration()) return;
    this.silence();
    this.positionMs = 0;
    if (reason === "turn_changed") return;
    if (reason === "interrupted") {
      this.options.onCancelled?.(generation);
      return;
    }
    this.gate.quiesce(generation).catch((error: unknown) => {
      const message = errorText(error);
      logVoiceDebug("native_stream_failure_cleanup_failed", { generation, message });
    });
    this.options.onFailed?.(reason, generation);
  }

  /**
   * The event must match the bound lease's epoch and the turn's generation, and its engine must
   * not be older than the last accepted: after engine 4, another event of 4 passes and one of 3 is
   * dropped.
   */
  private accepts(event: PlaybackStateEvent): boolean {
    const { boundLease: lease } = this;
    return (
      lease !== undefined &&
      this.device.isAudioOwner(lease) &&
      event.transitionEpoch === lease.transitionEpoch &&
      event.streamGeneration === this.currentGeneration() &&
      this.gate.isActive() &&
      event.engineGeneration >= this.callbackEngineGeneration
    );
  }

  private handleState(event: PlaybackStateEvent) {
    if (!this.accepts(event)) return;
    const { state, positionMs } = event;
    this.callbackEngineGeneration = event.engineGeneration;
    if (typeof positionMs === "number") this.positionMs = positionMs;
    if (state === "playing") this.turnObservedPlaybackState = true;
    // Playing then rebuffering stays true, while rebuffering as the turn's first state gives
    // false.
    this.playingFlag = state === "playing" || (state === "rebuffering" && this.turnObservedPlaybackState);
    if (state === "playing") this.startPositionPoll();
    if (state === "idle" || state === "stopped") this.stopPositionPoll();
    this.onState?.(event);
    // An idle before endStream does not finish the turn, since more frames may follow. The flag is
    // read after onState, so a listener that interrupts the turn also keeps its end from being
    // reported.
    if (state === "idle" && this.streamEndedFlag) this.finishTurn();
  }

  private finishTurn() {
    // The stream ended and the player went idle, yet no "playing" was seen, so the turn is failed
    // rather than drained.
    if (!this.turnObservedPlaybackState) {
      this.gate.activationFailed(this.currentGeneration(), "native_failure");
      return;
    }
    // Cleared before onDrained, so a second idle does not end the turn twice and a turn begun in
    // the callback is not disturbed.
    this.streamEndedFlag = false;
    this.turnObservedPlaybackState = false;
    this.gate.markDrained();
    this.onDrained?.();
  }
}

/** None on a device that cannot play streams. */
export function createAudioSink(
  onDrained: () => void,
  options?: StreamSinkOptions,
): NativeStreamSink | undefined {
  // Checked here because the constructor throws without a player.
  return nativePcmStreamPlayer ? new NativeStreamSink(onDrained, undefined, options) : undefined;
}
