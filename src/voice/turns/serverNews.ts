/*
 * Translates server messages that leave the turn itself untouched into effects. The turn machine
 * calls it last, for kinds it does not handle itself, and passes in the ids to put on timings and
 * lip-sync settings. A kind that is unknown here gives an empty list.
 */
import { number, text } from "@/data/answer";
import { type MessageData, parseLipSyncConfig, SRV_MSG } from "@/voice/protocol";
import type { BoundaryEffect, TurnEffect, TurnIdentity } from "./turnTypes";

/** What the server says of a turn and the turn machine only hands on. */
export function newsOf(kind: string, data: MessageData, identity: TurnIdentity): TurnEffect[] {
  const boundary = (of: BoundaryEffect["kind"], details: Partial<BoundaryEffect>): TurnEffect[] => {
    // Fields that a kind of boundary does not have keep these neutral values, because the details
    // are spread over them afterwards.
    const timing = { offsetMs: number(data.offsetMs), durationMs: 0, text: "", visemeId: 0 };
    return [{ type: "boundary", kind: of, ...timing, ...details, ...identity }];
  };
  switch (kind) {
    case SRV_MSG.WordBoundary:
      return boundary("word", {
        durationMs: number(data.durationMs),
        text: text(data.text),
        ...(typeof data.estimated === "boolean" && { estimated: data.estimated }),
        ...(data.sentenceEnd === true && { sentenceEnd: true }),
      });
    case SRV_MSG.SentenceBoundary:
      return boundary("sentence", { text: text(data.text) });
    case SRV_MSG.Viseme:
      return boundary("viseme", { visemeId: number(data.visemeId) });
    case SRV_MSG.LipSyncConfig:
      return [{ type: "lipSync", config: parseLipSyncConfig(data), ...identity }];
    case SRV_MSG.PlanCreated:
    case SRV_MSG.PlanUpdated:
      return [{ type: "plan", updated: kind === SRV_MSG.PlanUpdated, data }];
    case SRV_MSG.ToolStatus: {
      const tool = { toolProviderKey: text(data.toolProviderKey), toolName: text(data.toolName) };
      const phase = text(data.phase);
      // A tool status without a phase has nothing to report and is dropped.
      return phase ? [{ type: "toolStatus", phase, ...tool }] : [];
    }
    default:
      return [];
  }
}
