import { createAudioPlayer } from "expo-audio";
import { fileAt } from "@/platform/storage/files";
import { isAppFile, type SoundPlayer, type SoundPlayerOptions, type SoundSource } from "./soundSource";

/** Plays one sound; the device's audio session stays as it is afterwards. */
export function createSoundPlayer(source: SoundSource, options?: SoundPlayerOptions): SoundPlayer {
  const address = isAppFile(source) ? { uri: fileAt(source.uri).uri } : source;
  const player = createAudioPlayer(address, { ...options, keepAudioSessionActive: true });
  let isWanted = false;
  let hasFailed = false;
  player.addListener("playbackStatusUpdate", ({ error, playing }) => {
    // Only the one status that comes with an error tells of it.
    hasFailed ||= Boolean(error);
    // After an interruption the system goes on by itself, also with what has been paused since.
    if (playing && !isWanted) player.pause();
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
      isWanted = true;
      player.play();
    },
    pause() {
      isWanted = false;
      player.pause();
    },
    // Without a tolerance of zero, iPhones begin wherever it suits them.
    seekTo: (seconds) => player.seekTo(seconds, 0, 0),
    remove() {
      player.remove();
      // Android has room for some 40 players, and this alone gives one back.
      player.release();
    },
    addListener: (event, listener) =>
      player.addListener(event, (status) => {
        if (isWanted || !status.playing)
          listener(hasFailed ? { ...status, playbackState: "failed" } : status);
      }),
  };
}
