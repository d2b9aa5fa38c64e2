/*
 * Builds a size-limited text about one account segment, covering the fifteen minutes that end at
 * `now`. Entries come from memory first, then from the log files, latest modified first, each read
 * backwards in chunks. They all pass through `collect` into the collector, which filters,
 * deduplicates, sanitizes and orders them. Running out of room or scan budget only sets
 * `truncated` in the header, whereas a bad argument, a wrong read, a cancellation or the time
 * limit rejects the whole build. The counters and flags belong to one call and are shared by its
 * closures.
 */
import { utf8Length } from "@/services/utf8";
import type { DiagnosticEntry } from "./log";
import { sanitizeDiagnosticData } from "./sanitize";

export const DIAGNOSTIC_SNAPSHOT_CHUNK_BYTES = 64 * 1024;
export const DIAGNOSTIC_SNAPSHOT_MAX_BYTES = 1024 * 1024;
export const DIAGNOSTIC_SNAPSHOT_SCAN_BYTES = 2 * 1024 * 1024;
/** Leaves room for the header. */
const ENTRY_BYTES = DIAGNOSTIC_SNAPSHOT_MAX_BYTES - 2048;
export const SNAPSHOT_WINDOW_MS = 15 * 60_000;
/**
 * Applied twice: `check` measures it between steps with the given clock, and a real timer ends a
 * wait for a reader that does not answer.
 */
const TIME_LIMIT_MS = 1000;
const NEWLINE = 10;

export interface DiagnosticFileInfo {
  id: string;
  sizeBytes: number;
  modifiedAt: number;
}

export interface DiagnosticFileReader {
  listFiles(): Promise<DiagnosticFileInfo[]>;
  /** Exactly `length` bytes from `offset`. */
  read(id: string, offset: number, length: number): Promise<Uint8Array>;
}

export interface DiagnosticSnapshotRequest {
  /** The end of the window. */
  now: number;
  accountSegmentId: string;
  cancelled?: () => boolean;
  clock?: () => number;
  recentEntries?: readonly DiagnosticEntry[];
  reader: DiagnosticFileReader;
}

interface KeptEntry {
  time: number;
  seq: number;
  line: string;
  cost: number;
}

const isOlder = (a: KeptEntry, b: KeptEntry) => a.time < b.time || (a.time === b.time && a.seq < b.seq);

/** Keeps one segment's entries of the window, each once; when they grow too many, the oldest go. */
function createCollector(now: number, accountSegmentId: string) {
  /** Newest first: files are read from their end, so nearly every entry belongs at the end of this list. */
  const kept: KeptEntry[] = [];
  // Keys stay here after their entry was dropped for room, so a second copy cannot bring it back.
  const seen = new Set<string>();
  let bytes = 0;

  return {
    kept,
    /** False when something had to be dropped for room. */
    offer(entry: DiagnosticEntry): boolean {
      const time = Date.parse(entry.ts);
      if (entry.accountSegmentId !== accountSegmentId) return true;
      // Both ends count. The negated form also refuses an unreadable time, because every
      // comparison with NaN is false.
      if (!(time >= now - SNAPSHOT_WINDOW_MS && time <= now)) return true;
      const key = JSON.stringify([entry.appSessionId, entry.seq, entry.ts]);
      if (seen.has(key)) return true;
      seen.add(key);

      const { ts, seq, level, category, event, appSessionId, data } = entry;
      const line = JSON.stringify(
        sanitizeDiagnosticData({ ts, seq, level, category, event, appSessionId, accountSegmentId, data }),
      );
      // The extra byte is the newline that joins this line to the rest.
      const added = { time, seq: seq ?? 0, line, cost: utf8Length(line) + 1 };
      let place = kept.length;
      // With times 30, 20, 10 in the list, a 25 steps past 10 and 20, stops at 30 and lands at
      // index 1.
      while (place > 0 && !isOlder(added, kept[place - 1] as KeptEntry)) place--;
      kept.splice(place, 0, added);
      bytes += added.cost;

      let complete = true;
      while (bytes > ENTRY_BYTES) {
        // The last entry is the oldest, possibly the one just added. Were the list empty, the
        // fallback would set `bytes` to zero and end the loop.
        bytes -= kept.pop()?.cost ?? bytes;
        complete = false;
      }
      return complete;
    },
  };
}

