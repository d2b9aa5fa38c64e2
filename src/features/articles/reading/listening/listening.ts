/** How much of a text was heard during one visit. */
export interface ListenStats {
  /** time spent listening */
  listenedMs: number;
  /** of the whole text; an estimate while parts of it have not been heard */
  durationMs: number;
  /** the share of an article that was heard, 0 to 1 */
  coverageRatio?: number;
}

/** From here on an article counts as listened to. */
export const LISTEN_COMPLETION_RATIO = 0.8;

/** A greater step than these is a jump, and nothing was heard on the way. */
const LONGEST_STEP_MS = 2000;
const LONGEST_CHUNK_STEP_S = 1.5;

/** What was heard between two positions of a sound. */
export function clampListenDeltaMs(previous: number | undefined, current: number): number {
  const step = previous === undefined ? 0 : current - previous;
  return step > 0 && step <= LONGEST_STEP_MS ? step : 0;
}

export function listenCoveredRatio(listenedMs: number, durationMs: number): number {
  if (!(durationMs > 0 && Number.isFinite(durationMs) && Number.isFinite(listenedMs))) return 0;
  return Math.min(1, Math.max(0, listenedMs / durationMs));
}

type Interval = [from: number, to: number];

interface ChunkCoverage {
  byteStart: number;
  bytes: number;
  /** seconds, as are the intervals */
  duration: number;
  intervals: Interval[];
}

/** Remembers which parts of an article were heard, chunk by chunk. */
export function createListenCoverage(articleBytes: number) {
  const chunks = new Map<number, ChunkCoverage>();
  let listenedMs = 0;

  return {
    /** The sound of a chunk went on from one position to another, in seconds. */
    recordCoverage(
      chunk: { byteStart: number; byteEnd: number },
      from: number,
      to: number,
      duration: number,
    ) {
      const step = to - from;
      if (step <= 0 || step > LONGEST_CHUNK_STEP_S || duration <= 0) return;
      listenedMs += step * 1000;
      const { byteStart, byteEnd } = chunk;
      const before = chunks.get(byteStart)?.intervals ?? [];
      const intervals = merge([...before, [from, Math.min(to, duration)]]);
      chunks.set(byteStart, { byteStart, bytes: byteEnd - byteStart, duration, intervals });
    },

    stats(): ListenStats {
      const heard = [...chunks.values()];
      const bytes = sum(heard.map((chunk) => chunk.bytes));
      const seconds = sum(heard.map(({ duration }) => duration));
      const covered = sum(
        heard.flatMap((chunk) =>
          chunk.intervals.map(([from, to]) => ((to - from) / chunk.duration) * chunk.bytes),
        ),
      );
      return {
        listenedMs,
        durationMs: bytes > 0 ? (seconds * 1000 * articleBytes) / bytes : 0,
        coverageRatio: articleBytes > 0 ? Math.min(1, covered / articleBytes) : 0,
      };
    },
  };
}

const sum = (numbers: number[]) => numbers.reduce((total, one) => total + one, 0);

function merge(intervals: Interval[]): Interval[] {
  const merged: Interval[] = [];
  for (const [from, to] of intervals.sort((one, other) => one[0] - other[0])) {
    const last = merged.at(-1);
    if (last && from <= last[1]) last[1] = Math.max(last[1], to);
    else merged.push([from, to]);
  }
  return merged;
}

interface Today {
  dayKey: string;
  tasks: { type: string; completed: boolean }[];
}

/** Whether listening may have changed the tasks of the day that are on the device. */
export function shouldRefreshTodayAfterListen(today: Today | undefined, dayKey: string): boolean {
  if (today?.dayKey !== dayKey) return true;
  return today.tasks.some(({ type, completed }) => type === "listening" && !completed);
}
