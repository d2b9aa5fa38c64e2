import type { PcmStreamPlayer } from "@/platform/sound/pcmAudio";
import type { AutomaticErrorReport } from "@/services/diagnostics/automaticErrorReporting";
import { errorText } from "@/services/errorText";
import { createSerialQueue } from "@/services/serialQueue";
import type { SttConnection } from "./sttConnection";
import { createSttEncoder } from "./sttEncoder";
import type { SttCodec } from "./sttTypes";
import type { UplinkLog } from "./sttUplinkStats";

const REPORTED_ENCODE_FAILURES = 3;

interface UplinkServices {
  encoder: PcmStreamPlayer | null;
  connection(): SttConnection | undefined;
  stats: UplinkLog;
  log(event: string, data: Record<string, unknown>): void;
  report(failure: AutomaticErrorReport): void;
}

/** Sends speech in the order it was spoken: as Opus packets where the device has an encoder, else raw. */
export function createSttUplink({ encoder: module, connection, stats, log, report }: UplinkServices) {
  const encoder = createSttEncoder(module);
  let codec: SttCodec = "pcm";
  /** The rate that Opus was found for; 0 without it. */
  let opusRate = 0;
  let inOrder = createSerialQueue();
  let isFailureReported = false;

  function send(data: Uint8Array, sent: Parameters<UplinkLog["add"]>[0]) {
    const current = connection();
    if (!current?.send(data)) return stats.add({ wsSendFailures: 1 });
    stats.mark("firstBinarySentAt");
    stats.add(sent);
    stats.noteBuffered(current.bufferedBytes());
  }

  function noteEncodeFailure(error: unknown) {
    stats.add({ encodeFailures: 1 });
    const { clientTurnId = "", encodeFailures: failures = 0 } = stats.turn() ?? {};
    if (failures === 0 || failures > REPORTED_ENCODE_FAILURES) return;
    const message = errorText(error);
    log("stt_opus_encode_failed", { clientTurnId, failures, message });
    if (failures < REPORTED_ENCODE_FAILURES || isFailureReported) return;
    isFailureReported = true;
    report({
      category: "voice",
      errorCode: "VOICE_STT_ENCODE_FAILED",
      operation: "stt_uplink",
      screen: "Voice",
      error,
      finalFailure: true,
      context: { turnId: clientTurnId || undefined, attempt: failures },
    });
  }

  return {
    codec: () => codec,
    /** What the service has chosen. */
    setCodec(chosen: SttCodec) {
      codec = chosen;
    },
    isPreparedFor: (sampleRate: number) => opusRate === sampleRate,
    /** Finds out whether the device has an encoder for this rate, unless that is known. */
    async findCodec(sampleRate: number): Promise<SttCodec> {
      if (opusRate === sampleRate) return codec;
      return (await encoder.prepare(sampleRate)) ? "opus" : "pcm";
    },
    adoptCodec(found: SttCodec, sampleRate: number) {
      codec = found;
      opusRate = found === "opus" ? sampleRate : 0;
    },
    sendAudio(pcm: Uint8Array) {
      if (codec === "pcm") return send(pcm, { pcmPackets: 1, pcmSentBytes: pcm.length });
      const queue = inOrder;
      void queue(async () => {
        if (queue !== inOrder) return;
        try {
          const packets = await encoder.encode(pcm);
          if (queue !== inOrder) return;
          for (const packet of packets) send(packet, { opusPackets: 1, opusBytes: packet.length });
        } catch (error) {
          noteEncodeFailure(error);
        }
      });
    },
    /** Runs a step behind all the speech so far and before any that follows; false when that was dropped. */
    async afterAudio(step: () => boolean): Promise<boolean> {
      if (codec === "pcm") return step();
      const queue = inOrder;
      return queue(async () => {
        if (queue === inOrder) await encoder.reset();
        return queue === inOrder && step();
      });
    },
    /** Speech that still waits for the encoder is dropped. */
    clear() {
      inOrder = createSerialQueue();
    },
    resetEncoder: encoder.reset,
    async close() {
      opusRate = 0;
      await encoder.destroy();
    },
  };
}
