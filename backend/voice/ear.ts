/** Below this part of full scale, a sound is no speech. */
const QUIET = 0.01;
/** A voice changes with each sound, by more than this; a machine hums on. */
const LEAST_CHANGE = 1.4;
/** What lies below 400 Hz does not count for it: a street rumbles as unevenly as people speak. */
const BASS = 0.15;
/** Whoever talks beside a machine is louder than it by so much. */
const ABOVE_NOISE = 2.2;
/** The machine is what does not stop for so long. */
const NOISE_MS = 2000;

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

function loudnessOf(pcm: Buffer): number {
  const count = pcm.length >> 1;
  let squares = 0;
  for (let at = 0; at < count; at += 1) squares += (pcm.readInt16LE(at * 2) / 0x8000) ** 2;
  return Math.sqrt(squares / Math.max(1, count));
}

export const isSpeech = (pcm: Buffer): boolean => loudnessOf(pcm) > QUIET;

/** The part in which somebody speaks, and a breath around it. 16 kHz. */
export function withoutSilence(pcm: Buffer): Buffer {
  const frame = 640;
  const margin = 10 * frame;
  const loud: number[] = [];
  for (let at = 0; at < pcm.length; at += frame) if (isSpeech(pcm.subarray(at, at + frame))) loud.push(at);
  const [first = 0, last = pcm.length] = [loud[0], loud.at(-1)];
  return pcm.subarray(Math.max(0, first - margin), last + margin);
}

/** Tells a voice, also in words that nobody understands, from a coffee machine. 16 kHz. */
export function soundsLikeSpeech(pcm: Buffer): boolean {
  const frame = 1280;
  const loud: number[] = [];
  let bass = 0;
  for (let start = 0; start + frame <= pcm.length; start += frame) {
    let squares = 0;
    for (let at = start; at < start + frame; at += 2) {
      const sample = pcm.readInt16LE(at);
      bass += BASS * (sample - bass);
      squares += (sample - bass) ** 2;
    }
    if (isSpeech(pcm.subarray(start, start + frame))) loud.push(Math.sqrt(squares));
  }
  loud.sort((a, b) => a - b);
  const at = (part: number) => loud[Math.floor(part * (loud.length - 1))] ?? 0;
  return at(0.9) > LEAST_CHANGE * at(0.1);
}

/** Tells for each piece of a steady stream whether somebody speaks, whatever goes on around them. */
export function createSpeechWatch() {
  let recent: { loudness: number; ms: number }[] = [];
  return (pcm: Buffer, ms: number): boolean => {
    const loudness = loudnessOf(pcm);
    recent = [...recent, { loudness, ms }].slice(-Math.ceil(NOISE_MS / ms));
    const isKnown = recent.reduce((sum, piece) => sum + piece.ms, 0) >= NOISE_MS;
    const noise = isKnown ? Math.min(...recent.map((piece) => piece.loudness)) : 0;
    return loudness > Math.max(QUIET, ABOVE_NOISE * noise);
  };
}
