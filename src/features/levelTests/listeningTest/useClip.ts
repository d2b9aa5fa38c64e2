import { useEffect, useState } from "react";
import { waitUntilAudioReady } from "@/audio/audioReady";
import { createManagedFilePlayer, type ManagedFilePlayerCore } from "@/audio/managedFilePlayer";
import { acquireAudio, isAudioOwner, releaseAudio } from "@/audio/session";
import type { ListeningTask } from "@/features/levelTests/assessment/listeningTypes";
import { type ClipServices, createClipPlayer, NEW_CLIP } from "./clipPlayer";

const services: ClipServices<ManagedFilePlayerCore> = {
  acquire: (lifecycle) => acquireAudio("playback", lifecycle),
  release: releaseAudio,
  isOwner: isAudioOwner,
  createSound: (uri) => createManagedFilePlayer({ uri }, { updateInterval: 200 }),
  untilLoaded: (sound) => waitUntilAudioReady(sound),
};

/**
 * The clip of the present task. It begins to load at once, and is silent when the task or its screen goes. Two tasks on
 * one clip have their own plays.
 */
export function useClip(task: ListeningTask | undefined) {
  const [state, setState] = useState(NEW_CLIP);
  const [player] = useState(() => createClipPlayer(services, setState));
  useEffect(() => {
    player.open(task?.audioUrl ?? "");
    return () => player.open("");
  }, [player, task]);
  return { ...state, play: player.play, stop: player.stop };
}
