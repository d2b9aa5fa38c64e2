export interface XpEntry {
  id: number;
  eventType: string;
  xpDelta: number;
}

interface EarnedXp {
  /** by the latest points */
  point?: number;
  /** in the whole call */
  call?: number;
}

const POINT_DONE = "gam_lesson_point_done";
const PREVIEW_XP = 5;
const PAGE = 50;
const NONE: EarnedXp = {};

/** What the points of a call have earned, as far as the ledger tells. */
export function createCallXp(
  readLedger: (count: number) => Promise<XpEntry[]>,
  preview?: { xpPerPoint?: number | null },
) {
  let baseline: number | undefined;
  let lastSeen = 0;
  const sum = (entries: XpEntry[], after: number) => {
    const earned = entries.filter(({ id, eventType }) => id > after && eventType === POINT_DONE);
    return earned.length ? earned.reduce((total, { xpDelta }) => total + xpDelta, 0) : undefined;
  };
  return {
    NONE,
    async begin(): Promise<void> {
      try {
        const [newest] = await readLedger(1);
        baseline = newest?.id ?? 0;
        lastSeen = baseline;
      } catch {
        // The call tells of no experience then.
      }
    },
    async read(points: number): Promise<EarnedXp> {
      if (preview) {
        const { xpPerPoint = PREVIEW_XP } = preview;
        return xpPerPoint === null ? NONE : { point: xpPerPoint, call: xpPerPoint * points };
      }
      if (baseline === undefined) return NONE;
      try {
        const entries = await readLedger(PAGE);
        const before = lastSeen;
        lastSeen = Math.max(lastSeen, entries[0]?.id ?? 0);
        return { point: sum(entries, before), call: sum(entries, baseline) || undefined };
      } catch {
        return NONE;
      }
    },
  };
}
