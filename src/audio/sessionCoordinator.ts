/*
 * Grants leases on the audio session by priority and drives the device through an adapter. A
 * request that displaces a holder tells it first, waits until holder and device are quiet, and
 * then applies the new profile. After a release the device stays ready for a grace period, while a
 * suspension or a withdrawal by the device sends it to idle directly. When an acquire or release
 * fails, the device is brought to idle; if that fails too, the next acquire has to manage it
 * before anything is granted. The owner, the epoch and the recovery flag are changed inside queued
 * tasks, so two transitions don't interleave.
 */
import { type Clock, systemClock } from "@/platform/clock";
import type { ProfileActivation } from "@/platform/sound/pcmAudio";
import { INTERRUPTED } from "@/platform/sound/pcmAudioTypes";
import { diagnosticError } from "@/services/diagnostics/sanitize";
import { createSerialQueue } from "@/services/serialQueue";
import {
  type AudioLease,
  type AudioLeaseLifecycle,
  type AudioSessionProfile,
  PRIORITY,
  type PreemptReason,
} from "./audioLease";

/** How the device is told. */
interface AudioSessionAdapter {
  /**
   * An empty answer is accepted and gives a lease without `activation`. Any other answer has to
   * name the same epoch and a usable sample rate.
   */
  applyProfile(
    profile: AudioSessionProfile,
    transitionEpoch: number,
  ): Promise<ProfileActivation | null | undefined>;
  quiesce(transitionEpoch: number): Promise<void>;
  idle(transitionEpoch: number): Promise<void>;
}

export interface AudioSessionLogRecord {
  event: string;
  [field: string]: unknown;
}

interface CoordinatorOptions {
  adapter: AudioSessionAdapter;
  initialTransitionEpoch?: number;
  /** how long the session stays ready for the next holder */
  idleGraceMs?: number;
  /**
   * One limit in milliseconds for holder and device to stop together, and again for a whole
   * recovery; 1500 when left out.
   */
  quiesceTimeoutMs?: number;
  log?: (record: AudioSessionLogRecord) => void;
  clock?: Clock;
}

interface Owner {
  lease: AudioLease;
  lifecycle: AudioLeaseLifecycle;
}

const describe = ({ actor, profile, id }: AudioLease) => ({ actor, profile, leaseId: id });

const failed = (error: unknown) => ({ result: "failed", ...diagnosticError(error) });

/**
 * Decides who may use the device's one audio session. Every change runs as one task of a queue and under a number of
 * its own, the transition epoch, so that late answers of the device can be told from current ones.
 */
export class AudioSessionCoordinator {
  private owner: Owner | null = null;
  /**
   * Raised before use, so the first lease has id 1. A request that fails later has used up its id
   * as well, so an id is not given out twice.
   */
  private nextLeaseId = 0;
  private transitionEpoch: number;
  /**
   * Set only while the grace timer runs; cleared when it fires or is cancelled.
   */
  private cancelIdle: (() => void) | undefined;
  /**
   * Raised with each cancellation, so that an idle task can tell whether it was called off after
   * its timer fired.
   */
  private idleTimerGeneration = 0;
  /** The state of the device's session is uncertain after a failure. */
  private needsRecovery = false;
  /**
   * A task that awaited `acquire` would wait for a task queued behind itself, so steps within a
   * task call the private methods directly.
   */
  private readonly enqueue = createSerialQueue();
  private readonly adapter: AudioSessionAdapter;
  private readonly idleGraceMs: number;
  private readonly quiesceTimeoutMs: number;
  private readonly log: (record: AudioSessionLogRecord) => void;
  private readonly clock: Clock;

  constructor(options: CoordinatorOptions) {
    this.adapter = options.adapter;
    this.transitionEpoch = options.initialTransitionEpoch ?? 0;
    this.idleGraceMs = options.idleGraceMs ?? 200;
    this.quiesceTimeoutMs = options.quiesceTimeoutMs ?? 1500;
    this.log = options.log ?? (() => {});
    this.clock = options.clock ?? systemClock;
  }

  /**
   * Compares ids, not objects. Without an owner the right side is undefined, which equals no lease
   * id.
   */
  isOwner(lease: AudioLease | null | undefined): boolean {
    return lease != null && lease.id === this.owner?.lease.id;
  }

