import { encodeBase64 } from "@/platform/storage/base64";
import { hasBrokenOff, wasInterrupted } from "./audioReady";
import type { ManagedFilePlayerCore } from "./managedFilePlayer";
import { buildWavBase64, RECORD_SAMPLE_RATE } from "./pcm";
import { createSoundTurns, type SoundTurnServices } from "./soundTurns";

export interface ListenBackServices<Sound> extends SoundTurnServices {
  /** Keeps a sound where a player finds it. */
  keepSound(wavBase64: string): Promise<string>;
  createSound(uri: string): Sound;
}

/** Plays a recording to whoever has made it. What fails stays silent. */
export function createListenBack<Sound extends Pick<ManagedFilePlayerCore, "play" | "dispose">>(
  services: ListenBackServices<Sound>,
  actor: string,
  tell: (isPlaying: boolean) => void,
) {
  let isOn = false;
  const turns = createSoundTurns<Sound>(services, actor, rest);

  function rest() {
    if (!isOn) return;
    isOn = false;
    tell(false);
  }

  function stop() {
    turns.end();
    rest();
  }

  /** Pressed again before anything is heard, it plays once. */
  async function play(pcm: Uint8Array): Promise<void> {
    if (pcm.length === 0) return;
    const turn = turns.begin();
    isOn = true;
    try {
      const uri = await services.keepSound(buildWavBase64(encodeBase64(pcm), RECORD_SAMPLE_RATE));
      if (!turn.isCurrent()) return;
      if (!(await turn.acquire())) throw new Error("audio device busy");
      if (!turn.hold(services.createSound(uri))) return;
      const hasStarted = turn.play((status) => {
        if (status.didJustFinish || hasBrokenOff(status) || wasInterrupted(status)) stop();
        else if (status.isLoaded && status.playing) tell(true);
      });
      if (!hasStarted) throw new Error("managed playback rejected");
    } catch {
      if (turn.isCurrent()) stop();
    }
  }

  return {
    play,
    stop,
    /** The second press stops it, also before anything is heard. */
    toggle: async (pcm: Uint8Array): Promise<void> => (isOn ? stop() : play(pcm)),
  };
}
