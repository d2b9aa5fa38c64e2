import { asError } from "@/features/talk/conversation/voiceErrors";
import { createTimer } from "@/platform/clock";
import { type AsyncGeneration, isStaleAsyncOperation } from "@/services/asyncGeneration";
import type { VoiceClient } from "@/voice/session/types";
import type { LiveTurn } from "./liveTurn";
import type { PracticeServices } from "./practiceServices";
import type { FailureReport, PracticeStore } from "./practiceStore";

/** A server that has said nothing for so long will not answer any more. */
const LONGEST_SILENCE_MS = 30_000;

interface DeliveryTargets {
  session: Pick<VoiceClient, "getState" | "interruptTurn">;
  store: PracticeStore;
  live: LiveTurn;
  resumeSession(): Promise<void>;
  /** moves on when the learner leaves the conversation */
  resumeGeneration: AsyncGeneration;
}

export type TurnDelivery = ReturnType<typeof createTurnDelivery>;

/** Hands the learner's turns to the server, and sees to it that each comes to an end. */
export function createTurnDelivery(
  { clock }: Pick<PracticeServices, "clock">,
  { session, store, live, resumeSession, resumeGeneration }: DeliveryTargets,
) {
  const silence = createTimer(clock);
  let waitOn = () => {};
  let refusedTurnId = "";

  /** Rejects when the server has been silent for too long. */
  const untilGivenUp = () =>
    new Promise<never>((_resolve, reject) => {
      waitOn = () => silence.start(LONGEST_SILENCE_MS, () => reject(new Error("service error")));
      waitOn();
    });

  return {
    /** The server has sent something. */
    noteProgress() {
      if (silence.isPending()) waitOn();
    },
    /** Something went wrong with the turn that is under way; its answer may still end in good order. */
    noteRefusal() {
      refusedTurnId = session.getState().state.turnId;
    },
    wasRefused: (turnId: string) => turnId === refusedTurnId,
    /** Resolves when the reply has ended. */
    async deliver(turnId: string, submit: () => Promise<void>): Promise<void> {
      const visit = resumeGeneration.capture();
      try {
        await resumeSession();
        if (live.isOwner(turnId)) store.show({ isAwaitingAiResponse: true, isVoiceTurnProcessing: false });
        const roundsBefore = live.roundsApplied();
        await Promise.race([submit(), untilGivenUp()]);
        if (!live.isOwner(turnId)) return;
        silence.stop();
        const isAnswered = live.roundsApplied() > roundsBefore || !store.getState().isAwaitingAiResponse;
        if (!isAnswered) throw new Error("service error");
      } catch (error) {
        resumeGeneration.assertCurrent(visit);
        throw error;
      }
    },
    /** Tells the learner, unless they have left. */
    fail(turnId: string, thrown: unknown, name: string, report: FailureReport) {
      if (isStaleAsyncOperation(thrown)) return;
      const wasOwner = live.isOwner(turnId);
      if (session.getState().state.turnId === turnId) session.interruptTurn();
      live.takeBack(turnId);
      store.showVoiceError(asError(thrown, name), report);
      if (wasOwner) live.resetLiveTurn();
    },
  };
}