  /** Null when someone more important holds the session. Anyone else has to give way, also the same holder. */
  acquire(profile: AudioSessionProfile, lifecycle: AudioLeaseLifecycle): Promise<AudioLease | null> {
    return this.enqueue(async () => {
      this.cancelPendingIdle("acquire");
      // If this fails, the request is rejected and the flag stays set, so the next acquire tries
      // the recovery again.
      if (this.needsRecovery) await this.recoverToIdle("acquire_recovery");
      const { actor } = lifecycle;
      const displaced = this.owner;
      // Strictly greater, so an equal gives way: playback displaces playback, but gets null while
      // a capture holds the session.
      if (displaced && PRIORITY[displaced.lease.profile] > PRIORITY[profile]) {
        this.log({
          event: "acquire_rejected",
          actor,
          profile,
          transitionEpoch: this.transitionEpoch,
          reason: "higher_priority_owner",
          result: "busy",
        });
        return null;
      }

      // Taken only after the priority check, so a rejected request changes neither the epoch nor
      // the lease ids.
      const transitionEpoch = this.nextEpoch();
      this.nextLeaseId += 1;
      const request = { actor, profile, leaseId: this.nextLeaseId };
      const start = this.clock.now();
      this.log({ event: "acquire_requested", ...request, transitionEpoch });
      if (displaced) {
        // Clears the owner before the first wait. From here until the new lease is stored,
        // `isOwner` is false for everyone.
        this.displace(displaced, transitionEpoch, "preempted", "preempted");
        try {
          await this.quiesceOwner(displaced, transitionEpoch, "preempted");
        } catch (error) {
          // The recovery is finished before the error reaches the caller, so the next task in the
          // queue starts from a known state or with the flag set.
          await this.failTransition("quiesce_failed", describe(displaced.lease), transitionEpoch, error);
          throw error;
        }
      }

      let activation: ProfileActivation | null | undefined;
      try {
        activation = await this.adapter.applyProfile(profile, transitionEpoch);
        // Stands inside the `try` so that an unusable answer is handled like a rejection of the
        // device, recovery included.
        if (activation) checkActivation(activation, transitionEpoch);
      } catch (error) {
        await this.failTransition("profile_apply_failed", request, transitionEpoch, error);
        throw error;
      }
      const lease: AudioLease = { id: request.leaseId, profile, actor, transitionEpoch };
      if (activation) lease.activation = activation;
      // Set last, once the device has accepted the profile; a failure above leaves no owner
      // behind.
      this.owner = { lease, lifecycle };
      const elapsedMs = this.clock.now() - start;
      this.log({ event: "profile_applied", ...request, transitionEpoch, elapsedMs, result: "ok" });
      return lease;
    });
  }

  async release(lease: AudioLease | null | undefined): Promise<void> {
    // Answers a stale lease without queueing. The check is repeated inside the task, because the
    // holder can be displaced while the release waits its turn.
    if (!this.isOwner(lease)) return this.logIgnoredRelease(lease);
    return this.enqueue(async () => {
      const { owner } = this;
      if (!owner || !this.isOwner(lease)) return this.logIgnoredRelease(lease);
      const transitionEpoch = this.nextEpoch();
      const holder = describe(owner.lease);
      // The holder gave the lease back itself, so it gets no `onPreempt`.
      this.owner = null;
      this.log({ event: "release_requested", ...holder, transitionEpoch });
      try {
        await this.quiesceOwner(owner, transitionEpoch, "released");
      } catch (error) {
        // The caller learns of the failure through the rethrown error, but the session is already
        // free and the device is brought to idle without the grace period.
        await this.failTransition("release_quiesce_failed", holder, transitionEpoch, error);
        throw error;
      }
      this.log({ event: "released", ...holder, transitionEpoch, reason: "released", result: "ok" });
      this.scheduleIdle(transitionEpoch);
    });
  }

  /** The app leaves the foreground. Only a call goes on. */
  suspend(reason = "background"): Promise<void> {
    return this.enqueue(async () => {
      const { owner } = this;
      // Leaves before an epoch is taken, so the lease and its epoch stay valid.
      if (owner?.lease.profile === "call-duplex") {
        const { transitionEpoch } = this;
        const holder = describe(owner.lease);
        this.log({ event: "background_call_retained", ...holder, transitionEpoch, reason, result: "ok" });
        return;
      }
      this.cancelPendingIdle(reason);
      const transitionEpoch = this.nextEpoch();
      if (owner) {
        this.displace(owner, transitionEpoch, "background", reason);
        // A holder that fails to stop is logged and does not keep the device from going idle, nor
        // does it reject the suspension.
        await this.quiesceOwner(owner, transitionEpoch, "background").catch((error) =>
          this.logFailure("background_quiesce_failed", describe(owner.lease), transitionEpoch, error),
        );
      }
      // Also runs without an owner, for example during the grace period after a release.
      await this.applyIdle(transitionEpoch, reason);
    });
  }

