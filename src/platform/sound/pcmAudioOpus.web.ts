/*
 * Encodes 16-bit mono samples into Opus packets and decodes packets into float samples, through
 * the browser's WebCodecs. The encoder needs init before encode; its packets arrive in callbacks,
 * and encode waits a limited time for them and returns what has come. The awaited and heldBack
 * counts decide whether a wait is worthwhile. The decoder passes samples straight on to its
 * listener.
 */
import { createResampler } from "./pcmAudioSamples";
import { STREAM_RATE } from "./pcmAudioStream";

/** A packet that takes longer comes with the next ones. */
const PACKET_LIMIT_MS = 60;

export function createOpusEncoder() {
  let encoder: AudioEncoder | undefined;
  let config: AudioEncoderConfig | undefined;
  let frameBytes = 0;
  /** What does not fill a frame yet. */
  let held = new Uint8Array(0);
  let packets: Uint8Array[] = [];
  let awaited = 0;
  /** Some encoders keep packets until they have heard what follows: nobody waits for these. */
  let heldBack = 0;
  let failure: Error | undefined;
  let onProgress = () => {};

  const collect = (chunk: EncodedAudioChunk) => {
    const packet = new Uint8Array(chunk.byteLength);
    chunk.copyTo(packet);
    packets.push(packet);
    awaited -= 1;
    // A packet beyond those believed held shows that fewer are kept back, so the estimate sinks
    // with awaited.
    heldBack = Math.min(heldBack, awaited);
    if (awaited === heldBack) onProgress();
  };
  const fail = (error: Error) => {
    failure = error;
    onProgress();
  };

  // Also replaces an encoder that an error has closed. heldBack stays as learned, while unfinished
  // samples and packets are dropped.
  function begin() {
    held = new Uint8Array(0);
    packets = [];
    awaited = 0;
    failure = undefined;
    if (!encoder || encoder.state === "closed") encoder = new AudioEncoder({ output: collect, error: fail });
    encoder.reset();
    if (config) encoder.configure(config);
  }

  return {
    async init(sampleRate: number, frameSamples: number, bitRate: number): Promise<boolean> {
      // The frame duration is in microseconds: 320 samples at 16,000 Hz give 20,000.
      const wanted: AudioEncoderConfig = {
        codec: "opus",
        sampleRate,
        numberOfChannels: 1,
        bitrate: bitRate,
        opus: { frameDuration: (frameSamples / sampleRate) * 1_000_000 },
      };
      config = wanted;
      frameBytes = frameSamples * 2;
      const { supported } = await AudioEncoder.isConfigSupported(wanted);
      // A newer init or a destroy during the check has changed config, and this one must not start
      // the encoder.
      if (!supported || config !== wanted) return false;
      begin();
      return true;
    },
    async encode(pcm: Uint8Array): Promise<Uint8Array[]> {
      if (!encoder || !config) throw new Error("the Opus encoder is not ready");
      const bytes = new Uint8Array(held.length + pcm.length);
      bytes.set(held);
      bytes.set(pcm, held.length);
      let at = 0;
      // With 640-byte frames, 100 held bytes and 1,200 new ones make 1,300: two frames go out and
      // 20 bytes stay held.
      for (; at + frameBytes <= bytes.length && !failure; at += frameBytes) {
        const frame = new AudioData({
          format: "s16",
          sampleRate: config.sampleRate,
          numberOfChannels: 1,
          numberOfFrames: frameBytes / 2,
          timestamp: 0,
          data: bytes.slice(at, at + frameBytes),
        });
        encoder.encode(frame);
        frame.close();
        awaited += 1;
      }
      held = bytes.slice(at);
      if (awaited > heldBack && !failure) {
        await new Promise<void>((done) => {
          const timer = setTimeout(() => {
            // After a first frame without a packet this becomes 1. The second frame raises awaited
            // to 2, and one packet brings it back to 1, which ends the wait.
            heldBack = awaited;
            done();
          }, PACKET_LIMIT_MS);
          onProgress = () => {
            clearTimeout(timer);
            done();
          };
        });
      }
      if (failure) throw failure;
      return packets.splice(0);
    },
    async reset() {
      if (encoder) begin();
    },
    async destroy() {
      if (encoder && encoder.state !== "closed") encoder.close();
      encoder = undefined;
      config = undefined;
    },
  };
}

/** Gives the samples at the rate of the streams, a moment after the packet. */
export function createOpusDecoder(
  onSamples: (samples: Float32Array) => void,
  onError: (error: Error) => void,
) {
  let resample: ((samples: Float32Array) => Float32Array) | undefined;
  const decoder = new AudioDecoder({
    output(sound) {
      const samples = new Float32Array(sound.numberOfFrames);
      sound.copyTo(samples, { planeIndex: 0, format: "f32-planar" });
      resample ??= createResampler(sound.sampleRate, STREAM_RATE);
      sound.close();
      onSamples(resample(samples));
    },
    error: onError,
  });
  decoder.configure({ codec: "opus", sampleRate: STREAM_RATE, numberOfChannels: 1 });
  return {
    decode: (packet: Uint8Array) =>
      decoder.decode(new EncodedAudioChunk({ type: "key", timestamp: 0, data: packet as BufferSource })),
    flush: () => decoder.flush(),
    close: () => {
      // Closing twice would throw, and an error closes the decoder by itself.
      if (decoder.state !== "closed") decoder.close();
    },
  };
}
