import type { PcmStreamPlayer } from "@/platform/sound/pcmAudio";

const FRAME_MS = 20;
const BIT_RATE = 24_000;

/** The device has one encoder for all who speak; it is set up for the last of them. */
let holder: object | undefined;

/** The device's Opus encoder as speech recognition uses it. Not every device has one. */
export function createSttEncoder(module: PcmStreamPlayer | null) {
  const { opusEncoderInit, opusEncode, opusEncoderReset, opusEncoderDestroy } = module ?? {};
  const self = {};
  let rate = 0;
  let preparing: { sampleRate: number; isReady: Promise<boolean> } | undefined;

  async function initialize(sampleRate: number): Promise<boolean> {
    if (!opusEncoderInit || !opusEncode) return false;
    holder = self;
    rate = sampleRate;
    try {
      return await opusEncoderInit(sampleRate, Math.round((sampleRate * FRAME_MS) / 1000), BIT_RATE);
    } catch {
      return false;
    }
  }

  /** Whether there is an encoder for this rate. Asking twice at once prepares it once. */
  function prepare(sampleRate: number): Promise<boolean> {
    if (preparing?.sampleRate === sampleRate) return preparing.isReady;
    const own = { sampleRate, isReady: initialize(sampleRate) };
    preparing = own;
    void own.isReady.then(() => {
      if (preparing === own) preparing = undefined;
    });
    return own.isReady;
  }

  return {
    prepare,
    async encode(pcm: Uint8Array): Promise<Uint8Array[]> {
      if (!opusEncode) throw new Error("no Opus encoder");
      if (holder !== self) await prepare(rate);
      return opusEncode(pcm);
    },
    /** Forgets what does not fill a packet yet. */
    async reset(): Promise<void> {
      if (holder === self) await opusEncoderReset?.().catch(() => {});
    },
    async destroy(): Promise<void> {
      if (holder !== self) return;
      holder = undefined;
      preparing = undefined;
      await opusEncoderDestroy?.().catch(() => {});
    },
  };
}
