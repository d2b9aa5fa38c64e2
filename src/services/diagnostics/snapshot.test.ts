import type { DiagnosticEntry } from "./log";
import { buildDiagnosticSnapshot, type DiagnosticSnapshotRequest } from "./snapshot";

const NOW = Date.parse("2026-01-05T08:30:00.000Z");
const MB = 1024 * 1024;
const MINUTE = 60_000;

function entry(seq: number, changes: Partial<DiagnosticEntry> & { at?: number } = {}): DiagnosticEntry {
  const { at = NOW - 1000 + seq, ...fields } = changes;
  return {
    ts: new Date(at).toISOString(),
    seq,
    level: "info",
    category: "app",
    event: `e${seq}`,
    appSessionId: "app-1",
    accountSegmentId: "mine",
    ...fields,
  };
}

const log = (...entries: (DiagnosticEntry | string)[]) =>
  entries.map((line) => `${typeof line === "string" ? line : JSON.stringify(line)}\n`).join("");

/** The newest file comes last. */
async function snapshot(contents: (string | Uint8Array)[], changes: Partial<DiagnosticSnapshotRequest> = {}) {
  const stored = contents.map((content) => Buffer.from(content));
  const text = await buildDiagnosticSnapshot({
    now: NOW,
    accountSegmentId: "mine",
    // A busy machine would use up the time limit.
    clock: () => 0,
    reader: {
      listFiles: async () =>
        stored.map(({ length }, index) => ({ id: String(index), sizeBytes: length, modifiedAt: index })),
      read: async (id, offset, length) =>
        stored[Number(id)]?.subarray(offset, offset + length) ?? new Uint8Array(),
    },
    ...changes,
  });
  const [header, ...entries] = text
    .trimEnd()
    .split("\n")
    .map((line) => JSON.parse(line));
  return { text, header, events: entries.map(({ event }) => event) };
}

it("holds the last quarter of an hour of one segment, each entry once, oldest first", async () => {
  const { text, header, events } = await snapshot(
    [
      log(entry(1, { at: NOW - 15 * MINUTE - 1 }), entry(2, { at: NOW - 15 * MINUTE })),
      log(entry(3), entry(4, { accountSegmentId: "other" }), entry(5), entry(6, { at: NOW + 1 })),
    ],
    { recentEntries: [entry(7, { at: NOW }), entry(5)] },
  );
  expect(events).toEqual(["e2", "e3", "e5", "e7"]);
  expect(text.split("\n")[0]).toBe(
    JSON.stringify({
      type: "diagnostic_snapshot",
      version: 1,
      accountSegmentId: "mine",
      from: "2026-01-05T08:15:00.000Z",
      to: "2026-01-05T08:30:00.000Z",
      scannedBytes: header.scannedBytes,
      truncated: false,
      entryCount: 4,
    }),
  );
  expect((await snapshot([])).text).toMatch(/"entryCount":0}\n$/);
});

it("leaves damaged and endless lines out and says so", async () => {
  const damaged = Buffer.from(log(entry(1), '{"ts":"broken', entry(2)));
  const notText = Buffer.concat([damaged, Buffer.from([0xc3, 0x28, 10])]);
  expect(await snapshot([notText])).toMatchObject({ events: ["e1", "e2"], header: { truncated: true } });

  const endless = log(entry(1), entry(2, { data: "x".repeat(1.3 * MB) }), entry(3));
  expect(await snapshot([endless])).toMatchObject({ events: ["e1", "e3"], header: { truncated: true } });
});

it("reads two megabytes at most and keeps the newest megabyte", async () => {
  const filler = { data: { note: "x".repeat(900), more: "y".repeat(900) } };
  const file = (first: number) => {
    const text = log(...Array.from({ length: 500 }, (_, index) => entry(first + index, filler)));
    return `${text.padEnd(MB - 1)}\n`;
  };
  const { text, header, events } = await snapshot([file(1), file(1001), file(2001)], { now: NOW + MINUTE });
  expect(header).toMatchObject({ scannedBytes: 2 * MB, truncated: true, entryCount: events.length });
  expect(Buffer.byteLength(text)).toBeLessThanOrEqual(MB);
  expect(Buffer.byteLength(text)).toBeGreaterThan(0.99 * MB);
  expect(events.at(-1)).toBe("e2500");
  expect(events[0]).toBe(`e${1500 - (events.length - 500) + 1}`);
});

it.each<[string, Partial<DiagnosticSnapshotRequest>]>([
  ["invalid diagnostic snapshot context", { now: Number.NaN }],
  ["invalid diagnostic snapshot context", { accountSegmentId: "" }],
  ["diagnostic snapshot cancelled or timed out", { cancelled: () => true }],
  [
    "invalid diagnostic file size",
    { reader: { listFiles: async () => [{ id: "0", sizeBytes: -1, modifiedAt: 0 }], read: jest.fn() } },
  ],
  [
    "invalid diagnostic range read",
    {
      reader: {
        listFiles: async () => [{ id: "0", sizeBytes: 9, modifiedAt: 0 }],
        read: async () => new Uint8Array(8),
      },
    },
  ],
])("fails with %p", async (message, changes) => {
  await expect(snapshot([log(entry(1))], changes)).rejects.toThrow(message);
});

it("gives up after a second, also when the files do not answer", async () => {
  jest.useFakeTimers();
  const reader = { listFiles: () => new Promise<never>(() => {}), read: jest.fn() };
  const built = expect(snapshot([], { reader })).rejects.toThrow("diagnostic snapshot timed out");
  await jest.advanceTimersByTimeAsync(1000);
  await built;
  jest.useRealTimers();
});
