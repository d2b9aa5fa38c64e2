import type { SoundStatus } from "@/platform/types";
import type { AudioLease, AudioLeaseLifecycle } from "./audioLease";
import type { ManagedFilePlayerCore } from "./managedFilePlayer";
import type { PlaybackAuthority } from "./playbackAuthority";

export interface SoundTurnServices {
  acquire(lifecycle: AudioLeaseLifecycle): Promise<AudioLease | null>;
  release(lease: AudioLease): Promise<void>;
  isOwner(lease: AudioLease): boolean;
}

export type SoundTurn<Player> = ReturnType<ReturnType<typeof createSoundTurns<Player & TurnPlayer>>["begin"]>;

type TurnPlayer = Pick<ManagedFilePlayerCore, "play" | "dispose">;

/**
 * One file after the other: what begins later ends what was before, and somebody else who takes the session ends it
 * too. Each wait of a turn is followed by the question whether it is still current.
 */
export function createSoundTurns<Player extends TurnPlayer>(
  services: SoundTurnServices,
  actor: string,
  /** Somebody else has the session now; the player can still be asked how far it came. */
  onTaken: (player: Player | null) => void,
) {
  let generation = 0;
  let lease: AudioLease | null = null;
  let player: Player | null = null;

  function letGo() {
    generation += 1;
    player?.dispose();
    player = null;
    lease = null;
  }

  // A failure is in the log of the session, which recovers by itself.
  const giveBack = (held: AudioLease) => void services.release(held).catch(() => {});

  function end() {
    const held = lease;
    letGo();
    if (held) giveBack(held);
  }

  function beTaken() {
    onTaken(player);
    letGo();
  }

  function begin() {
    end();
    const mine = generation;

    function isCurrent(): boolean {
      if (mine !== generation) return false;
      if (!lease || services.isOwner(lease)) return true;
      beTaken();
      return false;
    }

    return {
      generation: mine,
      isCurrent,
      /** False when the turn is over, or when somebody more important has the session. */
      async acquire(): Promise<boolean> {
        const granted = await services.acquire({
          actor,
          onPreempt() {
            if (mine === generation) beTaken();
          },
          quiesce: async () => {},
        });
        if (!granted) return false;
        if (mine !== generation) {
          giveBack(granted);
          return false;
        }
        lease = granted;
        return isCurrent();
      },
      /** From now on the turn's; one that comes too late is disposed of. */
      hold(made: Player): boolean {
        if (!isCurrent()) {
          made.dispose();
          return false;
        }
        player = made;
        return true;
      },
      /** Starts or resumes. False when the player refuses. */
      play(onStatus: (status: SoundStatus) => void): boolean {
        if (!isCurrent() || !player || !lease) return false;
        const authority: PlaybackAuthority = {
          lease,
          generation: mine,
          isGenerationCurrent: (asked) => asked === generation,
        };
        return player.play(authority, (status) => {
          if (isCurrent()) onStatus(status);
        });
      },
    };
  }

  return { begin, end, player: () => player };
}