  /** The device withdrew the profile that it had granted under this epoch. */
  invalidate(grantedEpoch: number, reason: string): Promise<void> {
    return this.enqueue(async () => {
      const { owner } = this;
      // If epoch 1 was granted to one holder and epoch 2 to the next, a late withdrawal of 1 must
      // not cost the second its lease.
      if (!owner || owner.lease.transitionEpoch !== grantedEpoch) return;
      this.cancelPendingIdle(reason);
      const transitionEpoch = this.nextEpoch();
      const holder = describe(owner.lease);
      // Somebody else who wants the sound is no fault, but a call has to tell why it ends.
      const isYielding = reason === INTERRUPTED && owner.lease.profile !== "call-duplex";
      // An interrupted capture hears "preempted", an interrupted call "profile-invalidated"; the
      // device's own reason goes along as the detail in both cases.
      this.callPreempt(owner, transitionEpoch, isYielding ? "preempted" : "profile-invalidated", reason);
      this.log({ event: "profile_invalidated", ...holder, transitionEpoch, reason, result: "ok" });
      await this.quiesceOwner(owner, transitionEpoch, "profile-invalidated").catch((error) =>
        this.logFailure("invalidation_quiesce_failed", holder, transitionEpoch, error),
      );
      await this.applyIdle(transitionEpoch, reason);
    });
  }

  /**
   * Numbers only rise, by one per transition. From a start of 0 the first change is 1.
   */
  private nextEpoch(): number {
    this.transitionEpoch += 1;
    return this.transitionEpoch;
  }

  private displace(owner: Owner, transitionEpoch: number, why: PreemptReason, reason: string) {
    this.callPreempt(owner, transitionEpoch, why);
    this.log({ event: "preempted", ...describe(owner.lease), transitionEpoch, reason, result: "ok" });
  }

  private callPreempt(owner: Owner, transitionEpoch: number, why: PreemptReason, detail?: string) {
    // Comes before the callback, so a holder that checks its lease there already sees it lost, and
    // a callback that throws cannot keep it.
    this.owner = null;
    try {
      owner.lifecycle.onPreempt(why, detail);
    } catch (error) {
      // Only logged: the transition goes on and still calls the holder's `quiesce`.
      this.logFailure("preempt_callback_failed", describe(owner.lease), transitionEpoch, error);
    }
  }

  /** The device is quiesced even when the holder's own part fails. */
  private async quiesceOwner(
    { lease, lifecycle }: Owner,
    transitionEpoch: number,
    reason: PreemptReason | "released",
  ) {
    const start = this.clock.now();
    const step = { ...describe(lease), transitionEpoch, reason };
    try {
      // The limit covers both parts: a holder that takes 1000 of 1500 ms leaves 500 ms for the
      // device.
      await this.withTimeout(async () => {
        try {
          await lifecycle.quiesce();
        } catch (error) {
          // An error of the device is dropped here so that the holder's error is the one reported.
          await this.adapter.quiesce(transitionEpoch).catch(() => {});
          throw error;
        }
        // Comes after the holder's own stop, so the device falls quiet when the holder has
        // finished with it.
        await this.adapter.quiesce(transitionEpoch);
      });
    } catch (error) {
      this.log({
        event: "quiesce_failed",
        ...step,
        elapsedMs: this.clock.now() - start,
        ...failed(error),
      });
      throw error;
    }
    this.log({ event: "quiesce_completed", ...step, elapsedMs: this.clock.now() - start, result: "ok" });
  }

  /** The steps are not stopped when their time is up, only no longer waited for. */
  private withTimeout(steps: () => Promise<void>): Promise<void> {
    return new Promise((resolve, reject) => {
      const cancel = this.clock.after(this.quiesceTimeoutMs, () =>
        reject(new Error("audio quiesce timed out")),
      );
      // A result after the time limit changes nothing, since a promise settles only once. When the
      // steps end in time, `finally` removes the timer.
      steps().then(resolve, reject).finally(cancel);
    });
  }

