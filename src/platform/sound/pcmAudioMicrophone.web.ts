import { createChunker, createResampler } from "./pcmAudioSamples";
import type { Microphone, MicrophoneOptions } from "./pcmAudioTypes";

/** Runs on the browser's sound thread, so that no sample is lost while the page is busy. */
const LISTENER = `registerProcessor("listener", class extends AudioWorkletProcessor {
  piece = new Float32Array(512);
  filled = 0;
  isWanted = true;
  constructor() {
    super();
    this.port.onmessage = () => {
      this.isWanted = false;
    };
  }
  process([[samples]]) {
    if (!this.isWanted) this.port.postMessage(null);
    if (!samples || !this.isWanted) return this.isWanted;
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
  let listener: AudioWorkletNode | undefined;
  const close = async () => {
    for (const track of stream.getTracks()) {
      track.onended = null;
      track.stop();
    }
    if (listener && context.state === "running") await dismiss(listener);
    if (context.state !== "closed") await context.close();
  };
  try {
    listenerUrl ??= URL.createObjectURL(new Blob([LISTENER], { type: "text/javascript" }));
    await context.audioWorklet.addModule(listenerUrl);
    listener = new AudioWorkletNode(context, "listener", {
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

/** Browsers keep a listener that never finished, and all that hangs on it, for as long as the page is there. */
const dismiss = ({ port }: AudioWorkletNode) =>
  new Promise<void>((resolve) => {
    const end = () => {
      port.onmessage = null;
      resolve();
    };
    port.onmessage = ({ data }) => data === null && end();
    port.postMessage(null);
    setTimeout(end, 100);
  });
