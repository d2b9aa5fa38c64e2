import type { Bytes } from "@/platform/types";

/** 16-bit little-endian samples as the numbers from -1 to 1 that the sound interfaces take. */
export function toFloats(pcm: Uint8Array): Float32Array<ArrayBuffer> {
  const view = new DataView(pcm.buffer, pcm.byteOffset, pcm.byteLength);
  const floats = new Float32Array(pcm.length >> 1);
  for (let at = 0; at < floats.length; at += 1) floats[at] = view.getInt16(at * 2, true) / 0x8000;
  return floats;
}

/** Cuts a stream of samples into 16-bit chunks of one size. */
export function createChunker(chunkSamples: number, onChunk: (pcm: Bytes) => void) {
  let chunk = new DataView(new ArrayBuffer(chunkSamples * 2));
  let filled = 0;
  return (samples: Float32Array) => {
    for (const sample of samples) {
      const value = Math.round(Math.max(-1, Math.min(1, sample)) * 0x7fff);
      chunk.setInt16(filled * 2, value, true);
      filled += 1;
      if (filled < chunkSamples) continue;
      const full = chunk;
      chunk = new DataView(new ArrayBuffer(chunkSamples * 2));
      filled = 0;
      onChunk(new Uint8Array(full.buffer));
    }
  };
}

/** How far the filter reaches to each side, in periods of the highest tone it lets through. */
const REACH = 16;
/** The part of the band that passes untouched; the rest is left for the filter to fall off. */
const PASSING = 0.92;

/** Brings a stream of samples from one rate to another, piece by piece and without seams. */
export function createResampler(from: number, to: number): (input: Float32Array) => Float32Array {
  if (from === to) return (input) => input;
  const common = greatestCommonDivisor(from, to);
  // Between two input samples lie `phases` places where an output sample may fall; the next one is `step` places on.
  const phases = to / common;
  const step = from / common;
  const band = Math.min(1, to / from) * PASSING;
  const reach = Math.ceil(REACH / band);
  const kernels = Array.from({ length: phases }, (_, phase) => createKernel(phase / phases, reach, band));
  let held: Float32Array = new Float32Array(reach - 1);
  let place = 0;

  return (input) => {
    const samples = new Float32Array(held.length + input.length);
    samples.set(held);
    samples.set(input, held.length);
    const output: number[] = [];
    for (; Math.floor(place / phases) + 2 * reach <= samples.length; place += step) {
      const first = Math.floor(place / phases);
      const kernel = kernels[place % phases] as Float32Array;
      let sum = 0;
      // A plain loop: this runs two million times a second beside a tutor who moves.
      for (let at = 0; at < kernel.length; at += 1) {
        sum += (kernel[at] as number) * (samples[first + at] as number);
      }
      output.push(sum);
    }
    const done = Math.min(Math.floor(place / phases), samples.length);
    held = samples.slice(done);
    place -= done * phases;
    return Float32Array.from(output);
  };
}

/** The weights of the samples around a place that lies `offset` after the middle one. */
function createKernel(offset: number, reach: number, band: number): Float32Array {
  const weights = Array.from({ length: 2 * reach }, (_, at) => {
    const distance = at - (reach - 1) - offset;
    const angle = Math.PI * distance * band;
    const window = 0.5 + 0.5 * Math.cos((Math.PI * distance) / reach);
    return (angle === 0 ? 1 : Math.sin(angle) / angle) * window;
  });
  const sum = weights.reduce((total, weight) => total + weight, 0);
  return Float32Array.from(weights, (weight) => weight / sum);
}

function greatestCommonDivisor(a: number, b: number): number {
  return b === 0 ? a : greatestCommonDivisor(b, a % b);
}
