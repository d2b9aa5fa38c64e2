import { createAudioPlayer } from "expo-audio";
import { fileAt } from "@/platform/files";
import { isAppFile, type SoundPlayer, type SoundPlayerOptions, type SoundSource } from "./soundSource";

/** Plays one sound; the device's audio session stays as it is afterwards. */
export function createSoundPlayer(source: SoundSource, options?: SoundPlayerOptions): SoundPlayer {
  const address = isAppFile(source) ? { uri: fileAt(source.uri).uri } : source;
  return createAudioPlayer(address, { ...options, keepAudioSessionActive: true });
}
