/*
 * Records through the phone's audio library and hands out chunks of chunkSamples at the rate asked
 * for. Each buffer is resampled first and cut afterwards, so chunk length counts samples of the
 * output rate.
 */
import { AudioRecorder } from "react-native-audio-api";
import { createChunker, createResampler } from "./pcmAudioSamples";
import type { Microphone, MicrophoneOptions } from "./pcmAudioTypes";

export async function openMicrophone({
  sampleRate,
  chunkSamples,
  onChunk,
  onLost,
}: MicrophoneOptions): Promise<Microphone> {
  const recorder = new AudioRecorder();
  const cut = createChunker(chunkSamples, onChunk);
  let heardRate = sampleRate;
  let resample = createResampler(heardRate, sampleRate);

  recorder.onError(({ message }) => onLost(message));
  recorder.onAudioReady({ sampleRate, bufferLength: chunkSamples, channelCount: 1 }, ({ buffer }) => {
    // A device may keep to a rate of its own.
    if (buffer.sampleRate !== heardRate) {
      heardRate = buffer.sampleRate;
      resample = createResampler(heardRate, sampleRate);
    }
    cut(resample(buffer.getChannelData(0)));
  });
  const close = async () => {
    // The listeners go before the stop, so nothing that arrives during it reaches onChunk or
    // onLost.
    recorder.clearOnAudioReady();
    recorder.clearOnError();
    await recorder.stop();
  };
  const started = await recorder.start();
  // start reports this failure as a status; the listeners are already attached by then and must be
  // removed.
  if (started.status === "error") {
    await close();
    throw new Error(started.message);
  }
  return { close, facts: () => ({ sampleRate: heardRate }) };
}
