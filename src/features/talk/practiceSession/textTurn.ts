import type { RoundPlayback } from "@/features/talk/conversation/roundPlayback";
import type { AutomaticErrorContext } from "@/services/diagnostics/automaticErrorReporting";
import { errorText } from "@/services/errorText";
import { genRealtimeID } from "@/voice/rounds";
import type { VoiceClient } from "@/voice/session/types";
import type { LiveTurn } from "./liveTurn";
import type { PracticeServices } from "./practiceServices";
import type { PracticeStore } from "./practiceStore";
import type { TurnDelivery } from "./turnDelivery";

interface TextTurnTargets {
  session: Pick<VoiceClient, "sendUserText">;
  store: PracticeStore;
  live: LiveTurn;
  playback: RoundPlayback;
  delivery: TurnDelivery;
  captureContext(): AutomaticErrorContext;
}

interface Message {
  /** in place of the draft, which then stays as it is */
  opening?: string;
  onSending?(turnId: string): void;
}

/** Sends what was typed. What could not be sent goes back into the draft. Resolves to whether it was sent. */
export function createTextTurn(
  { log }: Pick<PracticeServices, "log">,
  { session, store, live, playback, delivery, captureContext }: TextTurnTargets,
) {
  const { getState, show } = store;

  return async function sendText({ opening, onSending }: Message): Promise<boolean> {
    const captured = captureContext();
    const text = (opening ?? getState().textDraft).trim();
    if (!text || getState().textSending) return false;

    const turnId = genRealtimeID();
    const textLen = text.length;
    const takeBack = () => {
      if (live.takeBack(turnId) && opening === undefined && !getState().textDraft) show({ textDraft: text });
      return false;
    };
    onSending?.(turnId);
    live.open(turnId);
    show({ textSending: true, stage: "PROCESSING", isAwaitingAiResponse: false });
    if (opening === undefined) show({ textDraft: "" });
    live.say(text);
    live.send(turnId, text);
    void playback.silence();
    log("practice_send_text", { textLen, showLiveTurn: true });
    try {
      await delivery.deliver(turnId, () => session.sendUserText(text, turnId));
      if (delivery.wasRefused(turnId)) return takeBack();
      log("practice_send_text_done", { textLen });
      return true;
    } catch (error) {
      const message = error instanceof Error ? errorText(error) : "unknown";
      log("practice_send_text_failed", { textLen, message });
      delivery.fail(turnId, error, "send failed", {
        errorCode: "VOICE_PRACTICE_TEXT_SEND_FAILED",
        operation: "practice_text_turn",
        context: { turnId },
        captured,
      });
      return takeBack();
    }
  };
}
