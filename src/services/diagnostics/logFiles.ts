import { type FileInfo, type FilePath, files } from "@/platform/storage/files";
import { createSerialQueue } from "@/services/serialQueue";

const FOLDER: FilePath = "documents/diagnostics";
const ACTIVE_FILE: FilePath = `${FOLDER}/app-diagnostics.log`;
const ROTATED_PREFIX = "app-diagnostics-";

const HOUR_MS = 3_600_000;
const ROTATION_BYTES = 2 * 1024 * 1024;
/** However little is written, a file takes no more than the lines of one day. */
const ROTATION_AGE_MS = 24 * HOUR_MS;
export const MAX_TOTAL_BYTES = 30 * 1024 * 1024;
export const RETENTION_HOURS = 72;
/** Enough of a file to hold the time of its first line. */
const HEAD_BYTES = 64;

export interface DiagnosticStorageInfo {
  exists: boolean;
  sizeBytes: number;
  sizeKb: number;
  fileCount: number;
  earliestAt?: number;
  latestAt?: number;
}

/** Every change of the log files waits for the one before, so lines never interleave. A failed step is given up. */
const queue = createSerialQueue();
const inTurn = (step: () => Promise<void>) => queue(step).catch(() => {});

const fileTime = (file: FileInfo) => file.modifiedAt || file.createdAt;
/** Rotated files are named by their time and stand before the active one, also by name. */
export const oldestFirst = (a: FileInfo, b: FileInfo) =>
  a.modifiedAt - b.modifiedAt || (a.name < b.name ? -1 : 1);
export const newestFirst = (a: FileInfo, b: FileInfo) => oldestFirst(b, a);
const totalSize = (log: FileInfo[]) => log.reduce((sum, file) => sum + file.size, 0);

/** A time as it may stand in a file name. */
export const fileStamp = (time = new Date()) => time.toISOString().replace(/[:.]/g, "-");

export async function listDiagnosticFiles(): Promise<FileInfo[]> {
  const found = await files.list(FOLDER);
  return found.filter(({ path, name }) => path === ACTIVE_FILE || name.startsWith(ROTATED_PREFIX));
}

async function removed(path: FilePath): Promise<boolean> {
  try {
    await files.remove(path);
    return true;
  } catch {
    return false;
  }
}

/** When the first line of a file was written; 0 when nothing tells. */
async function beginningOf(file: FileInfo): Promise<number> {
  const head = await files.readRange(file.path, 0, Math.min(HEAD_BYTES, file.size)).catch(() => null);
  const [, time = ""] = /^\{"ts":"([^"]+)"/.exec(new TextDecoder().decode(head ?? undefined)) ?? [];
  return Date.parse(time) || fileTime(file);
}

let cleanedUpAt = 0;

/** Rotated files go when they hold a line that is too old, and the oldest while all together are too large. */
async function cleanupFiles(): Promise<void> {
  cleanedUpAt = Date.now();
  const oldest = cleanedUpAt - RETENTION_HOURS * HOUR_MS;
  for (const file of await listDiagnosticFiles()) {
    if (file.path === ACTIVE_FILE) continue;
    const beginning = await beginningOf(file);
    if (beginning > 0 && beginning < oldest) await removed(file.path);
  }
  const left = (await listDiagnosticFiles()).sort(oldestFirst);
  let total = totalSize(left);
  for (const file of left) {
    if (total <= MAX_TOTAL_BYTES) return;
    if (file.path !== ACTIVE_FILE && (await removed(file.path))) total -= file.size;
  }
}

/** When the active file was begun; unknown until this run has looked at it. */
let activeSince: number | undefined;

async function rotateIfNeeded(incomingBytes: number): Promise<void> {
  const now = Date.now();
  const active = await files.info(ACTIVE_FILE);
  activeSince = active ? (activeSince ?? (await beginningOf(active))) : now;
  const isFull = active !== null && active.size + incomingBytes > ROTATION_BYTES;
  const isDue = isFull || now - activeSince > ROTATION_AGE_MS;
  if (isDue) {
    await files.rename(ACTIVE_FILE, `${FOLDER}/${ROTATED_PREFIX}${fileStamp()}.log`).catch(() => {});
    activeSince = undefined;
  }
  if (isDue || now - cleanedUpAt > HOUR_MS) await cleanupFiles();
}

export const pruneLogFiles = (): Promise<void> => inTurn(cleanupFiles);

/** What was handed over and is not in the file yet. */
const waiting = new Set<{ text: string }>();

export function appendText(text: string): Promise<void> {
  const batch = { text };
  waiting.add(batch);
  return inTurn(async () => {
    if (!waiting.has(batch)) return;
    const bytes = new TextEncoder().encode(text);
    await rotateIfNeeded(bytes.length).catch(() => {});
    if (waiting.delete(batch)) await files.append(ACTIVE_FILE, bytes);
  });
}

/** For the last words of a run: the system ends the app before a step that waits for another would come. */
export function appendAtOnce(text: string): void {
  const earlier = [...waiting].map((batch) => batch.text);
  waiting.clear();
  files.appendAtOnce(ACTIVE_FILE, earlier.join("") + text);
}

export const removeLogFiles = (): Promise<void> =>
  inTurn(async () => {
    for (const file of await listDiagnosticFiles()) await removed(file.path);
  });

/** Reads when everything handed over so far has been written; new lines wait until it is done. */
export const readLogFiles = <T>(read: () => Promise<T>): Promise<T> => queue(read);

export async function measureLogFiles(): Promise<DiagnosticStorageInfo> {
  const found = await listDiagnosticFiles();
  const sizeBytes = totalSize(found);
  const times = found.map(fileTime).filter((time) => time > 0);
  return {
    exists: found.length > 0,
    sizeBytes,
    sizeKb: Math.round(sizeBytes / 1024),
    fileCount: found.length,
    ...(times.length > 0 && { earliestAt: Math.min(...times), latestAt: Math.max(...times) }),
  };
}
