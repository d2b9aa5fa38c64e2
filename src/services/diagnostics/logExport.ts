import { type FileInfo, type FilePath, files } from "@/platform/storage/files";
import { utf8Length } from "@/services/utf8";
import { capturePreviousOwner } from "./accountOwner";
import { appMetadata } from "./appMetadata";
import { flushAppDiagnostics, getDiagnosticIds, getRecentDiagnosticEntries } from "./log";
import {
  listDiagnosticFiles,
  MAX_TOTAL_BYTES,
  newestFirst,
  oldestFirst,
  RETENTION_HOURS,
  readLogFiles,
} from "./logFiles";
import { sanitizeDiagnosticValue } from "./sanitize";
import { buildDiagnosticSnapshot } from "./snapshot";

const COPY_BYTES = 256 * 1024;
const NEWLINE = 10;

/** The first line of whatever leaves the device. */
function exportManifest(): string {
  return JSON.stringify({
    type: "selvano-diagnostics-manifest",
    exportedAt: new Date().toISOString(),
    appSessionId: getDiagnosticIds().appSessionId,
    retentionHours: RETENTION_HOURS,
    maxTotalBytes: MAX_TOTAL_BYTES,
    metadata: sanitizeDiagnosticValue(appMetadata()),
  });
}

function readWholeLog<T>(read: () => Promise<T>): Promise<T> {
  flushAppDiagnostics();
  return readLogFiles(read);
}

interface ReadLimits {
  /** what the lines may take, each with its line break */
  bytes: number;
  /** what may be read from the files for them */
  readBytes: number;
  accepts?: (line: string) => boolean;
}

/** The whole lines at the end of the log, oldest first. */
async function readNewestLines({ bytes, readBytes, accepts }: ReadLimits): Promise<string[]> {
  const collected: string[] = [];
  let cost = 0;
  let read = 0;
  for (const file of (await listDiagnosticFiles()).sort(newestFirst)) {
    if (cost >= bytes || read >= readBytes) break;
    const length = Math.min(file.size, readBytes - read);
    const lines = await readLastLines(file, length);
    read += length;
    for (const line of lines.reverse()) {
      if (!line || (accepts && !accepts(line))) continue;
      cost += utf8Length(line) + 1;
      if (cost > bytes) return collected.reverse();
      collected.push(line);
    }
  }
  return collected.reverse();
}

async function readLastLines(file: FileInfo, length: number): Promise<string[]> {
  if (length === 0) return [];
  try {
    const tail = await files.readRange(file.path, file.size - length, length);
    const lines = new TextDecoder().decode(tail).split("\n");
    return length < file.size ? lines.slice(1) : lines;
  } catch {
    return [];
  }
}

/** The newest whole lines of every account, under a manifest, in fewer than `maxBytes` bytes. */
export async function buildDiagnosticsExportText({ maxBytes }: { maxBytes: number }): Promise<string> {
  const manifest = exportManifest();
  const budget = maxBytes - utf8Length(manifest) - 2;
  const lines = await readWholeLog(() => readNewestLines({ bytes: budget, readBytes: budget }));
  return `${[manifest, ...lines].join("\n")}\n`;
}

/** The whole log under a manifest, copied piece by piece. Resolves to the size of the file. */
export async function writeDiagnosticsExport(target: FilePath): Promise<number> {
  await files.write(target, `${exportManifest()}\n`);
  await readWholeLog(async () => {
    for (const file of (await listDiagnosticFiles()).sort(oldestFirst)) await copyLog(file, target);
  });
  return (await files.info(target))?.size ?? 0;
}

async function copyLog({ path, size }: FileInfo, target: FilePath): Promise<void> {
  let last = NEWLINE;
  for (let offset = 0; offset < size; offset += COPY_BYTES) {
    const piece = await files.readRange(path, offset, Math.min(COPY_BYTES, size - offset)).catch(() => null);
    if (!piece?.length) break;
    await files.append(target, piece);
    last = piece.at(-1) ?? last;
  }
  if (last !== NEWLINE) await files.append(target, "\n");
}

/** What the last run wrote for this account, for a report about its crash; null when it was someone else's. */
export async function buildCrashDiagnosticsText(userId: string, maxBytes: number): Promise<string | null> {
  const owner = await capturePreviousOwner();
  if (!owner?.userId || owner.userId !== userId) return null;
  const manifest = exportManifest();
  const budget = maxBytes - utf8Length(manifest) - 2;
  const mark = `"accountSegmentId":${JSON.stringify(owner.segmentId)}`;
  const accepts = (line: string) => line.includes(mark);
  const lines = await readWholeLog(() => readNewestLines({ bytes: budget, readBytes: budget * 4, accepts }));
  return lines.length > 0 ? `${[manifest, ...lines].join("\n")}\n` : null;
}

const nextTurn = () => new Promise<void>((resolve) => setTimeout(resolve, 0));

/** The last minutes of one account segment, from memory and from the files; nothing needs to be flushed for it. */
export function buildRecentDiagnosticSnapshot(request: {
  now: number;
  accountSegmentId: string;
  cancelled: () => boolean;
}): Promise<string> {
  return buildDiagnosticSnapshot({
    ...request,
    recentEntries: getRecentDiagnosticEntries(),
    reader: {
      async listFiles() {
        const found = await listDiagnosticFiles();
        return found
          .sort(newestFirst)
          .map(({ path, size, modifiedAt }) => ({ id: path, sizeBytes: size, modifiedAt }));
      },
      async read(id, offset, length) {
        await nextTurn();
        if (request.cancelled()) throw new Error("diagnostic snapshot cancelled");
        return files.readRange(id as FilePath, offset, length);
      },
    },
  });
}