  private scheduleIdle(scheduledEpoch: number) {
    // Has to come before the generation is read, because it raises the number; the other way
    // round, the new timer would count as cancelled from the start.
    this.cancelPendingIdle("reschedule");
    const generation = this.idleTimerGeneration;
    this.cancelIdle = this.clock.after(this.idleGraceMs, () => {
      this.cancelIdle = undefined;
      void this.enqueue(async () => {
        // Between the timer and this task other tasks may have run. If a release had epoch 2 and
        // an acquire follows, both the generation and the epoch have moved on, and the device is
        // left alone.
        const isUnchanged =
          generation === this.idleTimerGeneration && scheduledEpoch === this.transitionEpoch;
        if (isUnchanged && !this.owner) await this.applyIdle(this.nextEpoch(), "grace_elapsed");
      });
    });
  }

  /** Also holds back a timer that has fired while its task still waits in the queue. */
  private cancelPendingIdle(reason: string) {
    // Raised even when no timer is running, since a fired timer has already cleared `cancelIdle`
    // while its task may still be queued.
    this.idleTimerGeneration += 1;
    if (!this.cancelIdle) return;
    this.cancelIdle();
    this.cancelIdle = undefined;
    this.log({ event: "idle_cancelled", transitionEpoch: this.transitionEpoch, reason, result: "ok" });
  }

  private async failTransition(
    reason: string,
    holder: { actor: string; profile: AudioSessionProfile; leaseId: number },
    transitionEpoch: number,
    error: unknown,
  ) {
    const event = reason === "release_quiesce_failed" ? "release_failed" : "acquire_failed";
    this.log({ event, ...holder, transitionEpoch, reason, ...failed(error) });
    // Its own error is swallowed because the caller rethrows the original one; `needsRecovery`
    // remembers that the device is not at rest.
    await this.recoverToIdle(reason).catch(() => {});
  }

  private async recoverToIdle(reason: string) {
    this.cancelPendingIdle(reason);
    // Recovery gets a number of its own, so its steps can be told from those of the transition
    // that failed: a profile that fails under 1 is followed by quiet and idle under 2.
    const transitionEpoch = this.nextEpoch();
    this.owner = null;
    // Set before the device is called and cleared only after both steps succeed, so an error or a
    // timeout leaves it set.
    this.needsRecovery = true;
    try {
      await this.withTimeout(async () => {
        await this.adapter.quiesce(transitionEpoch);
        await this.adapter.idle(transitionEpoch);
      });
    } catch (error) {
      this.log({ event: "idle_failed", transitionEpoch, reason, ...failed(error) });
      throw error;
    }
    this.needsRecovery = false;
    this.log({ event: "idle_applied", transitionEpoch, reason, result: "ok" });
  }

  private async applyIdle(transitionEpoch: number, reason: string) {
    try {
      await this.adapter.idle(transitionEpoch);
      // Reaching idle also settles an earlier failure, so after a successful suspension the next
      // acquire needs no recovery.
      this.needsRecovery = false;
      this.log({ event: "idle_applied", transitionEpoch, reason, result: "ok" });
    } catch (error) {
      // The error is not passed on, so suspending does not reject because of it; the next acquire
      // starts with a recovery instead.
      this.needsRecovery = true;
      this.log({ event: "idle_failed", transitionEpoch, reason, ...failed(error) });
    }
  }

  private logFailure(event: string, holder: object, transitionEpoch: number, error: unknown) {
    this.log({ event, ...holder, transitionEpoch, ...failed(error) });
  }

  /**
   * Without a lease the spread adds nothing, and the record has no holder fields.
   */
  private logIgnoredRelease(lease: AudioLease | null | undefined) {
    this.log({
      event: "release_ignored",
      ...(lease && describe(lease)),
      transitionEpoch: this.transitionEpoch,
      reason: "stale_lease",
      result: "ignored",
    });
  }
}

/**
 * Under epoch 5 an answer that names 4 belongs to an earlier change and is refused. The rate must
 * be a finite number above zero, so NaN and Infinity fail as well as 0.
 */
function checkActivation({ transitionEpoch, sessionSampleRate }: ProfileActivation, expected: number) {
  if (transitionEpoch !== expected) throw new Error("audio profile activation epoch mismatch");
  if (!Number.isFinite(sessionSampleRate) || sessionSampleRate <= 0) {
    throw new Error("audio profile activation sample rate invalid");
  }
}
