import type { Bytes, FileInfo, FilePath } from "@/platform/types";

export type { FileInfo, FilePath };

/** A file's content lies in pieces, each under the file's id and the offset of its first byte. */
interface FileRecord {
  id: string;
  size: number;
  modifiedAt: number;
  createdAt: number;
}

const PIECE_SIZE = 256 * 1024;
/** Small appends join the last piece until it has this size, so that a log does not fall into thousands of pieces. */
const JOIN_BELOW = 16 * 1024;

let database: Promise<IDBDatabase> | undefined;

function open(): Promise<IDBDatabase> {
  database ??= new Promise<IDBDatabase>((resolve, reject) => {
    const request = indexedDB.open("selvano-files", 1);
    request.onupgradeneeded = () => {
      request.result.createObjectStore("files");
      request.result.createObjectStore("pieces");
    };
    request.onerror = () => reject(request.error);
    request.onsuccess = () => {
      // The browser may close it (storage cleared, a newer version in another tab): the next call opens it anew.
      request.result.onclose = forget;
      request.result.onversionchange = () => {
        request.result.close();
        forget();
      };
      resolve(request.result);
    };
  });
  database.catch(forget);
  return database;
}

const forget = () => {
  database = undefined;
};

const result = <T>(request: IDBRequest<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

/**
 * One transaction over both stores. The browser lets only one writing transaction run at a time, across all tabs,
 * and undoes it whole when a step fails.
 */
async function transact<T>(
  mode: IDBTransactionMode,
  work: (files: IDBObjectStore, pieces: IDBObjectStore) => Promise<T>,
): Promise<T> {
  const transaction = (await open()).transaction(["files", "pieces"], mode);
  const done = new Promise<void>((resolve, reject) => {
    transaction.oncomplete = () => resolve();
    transaction.onabort = () => reject(transaction.error ?? new Error("The browser's storage gave up"));
  });
  done.catch(() => {});
  try {
    const value = await work(transaction.objectStore("files"), transaction.objectStore("pieces"));
    await done;
    return value;
  } catch (error) {
    try {
      transaction.abort();
    } catch {
      // It has ended by itself.
    }
    throw transaction.error ?? error;
  }
}

const bytesOf = (content: string | Uint8Array): Uint8Array =>
  typeof content === "string" ? new TextEncoder().encode(content) : content;

const piecesFrom = (id: string, offset = 0) =>
  IDBKeyRange.bound([id, offset], [id, Number.POSITIVE_INFINITY]);

const infoOf = (path: FilePath, { size, modifiedAt, createdAt }: FileRecord): FileInfo => ({
  path,
  name: path.slice(path.lastIndexOf("/") + 1),
  size,
  modifiedAt,
  createdAt,
});

async function existing(files: IDBObjectStore, path: FilePath): Promise<FileRecord> {
  const file: FileRecord | undefined = await result(files.get(path));
  if (!file) throw new Error(`There is no file ${path}`);
  return file;
}

function addPieces(pieces: IDBObjectStore, id: string, offset: number, bytes: Uint8Array): void {
  for (let start = 0; start < bytes.length; start += PIECE_SIZE) {
    // A copy, since a view would store the whole buffer behind it.
    pieces.put(bytes.slice(start, start + PIECE_SIZE), [id, offset + start]);
  }
}

/** The last piece that begins at or before an offset. */
async function pieceAt(
  pieces: IDBObjectStore,
  id: string,
  offset: number,
): Promise<{ offset: number; bytes: Bytes }> {
  const cursor = await result(pieces.openCursor(IDBKeyRange.bound([id, 0], [id, offset]), "prev"));
  return cursor
    ? { offset: (cursor.key as [string, number])[1], bytes: cursor.value }
    : { offset: 0, bytes: new Uint8Array() };
}

async function replace(files: IDBObjectStore, pieces: IDBObjectStore, path: FilePath, content: Uint8Array) {
  const old: FileRecord | undefined = await result(files.get(path));
  if (old) pieces.delete(piecesFrom(old.id));
  const now = Date.now();
  const id = `${now}-${Math.random()}`;
  const file: FileRecord = { id, size: content.length, modifiedAt: now, createdAt: old?.createdAt ?? now };
  addPieces(pieces, id, 0, content);
  files.put(file, path);
  return file;
}

async function readRange(path: FilePath, offset: number, length: number): Promise<Bytes> {
  return transact("readonly", async (files, pieces) => {
    const file = await existing(files, path);
    const end = Math.min(file.size, offset + length);
    const bytes = new Uint8Array(Math.max(0, end - offset));
    if (bytes.length === 0) return bytes;
    const first = await pieceAt(pieces, file.id, offset);
    const range = IDBKeyRange.bound([file.id, first.offset], [file.id, end], false, true);
    let position = first.offset;
    for (const piece of (await result(pieces.getAll(range))) as Bytes[]) {
      const from = Math.max(0, offset - position);
      bytes.set(piece.subarray(from, end - position), position + from - offset);
      position += piece.length;
    }
    return bytes;
  });
}

const readBytes = (path: FilePath) => readRange(path, 0, Number.POSITIVE_INFINITY);

export const files = {
  info: (path: FilePath): Promise<FileInfo | null> =>
    transact("readonly", async (files) => {
      const file: FileRecord | undefined = await result(files.get(path));
      return file ? infoOf(path, file) : null;
    }),
  readText: async (path: FilePath): Promise<string> => new TextDecoder().decode(await readBytes(path)),
  readBytes,
  /** At most `length` bytes from `offset`; fewer at the end of the file. */
  readRange,
  /** Replaces the whole file. */
  write: (path: FilePath, content: string | Uint8Array): Promise<void> =>
    transact("readwrite", async (files, pieces) => {
      await replace(files, pieces, path, bytesOf(content));
    }),
  append: (path: FilePath, content: string | Uint8Array): Promise<void> =>
    transact("readwrite", async (files, pieces) => {
      const added = bytesOf(content);
      const file: FileRecord | undefined = await result(files.get(path));
      if (!file) {
        await replace(files, pieces, path, added);
        return;
      }
      const last = await pieceAt(pieces, file.id, file.size);
      if (last.bytes.length < JOIN_BELOW) {
        const joined = new Uint8Array(last.bytes.length + added.length);
        joined.set(last.bytes);
        joined.set(added, last.bytes.length);
        addPieces(pieces, file.id, last.offset, joined);
      } else {
        addPieces(pieces, file.id, file.size, added);
      }
      files.put({ ...file, size: file.size + added.length, modifiedAt: Date.now() }, path);
    }),
  /** Browsers offer no storage for files that is written in one step; no error ends a page either. */
  appendAtOnce: (path: FilePath, content: string | Uint8Array): void => {
    files.append(path, content).catch(() => {});
  },
  /** The files directly in a folder; none when there is no such folder. */
  list: (folder: FilePath): Promise<FileInfo[]> =>
    transact("readonly", async (files) => {
      const range = IDBKeyRange.bound(`${folder}/`, `${folder}0`, false, true);
      const [paths, records] = await Promise.all([
        result(files.getAllKeys(range)),
        result(files.getAll(range)),
      ]);
      return (paths as FilePath[])
        .map((path, index) => infoOf(path, records[index]))
        .filter(({ path }) => !path.includes("/", folder.length + 1));
    }),
  /** Replaces what stands at `to`. */
  rename: (from: FilePath, to: FilePath): Promise<void> =>
    transact("readwrite", async (files, pieces) => {
      const file = await existing(files, from);
      if (from === to) return;
      const replaced: FileRecord | undefined = await result(files.get(to));
      if (replaced) pieces.delete(piecesFrom(replaced.id));
      files.put(file, to);
      files.delete(from);
    }),
  /** Nothing happens when there is no such file. */
  remove: (path: FilePath): Promise<void> =>
    transact("readwrite", async (files, pieces) => {
      const file: FileRecord | undefined = await result(files.get(path));
      if (!file) return;
      pieces.delete(piecesFrom(file.id));
      files.delete(path);
    }),
  /** Fetches an address into a file; fails on any status outside 200 to 299. */
  async download(url: string, path: FilePath): Promise<FileInfo> {
    const response = await fetch(url);
    if (!response.ok) throw new Error(`The download failed with status ${response.status}`);
    const content = new Uint8Array(await response.arrayBuffer());
    return transact("readwrite", async (files, pieces) =>
      infoOf(path, await replace(files, pieces, path, content)),
    );
  },
  /** An address that players understand. It holds memory until it is given to `releaseUri`. */
  async uri(path: FilePath): Promise<string> {
    // Not every browser listens into a sound to learn its kind.
    const type = path.endsWith(".mp3") ? "audio/mpeg" : "audio/wav";
    return URL.createObjectURL(new Blob([await readBytes(path)], { type }));
  },
  releaseUri: (uri: string): void => URL.revokeObjectURL(uri),
};
