import { type AudioPlayer, createAudioPlayer } from "expo-audio";
import { fileAt } from "@/platform/storage/files";
import { isAppFile, type SoundPlayer, type SoundPlayerOptions, type SoundSource } from "./soundSource";

/** What somebody wants to hear now. */
const wanted = new Set<AudioPlayer>();

export const isPlayingFile = (): boolean => wanted.size > 0;

/** As the system does it: whoever plays one is told of an interruption. */
export function pauseFiles(): void {
  for (const player of wanted) player.pause();
}

/** Plays one sound; the device's audio session stays as it is afterwards. */
export function createSoundPlayer(source: SoundSource, options?: SoundPlayerOptions): SoundPlayer {
  const address = isAppFile(source) ? { uri: fileAt(source.uri).uri } : source;
  const player = createAudioPlayer(address, { ...options, keepAudioSessionActive: true });
  let hasFailed = false;
  player.addListener("playbackStatusUpdate", ({ error, playing, didJustFinish }) => {
    // Only the one status that comes with an error tells of it.
    hasFailed ||= Boolean(error);
    if (didJustFinish || hasFailed) wanted.delete(player);
    // After an interruption the system goes on by itself, also with what has been paused since.
    else if (playing && !wanted.has(player)) player.pause();
  });

  return {
    get isLoaded() {
      return player.isLoaded;
    },
    get hasFailed() {
      return hasFailed;
    },
    get currentTime() {
      return player.currentTime;
    },
    get duration() {
      return player.duration;
    },
    get muted() {
      return player.muted;
    },
    set muted(muted) {
      player.muted = muted;
    },
    play() {
      wanted.add(player);
      player.play();
    },
    pause() {
      wanted.delete(player);
      player.pause();
    },
    // Without a tolerance of zero, iPhones begin wherever it suits them.
    seekTo: (seconds) => player.seekTo(seconds, 0, 0),
    remove() {
      wanted.delete(player);
      player.remove();
      // Android has room for some 40 players, and this alone gives one back.
      player.release();
    },
    addListener: (event, listener) =>
      player.addListener(event, (status) => {
        if (status.playing && !wanted.has(player)) return;
        listener(hasFailed ? { ...status, playbackState: "failed" } : status);
      }),
  };
}
