import { AsyncGeneration } from "@/services/asyncGeneration";
import type { ConversationServices } from "./conversationServices";
import type { Round } from "./round";
import type { shownVoiceError } from "./voiceErrors";

const NOTHING = { playingRoundKey: undefined, loadingRoundKey: undefined };

/** The round that is heard again, or will be in a moment: keys as `playRoundAudio` was given them. */
export interface ReplayedRound {
  playingRoundKey: string | undefined;
  loadingRoundKey: string | undefined;
}

/** A second call with the key of the round that plays stops it. */
type PlayRoundAudio = (
  key: string,
  audioBase64?: string,
  audioUrl?: string,
  audioFrames?: Round["audioFrames"],
) => Promise<void>;

/** the store of a chat, or of a call */
interface PlaybackDisplay {
  getState(): ReplayedRound;
  show(change: Partial<ReplayedRound & ReturnType<typeof shownVoiceError>>): void;
  showVoiceError(error: unknown): void;
}

export type RoundPlayback = ReturnType<typeof createRoundPlayback>;

/** Plays the rounds of the list again, one at a time, and shows which one. */
export function createRoundPlayback(
  { openReplay }: Pick<ConversationServices, "openReplay">,
  { getState, show, showVoiceError }: PlaybackDisplay,
  showPlaying: (isPlaying: boolean) => void,
) {
  const replayGeneration = new AsyncGeneration();
  let requestedReplayKey: string | undefined;

  function onFailed() {
    show(NOTHING);
    showVoiceError(new Error("AUDIO_PLAYBACK_FAILED"));
  }

  const player = openReplay(
    () => ({
      audioProfile: "playback",
      onPlaybackStart() {
        const { playingRoundKey, loadingRoundKey } = getState();
        show({ playingRoundKey: loadingRoundKey ?? playingRoundKey, loadingRoundKey: undefined });
      },
      onPlaybackWaiting() {
        const { playingRoundKey, loadingRoundKey } = getState();
        show({ playingRoundKey: undefined, loadingRoundKey: playingRoundKey ?? loadingRoundKey });
      },
      onPlaybackEnd: () => show(NOTHING),
      onPlaybackCancelled: () => show(NOTHING),
      onPlaybackError: onFailed,
    }),
    showPlaying,
  );

  /** Whatever was to be heard is not wanted any more. */
  async function silence(): Promise<void> {
    replayGeneration.invalidate();
    show(NOTHING);
    await player.stop().catch(() => {});
  }

  const playRoundAudio: PlayRoundAudio = async (key, audioBase64, audioUrl, audioFrames = []) => {
    const { playingRoundKey, loadingRoundKey } = getState();
    const isStopping = key === playingRoundKey || key === loadingRoundKey;
    replayGeneration.invalidate();
    const generation = replayGeneration.capture();
    requestedReplayKey = key;
    try {
      await player.stop();
      if (!replayGeneration.isCurrent(generation)) return;
      show(NOTHING);
      if (isStopping) return;
      show({ error: "", errorKind: undefined });
      if (!audioUrl && !audioBase64 && audioFrames.length === 0) return;
      show({ loadingRoundKey: key });
      if (audioFrames.length > 0) await player.playFrames(audioFrames, audioUrl);
      else if (audioUrl) await player.playUrl(audioUrl);
      else if (audioBase64) {
        player.playChunk(1, audioBase64);
        player.markStreamEnded();
      }
    } catch {
      if (replayGeneration.isCurrent(generation)) onFailed();
    }
  };

  return {
    mount: player.mount,
    playRoundAudio,
    stopRoundAudio(key: string) {
      if (key !== requestedReplayKey) return;
      requestedReplayKey = undefined;
      void silence();
    },
    getReplayAudioPlayedMs: player.getPlayedMs,
    silence,
  };
}
