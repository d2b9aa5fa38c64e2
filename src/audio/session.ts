import { getMobileCoreMessage } from "@/i18n/translator";
import { nativePcmStreamPlayer, type PcmPlayerSubscription } from "@/platform/sound/pcmAudio";
import { reportAutomaticError } from "@/services/diagnostics/automaticErrorReporting";
import { recordDiagnostic } from "@/services/diagnostics/log";
import {
  type AudioLease,
  type AudioLeaseLifecycle,
  type AudioSessionProfile,
  isPlaybackProfile,
} from "./audioLease";
import { RECORD_SAMPLE_RATE } from "./pcm";
import { AudioSessionCoordinator } from "./sessionCoordinator";

export type { AudioLease, AudioLeaseLifecycle, AudioSessionProfile };
export { isPlaybackProfile };

// The one door to the device's sound: whoever plays or records asks here first.

function audioModule() {
  const { setSessionProfile, quiesceSession, setSessionIdle } = nativePcmStreamPlayer ?? {};
  if (!nativePcmStreamPlayer || !setSessionProfile || !quiesceSession || !setSessionIdle) {
    throw new Error("audio session native contract unavailable; rebuild the development client");
  }
  return nativePcmStreamPlayer;
}

async function applyProfile(profile: AudioSessionProfile, transitionEpoch: number) {
  const module = audioModule();
  if (profile !== "call-duplex") return module.setSessionProfile(profile, transitionEpoch);
  if (!module.startBackgroundCall || !module.stopBackgroundCall) {
    throw new Error("background call native contract unavailable; rebuild the app");
  }
  const notice = getMobileCoreMessage(undefined, "core_voice_action_voice_call");
  const hangUp = getMobileCoreMessage(undefined, "core_voice_hang_up");
  await module.startBackgroundCall(transitionEpoch, "Selvano", notice, hangUp);
  try {
    return await module.setSessionProfile(profile, transitionEpoch);
  } catch (error) {
    await module.stopBackgroundCall(transitionEpoch).catch(() => {});
    throw error;
  }
}

const coordinator = new AudioSessionCoordinator({
  adapter: {
    applyProfile,
    quiesce: async (transitionEpoch) => audioModule().quiesceSession(transitionEpoch),
    idle: async (transitionEpoch) => audioModule().setSessionIdle(transitionEpoch),
  },
  initialTransitionEpoch: Date.now() * 1000,
  quiesceTimeoutMs: 4500,
  log: (record) => recordDiagnostic("audio.session", record.event, record),
});

/** Null when a holder of higher priority has the session. Rejects when the device fails. */
export const acquireAudio = (
  profile: AudioSessionProfile,
  lifecycle: AudioLeaseLifecycle,
): Promise<AudioLease | null> => coordinator.acquire(profile, lifecycle);

/** A lease that is no longer the current one is ignored. */
export const releaseAudio = (lease: AudioLease | null | undefined): Promise<void> =>
  coordinator.release(lease);

/** To be asked before each use of the device: a lease can be taken away at any time. */
export const isAudioOwner = (lease: AudioLease | null | undefined): boolean => coordinator.isOwner(lease);

/** For the moment the app leaves the foreground. */
export const suspendAudioSession = (): Promise<void> => coordinator.suspend();

/** What speech recognition takes, whatever the lease. */
export const getActiveCaptureSampleRate = (_lease?: AudioLease | null): number => RECORD_SAMPLE_RATE;

export async function markAudioPlaybackStarted(_lease: AudioLease): Promise<void> {}

/** Loading this file anew, as fast refresh does, must not leave the earlier listeners behind. */
const subscriptions = globalThis as {
  __selvanoAudioInvalidationSubscription?: PcmPlayerSubscription;
  __selvanoAudioDiagnosticSubscription?: PcmPlayerSubscription;
};
subscriptions.__selvanoAudioInvalidationSubscription?.remove();
subscriptions.__selvanoAudioInvalidationSubscription = nativePcmStreamPlayer?.addListener(
  "onAudioProfileInvalidated",
  ({ transitionEpoch, reason }) => {
    coordinator.invalidate(transitionEpoch, reason).catch((error) => {
      const errorClass = error instanceof Error ? error.name : "UnknownError";
      const data = { transitionEpoch, reason, result: "failed", errorClass };
      recordDiagnostic("audio.session", "profile_invalidation_failed", data);
      void reportAutomaticError({
        category: "audio",
        errorCode: "AUDIO_SESSION_INVALIDATION_FAILED",
        operation: "audio_profile_invalidate",
        screen: "AudioSession",
        error,
        finalFailure: true,
        context: { reason },
      });
    });
  },
);
subscriptions.__selvanoAudioDiagnosticSubscription?.remove();
subscriptions.__selvanoAudioDiagnosticSubscription = nativePcmStreamPlayer?.addListener(
  "onDiagnosticEvent",
  ({ event, data }) => {
    if (event) recordDiagnostic("audio.native", event, data);
  },
);
