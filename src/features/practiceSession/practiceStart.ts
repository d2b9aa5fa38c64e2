import type { PracticeOptions } from "./practiceServices";
import type { PracticeStore } from "./practiceStore";

export type PracticeStart = ReturnType<typeof createPracticeStart>;

/** What the learner has come for: a scene, or something recent, which begins with a message of its own. */
export function createPracticeStart(
  options: () => PracticeOptions,
  { getState }: Pick<PracticeStore, "getState">,
  /** Resolves to whether it was sent. */
  send: (opening: string, onSending: (turnId: string) => void) => Promise<boolean>,
) {
  let wish = read();
  let openingTurnId: string | undefined;
  let isOpeningSent = false;
  let hasSession = false;

  function read() {
    const { startCommand, scene, recentIntent } = options();
    return {
      commandId: startCommand?.id,
      scene: startCommand?.scene || scene,
      recentIntent: startCommand?.recentIntent ?? recentIntent,
    };
  }

  /** Whenever nothing stands in its way any more. */
  function considerOpening() {
    const { error, textSending, isPracticeActive, isVoiceTurnProcessing } = getState();
    const opening = wish.recentIntent?.openingMessage.trim();
    const isBusy = textSending || isPracticeActive || isVoiceTurnProcessing;
    if (opening && hasSession && !isOpeningSent && !error && !isBusy) void sendOpening(opening);
  }

  async function sendOpening(opening: string) {
    const own = wish;
    isOpeningSent = true;
    const isSent = await send(opening, (turnId) => {
      openingTurnId = turnId;
    });
    if (isSent || own !== wish) return;
    isOpeningSent = false;
    // An error waits for the learner to dismiss it; without one, the next session is the next occasion.
    if (!getState().error) hasSession = false;
    considerOpening();
  }

  return {
    scene: () => wish.scene,
    recentIntent: () => wish.recentIntent,
    isOpeningTurn: (turnId: string) => turnId === openingTurnId,
    isNewCommand: () => options().startCommand !== undefined && options().startCommand?.id !== wish.commandId,
    begin() {
      wish = read();
      isOpeningSent = false;
      hasSession = false;
    },
    /** The learner has found something else to do. */
    forget() {
      wish = { ...wish, scene: undefined, recentIntent: undefined };
    },
    setHasSession(has: boolean) {
      hasSession = has;
      considerOpening();
    },
    considerOpening,
    sendOpening,
  };
}
