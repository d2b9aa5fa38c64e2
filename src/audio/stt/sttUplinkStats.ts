/*
 * Keeps the timings and totals of one spoken turn and logs them as a summary. `begin` replaces the
 * record and `end` drops it; with no turn under way, the other methods change and log nothing.
 * `summarize` leaves the record as it is, so one turn can be logged at several stages.
 */
import type { Clock } from "@/platform/clock";

/**
 * These keys are also the names that `mark` accepts, and 0 stands for "not yet" both there and in
 * `between`.
 */
const MOMENTS = {
  firstPcmAt: 0,
  firstBinarySentAt: 0,
  wsReadyAt: 0,
  firstPartialAt: 0,
  finalReceivedAt: 0,
  finalizedAt: 0,
};

const COUNTS = {
  pcmChunks: 0,
  pcmBytes: 0,
  queuedPcmChunks: 0,
  queuedPcmBytes: 0,
  opusPackets: 0,
  opusBytes: 0,
  pcmPackets: 0,
  pcmSentBytes: 0,
  encodeFailures: 0,
  wsSendFailures: 0,
  wsBufferedBytesHighWater: 0,
};

/** How one spoken turn went up to the recogniser. Moments are 0 until they come. */
export type UplinkStats = typeof MOMENTS & typeof COUNTS & { clientTurnId: string; startedAt: number };

export const createUplinkStats = (clientTurnId: string, startedAt = Date.now()): UplinkStats => ({
  clientTurnId,
  startedAt,
  ...MOMENTS,
  ...COUNTS,
});

/**
 * Gives -1 when either moment is missing: 1000 to 1250 is 250, but 1000 to 0 is -1.
 */
const between = (from: number, to: number) => (from > 0 && to > 0 ? to - from : -1);

/** Counts for the turn that is being spoken, if there is one. */
export function createUplinkLog(clock: Clock, log: (event: string, data: Record<string, unknown>) => void) {
  let turn: UplinkStats | undefined;
  return {
    begin(clientTurnId: string, startedAt = clock.now()) {
      turn = createUplinkStats(clientTurnId, startedAt);
    },
    end() {
      turn = undefined;
    },
    turn: (): Readonly<UplinkStats> | undefined => turn,
    /** The first time counts. */
    mark(moment: keyof typeof MOMENTS, at = clock.now()) {
      // `||=` writes only over 0, so a moment marked at 900 and again at 950 stays 900.
      if (turn) turn[moment] ||= at;
    },
    add(amounts: Partial<typeof COUNTS>) {
      if (!turn) return;
      for (const [name, amount] of Object.entries(amounts)) turn[name as keyof typeof COUNTS] += amount;
    },
    noteBuffered(bytes: number) {
      // A peak rather than a sum: 300, 800 and 200 leave 800.
      if (turn) turn.wsBufferedBytesHighWater = Math.max(turn.wsBufferedBytesHighWater, bytes);
    },
    summarize(facts: Record<string, unknown>) {
      if (!turn) return;
      const { startedAt, finalizedAt, finalReceivedAt } = turn;
      log("stt_uplink_summary", {
        ...turn,
        ...facts,
        elapsedMs: clock.now() - startedAt,
        firstPcmDelayMs: between(startedAt, turn.firstPcmAt),
        firstBinarySendDelayMs: between(startedAt, turn.firstBinarySentAt),
        wsReadyDelayMs: between(startedAt, turn.wsReadyAt),
        firstPartialDelayMs: between(startedAt, turn.firstPartialAt),
        finalReceivedDelayMs: between(startedAt, finalReceivedAt),
        finalizeToFinalMs: between(finalizedAt, finalReceivedAt),
      });
    },
  };
}

export type UplinkLog = ReturnType<typeof createUplinkLog>;
