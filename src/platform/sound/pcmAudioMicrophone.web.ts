import { createChunker, createResampler } from "./pcmAudioSamples";
import type { Microphone, MicrophoneOptions } from "./pcmAudioTypes";

/** Runs on the browser's sound thread, so that no sample is lost while the page is busy. */
const LISTENER = `registerProcessor("listener", class extends AudioWorkletProcessor {
  piece = new Float32Array(512);
  filled = 0;
  process([[samples]]) {
    if (!samples) return true;
    this.piece.set(samples, this.filled);
    this.filled += samples.length;
    if (this.filled + samples.length > this.piece.length) {
      this.port.postMessage(this.piece.subarray(0, this.filled));
      this.filled = 0;
    }
    return true;
  }
});`;

let listenerUrl: string | undefined;

export async function openMicrophone({
  sampleRate,
  chunkSamples,
  onChunk,
  onLost,
}: MicrophoneOptions): Promise<Microphone> {
  const stream = await navigator.mediaDevices.getUserMedia({
    audio: { channelCount: 1, echoCancellation: true, noiseSuppression: true, autoGainControl: true },
  });
  const context = new AudioContext();
  const close = async () => {
    for (const track of stream.getTracks()) {
      track.onended = null;
      track.stop();
    }
    if (context.state !== "closed") await context.close();
  };
  try {
    listenerUrl ??= URL.createObjectURL(new Blob([LISTENER], { type: "text/javascript" }));
    await context.audioWorklet.addModule(listenerUrl);
    const listener = new AudioWorkletNode(context, "listener", {
      channelCount: 1,
      channelCountMode: "explicit",
    });
    // Not every browser lets the sound run at a rate other than the microphone's own.
    const resample = createResampler(context.sampleRate, sampleRate);
    const cut = createChunker(chunkSamples, onChunk);
    listener.port.onmessage = ({ data }: MessageEvent<Float32Array>) => cut(resample(data));
    context.createMediaStreamSource(stream).connect(listener);
    // A part of the graph that leads nowhere does not run; this one adds only silence.
    listener.connect(context.destination);
    await context.resume();
  } catch (error) {
    await close();
    throw error;
  }
  const [track] = stream.getAudioTracks();
  if (track) track.onended = () => onLost("microphone disconnected");
  return { close, facts: () => ({ ...track?.getSettings(), contextRate: context.sampleRate }) };
}
