import type { PcmStreamPlayer } from "@/platform/pcmAudio";

const FRAME_MS = 20;
const BIT_RATE = 24_000;

/** The device's Opus encoder as speech recognition uses it. Not every device has one. */
export function createSttEncoder(module: PcmStreamPlayer | null) {
  const { opusEncoderInit, opusEncode, opusEncoderReset, opusEncoderDestroy } = module ?? {};
  let preparing: { sampleRate: number; isReady: Promise<boolean> } | undefined;
  let isInUse = false;

  async function initialize(sampleRate: number): Promise<boolean> {
    if (!opusEncoderInit || !opusEncode) return false;
    isInUse = true;
    try {
      const frameSamples = Math.round((sampleRate * FRAME_MS) / 1000);
      // It may have been given up meanwhile.
      return (await opusEncoderInit(sampleRate, frameSamples, BIT_RATE)) && isInUse;
    } catch {
      return false;
    } finally {
      preparing = undefined;
    }
  }

  return {
    /** Whether there is an encoder for this rate. Asking twice at once prepares it once. */
    prepare(sampleRate: number): Promise<boolean> {
      if (preparing?.sampleRate !== sampleRate) preparing = { sampleRate, isReady: initialize(sampleRate) };
      return preparing.isReady;
    },
    async encode(pcm: Uint8Array): Promise<Uint8Array[]> {
      if (!opusEncode) throw new Error("no Opus encoder");
      return opusEncode(pcm);
    },
    /** Forgets what does not fill a packet yet. */
    async reset(): Promise<void> {
      if (isInUse) await opusEncoderReset?.().catch(() => {});
    },
    async destroy(): Promise<void> {
      if (!isInUse) return;
      isInUse = false;
      preparing = undefined;
      await opusEncoderDestroy?.().catch(() => {});
    },
  };
}
