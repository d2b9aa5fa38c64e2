import { createChannel } from "@/platform/sound/pcmAudioOutput";
import { toFloats } from "@/platform/sound/pcmAudioSamples";
import { createPcmStream } from "@/platform/sound/pcmAudioStream";
import { AUDIO_SAMPLE_RATE_HZ } from "@/voice/protocol";

const FRAME_MS = 40;
export const FRAME_SAMPLES = (AUDIO_SAMPLE_RATE_HZ * FRAME_MS) / 1000;
/** A server speaks faster than anybody listens, and so runs ahead of the loudspeaker. */
const AHEAD_MS = 1000;
const TONE_HZ = 440;

function toneFrame(index: number): Uint8Array {
  const samples = Int16Array.from(
    { length: FRAME_SAMPLES },
    (_, at) => 9000 * Math.sin((2 * Math.PI * TONE_HZ * (index * FRAME_SAMPLES + at)) / AUDIO_SAMPLE_RATE_HZ),
  );
  return new Uint8Array(samples.buffer);
}

/** Sends what is due after so many ms. Tells when that was all. */
export function toneSender(seconds: number, send: (frame: Uint8Array, index: number) => void) {
  const frames = (seconds * 1000) / FRAME_MS;
  let sent = 0;
  return (ms: number) => {
    const due = Math.min(frames, Math.ceil((ms + AHEAD_MS) / FRAME_MS));
    for (; sent < due; sent += 1) send(toneFrame(sent), sent);
    return sent === frames;
  };
}

/** Frames come at uneven moments, as over a network. In ms. */
export const unevenPause = () => 10 + Math.random() * 80;

/**
 * Plays a long stream into a file instead of a loudspeaker, as fast as the device can: the player's own work, without
 * the waiting. Gives how often the tone was cut, skipped or silent.
 */
export async function countGaps(seconds: number): Promise<number> {
  const context = new OfflineAudioContext(1, (seconds + 1) * AUDIO_SAMPLE_RATE_HZ, AUDIO_SAMPLE_RATE_HZ);
  const stream = createPcmStream(createChannel(context), () => {});
  const sendDue = toneSender(seconds, (frame) => stream.append(toFloats(frame)));
  const step = () => {
    if (sendDue(context.currentTime * 1000)) return stream.end();
    void context.suspend(context.currentTime + unevenPause() / 1000).then(() => {
      step();
      return context.resume();
    });
  };
  step();
  const sound = (await context.startRendering()).getChannelData(0);
  const swing = 2 * Math.cos((2 * Math.PI * TONE_HZ) / AUDIO_SAMPLE_RATE_HZ);
  const first = sound.findIndex((sample) => sample !== 0);
  const end = first + seconds * AUDIO_SAMPLE_RATE_HZ;
  let gaps = 0;
  let gapAt = 0;
  for (let at = first + 2; at < end; at += 1) {
    const [before = 0, previous = 0, sample = 0] = [sound[at - 2], sound[at - 1], sound[at]];
    if (Math.abs(sample + before - swing * previous) < 0.01 || at - gapAt < FRAME_SAMPLES) continue;
    gapAt = at;
    gaps += 1;
  }
  return gaps;
}
