/*
 * Runs the audio session and ties the stream, the microphone and the call notice to it. A caller
 * sets a profile under an epoch, resets to open a stream of some generation, appends frames and
 * marks the end, while playback states, microphone data and losses go out through emit. Epochs
 * must not go backwards: a newer one overtakes older steps, and these notice it after their awaits
 * by comparing with latestEpoch, session or newestStream. Quiescing stops stream and microphone;
 * going idle also suspends the output and closes the session.
 */
import { createCapture } from "./pcmAudioCapture";
import { createOpusDecoder, createOpusEncoder } from "./pcmAudioOpus";
import { createOutput } from "./pcmAudioOutput";
import { toFloats } from "./pcmAudioSamples";
import { createPcmStream, type PcmStream, STREAM_RATE } from "./pcmAudioStream";
import {
  closeSession,
  hideCallNotice,
  onHeadphonesPulled,
  onInterruption,
  openSession,
  showCallNotice,
  silenceOthers,
  systemFacts,
} from "./pcmAudioSystem";
import {
  type AudioSessionProfile,
  INTERRUPTED,
  type PcmPlayerEvents,
  type PcmStreamPlayer,
  type PlaybackState,
} from "./pcmAudioTypes";

const PCM = 0;
const OPUS = 1;

export type PcmEngine = Omit<PcmStreamPlayer, "addListener">;
export type EmitPcmEvent = <Name extends keyof PcmPlayerEvents>(
  name: Name,
  event: PcmPlayerEvents[Name],
) => void;

interface OpenStream {
  epoch: number;
  generation: number;
  sound: PcmStream;
  opus?: ReturnType<NonNullable<typeof createOpusDecoder>>;
}

