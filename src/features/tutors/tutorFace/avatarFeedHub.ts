import type { AvatarCommand } from "@/voice/avatarCommand";

const LONGEST_TURN = 4000;

export interface AvatarFeed {
  /** Gives the way to leave. */
  subscribe(listener: (commands: readonly AvatarCommand[]) => void): () => void;
  /** All that a page needs which begins in the middle of a turn. */
  snapshot(): AvatarCommand[];
}

/** Passes on what the tutor's figure is told, and keeps the turn for a page that is not ready yet. */
export class AvatarFeedHub implements AvatarFeed {
  private enabled = false;
  private turn: AvatarCommand[] = [];
  private lipSync: AvatarCommand | undefined;
  private readonly listeners = new Set<(commands: readonly AvatarCommand[]) => void>();

  setEnabled(enabled: boolean): void {
    if (enabled === this.enabled) return;
    this.enabled = enabled;
    if (!enabled) this.clear();
  }

  clear(): void {
    this.turn = [];
    this.lipSync = undefined;
  }

  publish(commands: readonly AvatarCommand[]): void {
    if (!this.enabled || commands.length === 0) return;
    for (const command of commands) this.keep(command);
    for (const listener of this.listeners) listener(commands);
  }

  snapshot(): AvatarCommand[] {
    return [{ t: "reset" }, ...(this.lipSync ? [this.lipSync] : []), ...this.turn];
  }

  subscribe(listener: (commands: readonly AvatarCommand[]) => void): () => void {
    this.listeners.add(listener);
    return () => {
      this.listeners.delete(listener);
    };
  }

  private keep(command: AvatarCommand) {
    if (command.t === "clock" || command.t === "state") return;
    if (command.t === "lipSync") {
      this.lipSync = command;
      return;
    }
    if (command.t === "reset") {
      this.turn = [];
      return;
    }
    if (this.turn.length >= LONGEST_TURN) return;
    // Each performance holds the whole text so far.
    if (command.t === "performance") this.turn = this.turn.filter(({ t }) => t !== "performance");
    this.turn.push(command);
  }
}

/** Of the call: only one can be going on. */
export const avatarFeedHub = new AvatarFeedHub();
