import { decodeBase64, encodeBase64 } from "@/platform/storage/base64";

// Sound as 16-bit signed little-endian mono samples.

/** What the microphone gives. */
export const RECORD_SAMPLE_RATE = 16_000;
/** What the tutors' speech comes in. */
export const PLAY_SAMPLE_RATE = 24_000;
/** A recorded chunk at least this loud counts as speech. */
export const VAD_SPEECH_END_RMS = 400;

const WAV_HEADER = 44;
const WAV_FADE_MS = 4;

/** In sample units, from 0 to 32768. */
export function pcmRms(pcm: Uint8Array): number {
  const count = pcm.length >> 1;
  if (count === 0) return 0;
  const samples = viewOf(pcm);
  let sum = 0;
  for (let at = 0; at < count; at += 1) sum += samples.getInt16(at * 2, true) ** 2;
  return Math.sqrt(sum / count);
}

/** Fades both ends in place, so that neither clicks. */
export function applyPcm16leEdgeFade(pcm: Uint8Array, sampleRate: number, fadeMs: number): void {
  const count = pcm.length >> 1;
  if (count <= 2) return;
  const length = Math.min(count, Math.floor((sampleRate * fadeMs) / 1000));
  const samples = viewOf(pcm);
  const scale = (at: number, factor: number) =>
    samples.setInt16(at * 2, Math.round(samples.getInt16(at * 2, true) * factor), true);
  for (let at = 0; at < length; at += 1) scale(at, at / length);
  for (let at = 0; at < length; at += 1) scale(count - length + at, (length - at) / length);
}

/** Makes a sound file of bare samples; takes and gives base64. */
export function buildWavBase64(pcmBase64: string, sampleRate: number): string {
  const pcm = decodeBase64(pcmBase64);
  applyPcm16leEdgeFade(pcm, sampleRate, WAV_FADE_MS);
  const file = new Uint8Array(WAV_HEADER + pcm.length);
  const header = viewOf(file);
  const write = (at: number, tag: string) => {
    for (let index = 0; index < tag.length; index += 1) file[at + index] = tag.charCodeAt(index);
  };
  write(0, "RIFF");
  header.setUint32(4, 36 + pcm.length, true);
  write(8, "WAVE");
  write(12, "fmt ");
  header.setUint32(16, 16, true);
  header.setUint16(20, 1, true);
  header.setUint16(22, 1, true);
  header.setUint32(24, sampleRate, true);
  header.setUint32(28, sampleRate * 2, true);
  header.setUint16(32, 2, true);
  header.setUint16(34, 16, true);
  write(36, "data");
  header.setUint32(40, pcm.length, true);
  file.set(pcm, WAV_HEADER);
  return encodeBase64(file);
}

/** Joins chunks that were encoded one by one. */
export function mergeBase64Chunks(chunks: readonly string[]): string | undefined {
  return chunks.length === 0 ? undefined : encodeBase64(mergeArrayBufferChunks(chunks.map(decodeBase64)));
}

export function mergeArrayBufferChunks(parts: readonly Uint8Array[]): Uint8Array<ArrayBuffer> {
  const joined = new Uint8Array(parts.reduce((sum, part) => sum + part.length, 0));
  let at = 0;
  for (const part of parts) {
    joined.set(part, at);
    at += part.length;
  }
  return joined;
}

export const toArrayBuffer = (base64: string): ArrayBuffer => decodeBase64(base64).buffer;

const viewOf = (bytes: Uint8Array) => new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
