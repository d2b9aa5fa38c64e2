import { genRealtimeID } from "@/voice/rounds";
import type { VoiceClient } from "@/voice/session/types";
import type { LiveTurn } from "./liveTurn";
import type { TurnDelivery } from "./turnDelivery";

interface BoardTurnTargets {
  session: Pick<VoiceClient, "sendBoardAnswer" | "interruptTurn">;
  live: LiveTurn;
  delivery: TurnDelivery;
}

/** The learner answers on the board, and the tutor in the chat. Resolves to whether the answer has arrived. */
export function createBoardTurn({ session, live, delivery }: BoardTurnTargets) {
  return async function sendBoardAnswer(questionId: string, selectedOptionIds: readonly string[]) {
    const owner = genRealtimeID();
    let hasArrived = false;
    live.open(owner);
    try {
      await delivery.deliver(owner, async () => {
        hasArrived = await session.sendBoardAnswer(questionId, selectedOptionIds);
      });
    } catch {
      // The board itself offers to answer again.
      if (live.isOwner(owner)) {
        session.interruptTurn();
        live.resetLiveTurn();
      }
    }
    return hasArrived;
  };
}
