import { VAD_SPEECH_END_RMS } from "@/audio/pcm";

/** 30 seconds: the most that the server takes in one piece. */
export const MAX_UPLOAD_BYTES = 960_000;

/** What the microphone has given since the button went down, for when the recogniser fails. */
export function createCapturedSpeech() {
  let chunks: Uint8Array[] = [];
  const stats = { totalMs: 0, voicedMs: 0, peakRms: 0 };

  return {
    add(pcm: Uint8Array, rms: number, sampleRate: number) {
      // The recorder may use its buffer again.
      chunks.push(pcm.slice());
      const ms = (pcm.length / 2 / Math.max(1, sampleRate)) * 1000;
      stats.totalMs += ms;
      stats.peakRms = Math.max(stats.peakRms, rms);
      if (rms >= VAD_SPEECH_END_RMS) stats.voicedMs += ms;
    },
    facts: () => ({
      ...stats,
      chunks: chunks.length,
      totalBytes: chunks.reduce((sum, { length }) => sum + length, 0),
    }),
    clear() {
      chunks = [];
    },
    /** Hands over the end of what was said, as much of it as can be sent. */
    takeNewest(maxBytes = MAX_UPLOAD_BYTES): Uint8Array[] {
      let room = maxBytes;
      const newest: Uint8Array[] = [];
      for (const chunk of chunks.reverse()) {
        if (room === 0) break;
        const part = chunk.subarray(Math.max(0, chunk.length - room));
        newest.unshift(part);
        room -= part.length;
      }
      chunks = [];
      return newest;
    },
  };
}