/** The audio module itself: one session, and in it at most one stream and one microphone. */
export function createPcmEngine(emit: EmitPcmEvent): PcmEngine {
  let session: { profile: AudioSessionProfile; epoch: number } | undefined;
  // Moves ahead of session.epoch while a step is under way; session is set once the profile has
  // opened.
  let latestEpoch = 0;
  let engineGeneration = 0;
  let stream: OpenStream | undefined;
  /** The stream that was asked for last; its output may still be opening. */
  let newestStream = 0;
  let callNoticeEpoch: number | undefined;
  let isCallOutput = false;

  // Tells listeners and leaves the session as it is. Without a session nothing is told, so a loss
  // after quiescing stays silent.
  const invalidate = (reason: string) => {
    if (session) emit("onAudioProfileInvalidated", { transitionEpoch: session.epoch, reason });
  };
  const output = createOutput((reason) => invalidate(`AUDIO_PLAYBACK_FAILED: ${reason}`));
  const capture = createCapture((event) => emit("onMicData", event), invalidate);
  onInterruption(invalidate);
  onHeadphonesPulled(() => {
    // A call goes on aloud, as on the phone.
    if (stream && !stream.sound.isOver() && !isCallOutput) invalidate(INTERRUPTED);
  });

  function requireSession(epoch: number) {
    if (session?.epoch !== epoch) throw new Error("the audio session has changed");
  }

  function requireStream(epoch: number, generation: number): OpenStream {
    requireSession(epoch);
    if (stream?.epoch !== epoch || stream.generation !== generation)
      throw new Error("the stream has changed");
    return stream;
  }

  async function endCallNotice() {
    if (callNoticeEpoch === undefined) return;
    // Cleared before the wait, so that a second call meanwhile finds nothing left to hide.
    callNoticeEpoch = undefined;
    await hideCallNotice();
  }

  /** A holder that hung may come back when others have the session: true only for the latest step. */
  async function quiesce(epoch: number): Promise<boolean> {
    // An equal epoch passes, so the same step may be repeated or follow the profile it belongs to.
    if (epoch < latestEpoch) return false;
    latestEpoch = epoch;
    session = undefined;
    stream?.sound.stop();
    await Promise.all([capture.stop(), endCallNotice()]);
    return epoch === latestEpoch;
  }

  return {
    async setSessionProfile(profile, epoch) {
      if (epoch < latestEpoch) throw new Error("the audio session has changed");
      latestEpoch = epoch;
      if (callNoticeEpoch !== epoch) await endCallNotice();
      // On phones a call sounds in a way of its own, which the output learns when it wakes.
      if ((profile === "call-duplex") !== isCallOutput) await output.sleep();
      isCallOutput = profile === "call-duplex";
      await openSession(profile);
      // If epoch 5 waits for openSession and quiesce(6) runs meanwhile, latestEpoch is 6 and step
      // 5 must not set a session again.
      if (epoch !== latestEpoch) throw new Error("the audio session has changed");
      engineGeneration += 1;
      session = { profile, epoch };
      return { transitionEpoch: epoch, sessionSampleRate: STREAM_RATE };
    },
    async quiesceSession(epoch) {
      await quiesce(epoch);
    },
    async setSessionIdle(epoch) {
      if (!(await quiesce(epoch))) return;
      await output.sleep();
      // A newer profile may have opened the session during the sleep, and closing it now would
      // take it away.
      if (epoch === latestEpoch) await closeSession();
    },
    async startBackgroundCall(epoch, title, text, hangUp) {
      // Set before the notice shows; a later setSessionProfile with the same epoch then leaves the
      // notice up.
      callNoticeEpoch = epoch;
      await showCallNotice(title, text, hangUp);
    },
    async stopBackgroundCall(epoch) {
      if (callNoticeEpoch === epoch) await endCallNotice();
    },

    async reset(epoch, generation) {
      requireSession(epoch);
      stream?.sound.stop();
      // Noted before the wait: when generation 5 is asked for while 4 still opens its channel, 4
      // finds 5 here, closes its channel and throws.
      newestStream = generation;
      silenceOthers();
      const channel = await output.openChannel();
      if (session?.epoch !== epoch || newestStream !== generation) {
        channel.close();
        throw new Error("the stream has changed");
      }
      const ids = { transitionEpoch: epoch, streamGeneration: generation, engineGeneration };
      // Reads sound and opened, which are set further down, so it must not be called before both
      // exist.
      const tell = (state: PlaybackState) => {
        const progress = { positionMs: sound.positionMs(), bufferedMs: sound.bufferedMs() };
        if (state === "idle" || state === "stopped") opened.opus?.close();
        if (state === "rebuffering") {
          emit("onDiagnosticEvent", { event: "playback_ran_dry", data: { ...ids, ...progress } });
        }
        emit("onPlaybackState", { state, ...progress, ...ids });
      };
      const sound = createPcmStream(channel, tell);
      const opened: OpenStream = { sound, epoch, generation };
      stream = opened;
    },
    async appendFrame(_sequence, codec, data, epoch, generation) {
      const open = requireStream(epoch, generation);
      if (codec === PCM) {
        open.sound.append(toFloats(data));
      } else if (codec === OPUS && createOpusDecoder) {
        // A packet that cannot be read closes the decoder, which then refuses the next one.
        open.opus ??= createOpusDecoder(open.sound.append, () => {});
        open.opus.decode(data);
      } else {
        throw new Error(`no way to play codec ${codec}`);
      }
    },
    async markStreamEnded(epoch, generation) {
      const open = requireStream(epoch, generation);
      // Samples still inside the decoder must reach the sound before its end is marked, or the
      // last ones would come too late.
      await open.opus?.flush();
      open.sound.end();
    },
    async stop(epoch, generation) {
      // A stop for a stream that has been replaced is ignored, where appendFrame and
      // markStreamEnded would throw.
      if (stream?.epoch === epoch && stream.generation === generation) stream.sound.stop();
    },
    getPositionMs: async () => stream?.sound.positionMs() ?? 0,
    getPlaybackRms: async () => stream?.sound.level() ?? 0,

    async startMicCaptureWithMode(sampleRate, _mode, epoch, generation) {
      requireSession(epoch);
      return capture.start(sampleRate, {
        transitionEpoch: epoch,
        recorderGeneration: generation,
        engineGeneration,
      });
    },
    async stopMicCapture(epoch, generation) {
      // A late stop for an earlier recording must not close the one that has followed it.
      if (capture.isOf(epoch, generation)) await capture.stop();
    },

    ...encoderCalls(),

    getDiagnosticInfo: async () => ({
      available: true,
      ...systemFacts(),
      profile: session?.profile ?? "idle",
      transitionEpoch: latestEpoch,
      engineGeneration,
      output: output.facts(),
      stream: stream && {
        generation: stream.generation,
        positionMs: Math.round(stream.sound.positionMs()),
        bufferedMs: Math.round(stream.sound.bufferedMs()),
        drySpells: stream.sound.drySpells(),
        codec: stream.opus ? "opus" : "pcm",
      },
      microphone: capture.facts(),
      encodesOpus: createOpusEncoder !== undefined,
    }),
  };
}

/**
 * The two encoders share no state, so resetting or destroying one leaves the other's held samples
 * and packets alone. Where there is no encoder the calls are absent from the engine.
 */
function encoderCalls(): Partial<PcmEngine> {
  if (!createOpusEncoder) return {};
  const plain = createOpusEncoder();
  const realtime = createOpusEncoder();
  return {
    opusEncoderInit: plain.init,
    opusEncode: plain.encode,
    opusEncoderReset: plain.reset,
    opusEncoderDestroy: plain.destroy,
    realtimeOpusEncoderInit: realtime.init,
    realtimeOpusEncode: realtime.encode,
    realtimeOpusEncoderReset: realtime.reset,
    realtimeOpusEncoderDestroy: realtime.destroy,
  };
}
