import { genRealtimeID } from "@/voice/rounds";
import type { VoiceClient } from "@/voice/session/types";
import type { LiveTurn } from "./liveTurn";
import type { PracticeServices } from "./practiceServices";
import type { PracticeStore } from "./practiceStore";
import { type Press, reportOf } from "./press";
import type { TurnDelivery } from "./turnDelivery";

interface SpeechDeliveryTargets {
  session: Pick<VoiceClient, "sendUserText" | "submitAudioTurn">;
  store: PracticeStore;
  live: LiveTurn;
  delivery: TurnDelivery;
  /** for the recogniser's last word */
  stopWaiting(): void;
  holdRecognition(press: Press): void;
  releaseRecognition(): void;
  recognitionCodec(): string;
}

/** Sends what was said: as text, or as sound when there is no text. */
export function createSpeechDelivery(
  { log }: Pick<PracticeServices, "log">,
  {
    session,
    store,
    live,
    delivery,
    stopWaiting,
    holdRecognition,
    releaseRecognition,
    recognitionCodec,
  }: SpeechDeliveryTargets,
) {
  const { show } = store;

  async function uploadSpeech(press: Press, reason: "direct_upload" | "stt_fallback") {
    stopWaiting();
    if (press.turnSubmitted) return;
    press.turnSubmitted = true;
    const codec = recognitionCodec();
    const path = reason === "direct_upload" ? "blob_direct" : "blob";
    if (reason === "direct_upload") holdRecognition(press);
    else releaseRecognition();
    press.sttActive = false;
    const { totalBytes } = press.speech.facts();
    const audio = press.speech.takeNewest();
    const bytes = audio.reduce((sum, { length }) => sum + length, 0);
    if (bytes < totalBytes) log("practice_blob_trim", { beforeBytes: totalBytes, maxBytes: bytes });
    if (reason === "stt_fallback") {
      log("practice_stt_blob_fallback", { ...press.times(), chunks: audio.length, bytes, codec_up: codec });
    }

    const turnId = genRealtimeID();
    live.open(turnId);
    show({ stage: "PROCESSING", isVoiceTurnProcessing: true });
    try {
      await delivery.deliver(turnId, () => session.submitAudioTurn(audio, turnId, press.sampleRate));
      press.trace.flush({ path });
    } catch (error) {
      press.trace.flush({ path: `${path}_error` });
      const report = { errorCode: "VOICE_PRACTICE_AUDIO_TURN_FAILED", operation: "practice_audio_turn" };
      delivery.fail(turnId, error, "service error", reportOf(press, { ...report, context: { reason } }));
    }
  }

  async function sendRecognised(press: Press, text: string) {
    const turnId = genRealtimeID();
    live.open(turnId);
    live.send(turnId, text);
    live.say(text);
    show({ stage: "PROCESSING" });
    try {
      await delivery.deliver(turnId, () => session.sendUserText(text, turnId));
      if (delivery.wasRefused(turnId)) live.takeBack(turnId);
      press.trace.flush({ path: "stt_text" });
    } catch (error) {
      press.trace.flush({ path: "stt_text_error" });
      const report = { errorCode: "VOICE_PRACTICE_STT_TURN_FAILED", operation: "practice_stt_turn" };
      delivery.fail(turnId, error, "send failed", reportOf(press, report));
    }
  }

  return { uploadSpeech, sendRecognised };
}
