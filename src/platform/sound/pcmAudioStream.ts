import type { PlaybackState } from "./pcmAudioTypes";

export const STREAM_RATE = 24_000;

/** Where a stream sounds. Times are seconds on the output's own clock. */
export interface SoundChannel {
  now(): number;
  /** how much later than `now` a sample is heard */
  latency(): number;
  play(samples: Float32Array<ArrayBuffer>, at: number, onEnded: () => void): void;
  level(): number;
  close(): void;
}

// All in samples.
const seconds = (value: number) => Math.round(value * STREAM_RATE);
/**
 * The first sound is given to the output this long before it is due. One that came late would start late and run into
 * the next.
 */
const LEAD = seconds(0.1);
/** For whatever follows on a run that goes on. */
const SHORTEST_LEAD = seconds(0.02);
/** Waits for this much before it begins, so that frames may come unevenly; twice as much after each dry spell. */
const FIRST_FILL = seconds(0.12);
const LARGEST_FILL = seconds(0.8);
/** Phones round a start down to a sample, and many a quotient lies a trifle below its sample. Nobody hears so little. */
const TRIFLE = 0.0001;
/** Given to the output at most this far ahead, in pieces of this size: it goes on while the app is busy. */
const AHEAD = seconds(4);
const PIECE = seconds(1);

/**
 * Plays sound that arrives bit by bit as one unbroken stream. Every piece is placed on the output's clock right at the
 * end of the one before it, so that neither a late timer nor a busy app can open a gap between them.
 */
export function createPcmStream(channel: SoundChannel, tell: (state: PlaybackState) => void) {
  let state: "filling" | "playing" | "over" = "filling";
  let waiting: Float32Array[] = [];
  let ended = false;
  let fill = FIRST_FILL;
  let drySpells = 0;
  // The unbroken run that sounds now, on the output's clock, and what sounded before it.
  let runStart = 0;
  let runEnd = 0;
  let playedBefore = 0;

  const clock = () => Math.ceil(channel.now() * STREAM_RATE);
  const waitingSamples = () => waiting.reduce((sum, { length }) => sum + length, 0);

  function played(): number {
    if (state !== "playing") return playedBefore;
    const heard = clock() - seconds(channel.latency()) - runStart;
    return playedBefore + Math.max(0, Math.min(heard, runEnd - runStart));
  }

  function endRun() {
    playedBefore += runEnd - runStart;
    state = "filling";
    if (ended && waiting.length === 0) return finish();
    drySpells += 1;
    fill = Math.min(fill * 2, LARGEST_FILL);
    tell("rebuffering");
  }

  function finish() {
    state = "over";
    channel.close();
    tell("idle");
  }

  function playPiece() {
    const samples = takePiece(waiting, PIECE);
    const start = runEnd;
    runEnd += samples.length;
    const end = runEnd;
    channel.play(samples, (start + TRIFLE) / STREAM_RATE, () => {
      if (state !== "playing" || start < runStart) return;
      if (end === runEnd && waiting.length === 0) endRun();
      else goOn();
    });
  }

  function goOn() {
    if (state === "playing" && runEnd < clock() + SHORTEST_LEAD && waiting.length > 0) endRun();
    if (state === "filling") {
      if (ended ? waiting.length === 0 : waitingSamples() < fill) {
        if (ended) finish();
        return;
      }
      runStart = clock() + LEAD;
      runEnd = runStart;
      state = "playing";
      tell("playing");
    }
    while (state === "playing" && waiting.length > 0 && runEnd - clock() < AHEAD) playPiece();
  }

  return {
    append(samples: Float32Array) {
      if (state === "over" || ended || samples.length === 0) return;
      waiting.push(samples);
      goOn();
    },
    /** Nothing more comes: plays out and tells "idle". */
    end() {
      if (state === "over" || ended) return;
      ended = true;
      if (state === "filling") goOn();
    },
    stop() {
      if (state === "over") return;
      playedBefore = played();
      state = "over";
      waiting = [];
      channel.close();
      tell("stopped");
    },
    isOver: () => state === "over",
    positionMs: () => (played() / STREAM_RATE) * 1000,
    bufferedMs: () => {
      const scheduled = state === "playing" ? playedBefore + runEnd - runStart - played() : 0;
      return ((scheduled + waitingSamples()) / STREAM_RATE) * 1000;
    },
    level: () => (state === "playing" ? channel.level() : 0),
    drySpells: () => drySpells,
  };
}

export type PcmStream = ReturnType<typeof createPcmStream>;

/** Joins what lies at the front of a queue, up to a length. */
function takePiece(queue: Float32Array[], length: number): Float32Array<ArrayBuffer> {
  const parts: Float32Array[] = [];
  let total = 0;
  while (queue[0] && (total === 0 || total + queue[0].length <= length)) {
    const part = queue.shift() as Float32Array;
    parts.push(part);
    total += part.length;
  }
  const piece = new Float32Array(total);
  let at = 0;
  for (const part of parts) {
    piece.set(part, at);
    at += part.length;
  }
  return piece;
}
