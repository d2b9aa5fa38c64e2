/*
 * Turns the effects of the turn machine into commands for the figure. The translator remembers the
 * ids of the turn it follows, and a command that belongs to another turn is preceded by a reset.
 * Effects must come in the lists in which the machine returned them, because an audioReset is read
 * together with the state that follows it in the same list.
 */
import type { AvatarCommand } from "@/voice/avatarCommand";
import type { BoundaryEffect, TurnEffect, TurnIdentity } from "./turnTypes";

const NOBODY: TurnIdentity = { turnId: "", streamId: "" };

const isSame = (a: string, b: string) => a !== "" && a === b;

/**
 * `estimated` is passed on even when it is false, and left out only when unknown; `sentenceEnd`
 * appears only when it is true.
 */
function timingOf({ kind, offsetMs, durationMs, text, ...effect }: BoundaryEffect): AvatarCommand {
  if (kind === "sentence") return { t: "sentence", offsetMs, text };
  if (kind === "viseme") return { t: "viseme", offsetMs, visemeId: effect.visemeId };
  const { estimated, sentenceEnd } = effect;
  return {
    t: "word",
    offsetMs,
    durationMs,
    text,
    ...(estimated !== undefined && { estimated }),
    ...(sentenceEnd && { sentenceEnd }),
  };
}

/** Tells the tutor's figure what concerns it, and to forget the turn before when another one begins. */
export class AvatarEffectTranslator {
  private followed = NOBODY;

  enter(identity: TurnIdentity, commands: AvatarCommand[]): void {
    const { turnId, streamId } = identity;
    // An effect without ids cannot be told from the current turn, so it never causes a reset.
    if (!turnId && !streamId) return;
    if (isSame(turnId, this.followed.turnId) || isSame(streamId, this.followed.streamId)) return;
    this.followed = { turnId, streamId };
    commands.push({ t: "reset" });
  }

  translate(effects: readonly TurnEffect[]): AvatarCommand[] {
    const commands: AvatarCommand[] = [];
    const forget = () => {
      this.followed = NOBODY;
      commands.push({ t: "reset" });
    };
    effects.forEach((effect, index) => {
      switch (effect.type) {
        case "botReady":
          forget();
          if (effect.data.lipSync) commands.push({ t: "lipSync", config: effect.data.lipSync });
          break;
        case "audioReset": {
          // When a turn starts, its ids come in the state after the audioReset. When a reply ends,
          // nothing follows, and the figure forgets the turn outright.
          const next = effects.slice(index + 1).find(({ type }) => type === "state");
          if (next?.type === "state") this.enter(next.state, commands);
          else forget();
          break;
        }
        case "audioInterruptStop":
          forget();
          break;
        case "lipSync":
          commands.push({ t: "lipSync", config: effect.config });
          break;
        case "performance": {
          const { performance, text, turnId, streamId } = effect;
          this.enter(effect, commands);
          commands.push({ t: "performance", identity: streamId || turnId, performance, text });
          break;
        }
        case "boundary":
          this.enter(effect, commands);
          commands.push(timingOf(effect));
          break;
      }
    });
    return commands;
  }
}
