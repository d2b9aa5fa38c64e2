import type { PcmStreamPlayer } from "./pcmAudioTypes";

export type * from "./pcmAudioTypes";

/** The app's own audio module, or null on a device that has no sound interface. */
export const nativePcmStreamPlayer: PcmStreamPlayer | null = null;

export const isNativePcmStreamPlayerAvailable = nativePcmStreamPlayer !== null;
