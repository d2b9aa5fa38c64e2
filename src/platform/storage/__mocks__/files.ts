/*
 * Holds files in one map from path to bytes and times, so tests can write and read without a
 * device or browser storage. Writes and appends all end in `put`; reads that need a file go
 * through `existing`, which throws when the path is unknown. The map is never cleared here, so
 * files stay from one test to the next within a module instance.
 */
import type { Bytes, FileInfo, FilePath } from "@/platform/types";

interface MemoryFile {
  bytes: Bytes;
  modifiedAt: number;
  createdAt: number;
}

const stored = new Map<FilePath, MemoryFile>();

/**
 * Always a copy, so a caller that reuses its buffer does not change the stored file.
 */
const bytesOf = (content: string | Uint8Array): Bytes =>
  new Uint8Array(typeof content === "string" ? new TextEncoder().encode(content) : content);

const infoOf = (path: FilePath, { bytes, modifiedAt, createdAt }: MemoryFile): FileInfo => ({
  path,
  name: path.slice(path.lastIndexOf("/") + 1),
  size: bytes.length,
  modifiedAt,
  createdAt,
});

function existing(path: FilePath): MemoryFile {
  const file = stored.get(path);
  if (!file) throw new Error(`There is no file ${path}`);
  return file;
}

function put(path: FilePath, bytes: Bytes) {
  const now = Date.now();
  // The first creation time survives every later write.
  stored.set(path, { bytes, modifiedAt: now, createdAt: stored.get(path)?.createdAt ?? now });
}

/** Files in memory, for tests that call `jest.mock("@/platform/storage/files")`. */
export const files: typeof import("@/platform/storage/files").files = {
  async info(path) {
    const file = stored.get(path);
    return file ? infoOf(path, file) : null;
  },
  readText: async (path) => new TextDecoder().decode(existing(path).bytes),
  readBytes: async (path) => existing(path).bytes,
  readRange: async (path, offset, length) => existing(path).bytes.slice(offset, offset + length),
  write: async (path, content) => put(path, bytesOf(content)),
  append: async (path, content) => files.appendAtOnce(path, content),
  appendAtOnce(path, content) {
    // A missing file counts as empty, so appending creates it.
    const before = stored.get(path)?.bytes ?? new Uint8Array();
    const added = bytesOf(content);
    const joined = new Uint8Array(before.length + added.length);
    joined.set(before);
    joined.set(added, before.length);
    put(path, joined);
  },
  list: async (folder) =>
    [...stored]
      .filter(([path]) => path.startsWith(`${folder}/`) && !path.includes("/", folder.length + 1))
      .map(([path, file]) => infoOf(path, file)),
  async rename(from, to) {
    stored.set(to, existing(from));
    stored.delete(from);
  },
  async remove(path) {
    stored.delete(path);
  },
  async download() {
    throw new Error("There is no network here");
  },
  uri: async (path) => `memory:${path}`,
  releaseUri() {},
};
