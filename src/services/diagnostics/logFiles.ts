import { type FileInfo, type FilePath, files } from "@/platform/files";
import { createSerialQueue } from "@/services/serialQueue";

const FOLDER: FilePath = "documents/diagnostics";
const ACTIVE_FILE: FilePath = `${FOLDER}/app-diagnostics.log`;
const ROTATED_PREFIX = "app-diagnostics-";

const ROTATION_BYTES = 2 * 1024 * 1024;
export const MAX_TOTAL_BYTES = 30 * 1024 * 1024;
export const RETENTION_HOURS = 72;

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

/** Rotated files go when they are too old, and the oldest of them while all together are too large. */
async function cleanupFiles(): Promise<void> {
  const oldest = Date.now() - RETENTION_HOURS * 3_600_000;
  for (const file of await listDiagnosticFiles()) {
    const time = fileTime(file);
    if (file.path !== ACTIVE_FILE && time > 0 && time < oldest) await removed(file.path);
  }
  const left = (await listDiagnosticFiles()).sort(oldestFirst);
  let total = totalSize(left);
  for (const file of left) {
    if (total <= MAX_TOTAL_BYTES) return;
    if (file.path !== ACTIVE_FILE && (await removed(file.path))) total -= file.size;
  }
}

async function rotateIfNeeded(incomingBytes: number): Promise<void> {
  const active = await files.info(ACTIVE_FILE);
  if (!active || active.size + incomingBytes <= ROTATION_BYTES) return;
  await files.rename(ACTIVE_FILE, `${FOLDER}/${ROTATED_PREFIX}${fileStamp()}.log`).catch(() => {});
  await cleanupFiles();
}

export const pruneLogFiles = (): Promise<void> => inTurn(cleanupFiles);

export const appendText = (text: string): Promise<void> =>
  inTurn(async () => {
    const bytes = new TextEncoder().encode(text);
    await rotateIfNeeded(bytes.length);
    await files.append(ACTIVE_FILE, bytes);
  });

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
