import type { AudioLease } from "@/audio/audioLease";
import {
  AUDIO_SAMPLE_RATE_HZ,
  type AudioFrame,
  CODEC_NAME_OPUS,
  CODEC_NAME_PCM,
  CODEC_OPUS,
  type VoiceMode,
} from "@/voice/protocol";
import type { RoundAudioFrame } from "@/voice/rounds";
import type { StreamSink, VoiceSessionServices } from "./sessionServices";

const OPUS_PACKET_MS = 20;
const PCM_BYTES_PER_MS = (AUDIO_SAMPLE_RATE_HZ * 2) / 1000;

const MAX_ACTIVATIONS = 3;

interface VoiceSignals {
  onDrained(): void;
  onFailed(reason: string): void;
  onCancelled(): void;
}

/** What the tutor says, on its way to the speaker. Everything here works without a speaker too. */
export function createTutorVoice(
  { createSink, log }: Pick<VoiceSessionServices, "createSink" | "log">,
  mode: VoiceMode,
  { onDrained, onFailed, onCancelled }: VoiceSignals,
) {
  const create = () => createSink(onDrained, { mode, onFailed, onCancelled });
  let sink = create();
  let turnAudio: RoundAudioFrame[] = [];
  let isCodecLogged = false;
  /** how much of the turn's speech has come */
  let arrivedMs = 0;
  /** what had come when the turn went on after a stop */
  let resumedAtMs = 0;

  function logCodec(codec: string, via: string) {
    if (isCodecLogged) return;
    isCodecLogged = true;
    log("tts_down_codec", { codec, via, mode });
    if (codec !== CODEC_NAME_OPUS) log("tts_down_codec_pcm_fallback", { codec, mode });
  }

  /** Also for a frame that shall not be heard. */
  function noteArrival({ codec, payload }: AudioFrame) {
    arrivedMs += codec === CODEC_OPUS ? OPUS_PACKET_MS : payload.length / PCM_BYTES_PER_MS;
  }

  /** The turn goes on after all. What was stopped stays lost. */
  function resumeTurn() {
    resumedAtMs = arrivedMs;
    sink?.resetForTurn();
  }

  return {
    sink: () => sink,
    /** Makes it when it is missing. */
    requireSink: (): StreamSink | undefined => {
      sink ??= create();
      return sink;
    },
    capabilities: () => sink?.capabilities() ?? [],
    playedMs: () => (sink ? resumedAtMs + sink.getPlayedMs() : 0),
    isPlaying: () => sink?.isPlaying() ?? false,
    beginTurn() {
      isCodecLogged = false;
      turnAudio = [];
      arrivedMs = 0;
      resumedAtMs = 0;
      sink?.resetForTurn();
    },
    resumeTurn,
    /** Also when a dropped connection has cut off the turn, or the next one begins meanwhile. */
    async activate(lease: AudioLease): Promise<boolean> {
      for (let attempt = 0; sink && attempt < MAX_ACTIVATIONS; attempt += 1) {
        const generation = sink.currentGeneration();
        if (await sink.activate(lease, generation)) return true;
        if (generation === sink?.currentGeneration()) resumeTurn();
      }
      return false;
    },
    noteArrival,
    pushFrame(frame: AudioFrame) {
      const { seq, codec, payload } = frame;
      noteArrival(frame);
      logCodec(codec === CODEC_OPUS ? CODEC_NAME_OPUS : CODEC_NAME_PCM, "binary");
      sink?.pushFrame(seq, codec, payload);
    },
    /** These are kept, to be heard again. */
    pushChunk(chunk: RoundAudioFrame) {
      logCodec(chunk.codec, "base64");
      sink?.pushBase64(chunk.seq, chunk.codec, chunk.data);
      turnAudio.push(chunk);
    },
    stopTurn() {
      turnAudio = [];
      sink?.interruptStop();
    },
    takeTurnAudio(): RoundAudioFrame[] {
      const taken = turnAudio;
      turnAudio = [];
      return taken;
    },
    dispose() {
      sink?.interruptStop();
      sink?.dispose();
      sink = undefined;
    },
  };
}

export type TutorVoice = ReturnType<typeof createTutorVoice>;