/** What happened to one account segment in the last minutes, as a small text of one JSON line an entry. */
export async function buildDiagnosticSnapshot(request: DiagnosticSnapshotRequest): Promise<string> {
  const { now, accountSegmentId, reader, recentEntries = [], clock = Date.now } = request;
  const startedAt = clock();
  let stopped = false;
  let scannedBytes = 0;
  let truncated = false;

  const check = () => {
    if (stopped || request.cancelled?.() || clock() - startedAt >= TIME_LIMIT_MS) {
      throw new Error("diagnostic snapshot cancelled or timed out");
    }
  };

  const collector = createCollector(now, accountSegmentId);
  const collect = (entry: DiagnosticEntry) => {
    check();
    if (!collector.offer(entry)) truncated = true;
  };

  // Bytes that are no valid UTF-8 throw, so `acceptLine` drops the line instead of keeping
  // replacement characters.
  const decoder = new TextDecoder("utf-8", { fatal: true });
  const acceptLine = (bytes: Uint8Array) => {
    if (bytes.length === 0) return;
    let entry: unknown;
    try {
      entry = JSON.parse(decoder.decode(bytes));
    } catch {
      truncated = true;
      return;
    }
    // Valid JSON without a text `ts`, also a plain null, is passed over without marking the
    // snapshot truncated.
    if (typeof (entry as DiagnosticEntry | null)?.ts === "string") collect(entry as DiagnosticEntry);
  };

  /** Reads a file from its end, so that the newest entries are found first. */
  const scan = async ({ id, sizeBytes }: DiagnosticFileInfo) => {
    if (!Number.isSafeInteger(sizeBytes) || sizeBytes < 0) throw new Error("invalid diagnostic file size");
    let unread = sizeBytes;
    /** The end of a line whose start lies further back in the file. */
    let carry = new Uint8Array(0);
    // Set while the tail of an overlong line has been thrown away; its front, met at the next
    // newline further back, must then be skipped too.
    let skipNext = false;

    while (unread > 0 && scannedBytes < DIAGNOSTIC_SNAPSHOT_SCAN_BYTES) {
      check();
      const length = Math.min(
        unread,
        DIAGNOSTIC_SNAPSHOT_CHUNK_BYTES,
        DIAGNOSTIC_SNAPSHOT_SCAN_BYTES - scannedBytes,
      );
      unread -= length;
      const chunk = await reader.read(id, unread, length);
      check();
      if (chunk.length !== length) throw new Error("invalid diagnostic range read");
      scannedBytes += length;

      // Take "aa\nbbb\n" in chunks of four: the first read gives "bbb\n" and carries "bbb"; the
      // second gives "aa\n", completes "bbb" and carries "aa", which is accepted after the loop.
      const buffer = new Uint8Array(length + carry.length);
      buffer.set(chunk);
      buffer.set(carry, length);
      let end = buffer.length;
      let newline = chunk.lastIndexOf(NEWLINE);
      while (newline >= 0) {
        if (!skipNext) acceptLine(buffer.subarray(newline + 1, end));
        skipNext = false;
        end = newline;
        // A negative start would count from the chunk's end and find the same newlines again,
        // hence the guard at zero.
        newline = newline > 0 ? chunk.lastIndexOf(NEWLINE, newline - 1) : -1;
      }
      carry = buffer.subarray(0, end);
      if (carry.length > DIAGNOSTIC_SNAPSHOT_MAX_BYTES) {
        carry = new Uint8Array(0);
        skipNext = true;
        truncated = true;
      }
    }
    // With bytes left unread, the carry may lack its front and is not parsed; at the start of the
    // file it is the whole first line.
    if (unread > 0) truncated = true;
    else if (!skipNext) acceptLine(carry);
  };

  const prepare = async () => {
    if (!Number.isFinite(now) || !accountSegmentId) throw new Error("invalid diagnostic snapshot context");
    for (const entry of recentEntries) collect(entry);
    check();
    const found = await reader.listFiles();
    check();
    for (const file of found.sort((a, b) => b.modifiedAt - a.modifiedAt)) {
      await scan(file);
      if (scannedBytes >= DIAGNOSTIC_SNAPSHOT_SCAN_BYTES) {
        truncated = true;
        break;
      }
    }
    check();

    // The collector holds the newest first; the text runs from oldest to newest.
    const lines = collector.kept.map(({ line }) => line).reverse();
    const header = sanitizeDiagnosticData({
      type: "diagnostic_snapshot",
      version: 1,
      accountSegmentId,
      from: new Date(now - SNAPSHOT_WINDOW_MS).toISOString(),
      to: new Date(now).toISOString(),
      scannedBytes,
      truncated,
      entryCount: lines.length,
    });
    const text = `${[JSON.stringify(header), ...lines].join("\n")}\n`;
    if (utf8Length(text) > DIAGNOSTIC_SNAPSHOT_MAX_BYTES) {
      throw new Error("diagnostic snapshot exceeds byte limit");
    }
    check();
    return text;
  };

  let timer: ReturnType<typeof setTimeout> | undefined;
  const timeLimit = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error("diagnostic snapshot timed out")), TIME_LIMIT_MS);
  });
  try {
    return await Promise.race([prepare(), timeLimit]);
  } finally {
    // The race does not stop its loser: this flag makes a `prepare` that is still waiting throw at
    // its next check.
    stopped = true;
    clearTimeout(timer);
  }
}
