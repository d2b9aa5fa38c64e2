/*
 * Holds two values that live outside the views, a loudness number and a list of levels, each in a
 * store of its own. A publish or a reset replaces the value and then calls the store's listeners,
 * which read it back through the matching snapshot getter.
 */
import { VOICE_WAVEFORM_BUCKET_COUNT } from "./level";

// What the microphone hears now, for every view that shows the learner's voice. Views subscribe with
// `useSyncExternalStore`.

function createStore<T>(initial: T) {
  let current = initial;
  const listeners = new Set<() => void>();
  return {
    get: () => current,
    set(next: T) {
      // The value is replaced before the listeners run, so one that calls `get` at once sees the
      // new value.
      current = next;
      for (const listener of listeners) listener();
    },
    subscribe(listener: () => void) {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },
  };
}

/**
 * Builds a new array per call, so `useSyncExternalStore` sees a changed reference on a reset.
 */
const silence = (): number[] => new Array(VOICE_WAVEFORM_BUCKET_COUNT).fill(0);
const volume = createStore(0);
const waveform = createStore<readonly number[]>(silence());

/** An unchanged level disturbs nobody. */
export function publishVoiceInputVolume(level: number): void {
  if (level !== volume.get()) volume.set(level);
}
export const resetVoiceInputVolume = (): void => publishVoiceInputVolume(0);
export const subscribeVoiceInputVolume = volume.subscribe;
export const getVoiceInputVolumeSnapshot = volume.get;

export const publishVoiceInputWaveform = (levels: readonly number[]): void => waveform.set(levels);
export const resetVoiceInputWaveform = (): void => waveform.set(silence());
export const subscribeVoiceInputWaveform = waveform.subscribe;
export const getVoiceInputWaveformSnapshot = waveform.get;
