/** Below this part of full scale, a sound is no speech. */
const QUIET = 0.01;

export interface Ear {
  /** The samples of a piece, 16-bit little-endian mono. */
  listen(data: Buffer): Buffer;
  close(): void;
}

/** Reads what the app's microphones send. */
export async function createEar(codec: string, sampleRate: number): Promise<Ear> {
  if (codec !== "opus") return { listen: (data) => data, close: () => {} };
  const { OpusDecoder } = await import("opus-decoder");
  const decoder = new OpusDecoder({ channels: 1, sampleRate: sampleRate === 48_000 ? sampleRate : 16_000 });
  await decoder.ready;
  return {
    listen(packet) {
      const [samples = new Float32Array()] = decoder.decodeFrame(packet).channelData;
      const pcm = Buffer.alloc(samples.length * 2);
      samples.forEach((sample, at) => {
        pcm.writeInt16LE(Math.round(Math.max(-1, Math.min(1, sample)) * 0x7fff), at * 2);
      });
      return pcm;
    },
    close: () => decoder.free(),
  };
}

export function isSpeech(pcm: Buffer): boolean {
  const count = pcm.length >> 1;
  let squares = 0;
  for (let at = 0; at < count; at += 1) squares += (pcm.readInt16LE(at * 2) / 0x8000) ** 2;
  return Math.sqrt(squares / count) > QUIET;
}
