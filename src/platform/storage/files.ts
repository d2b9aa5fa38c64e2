import { Directory, File, FileMode, Paths } from "expo-file-system";
import type { Bytes, FileInfo, FilePath } from "@/platform/types";

export type { FileInfo, FilePath };

function split(path: FilePath): [Directory, string] {
  const [root, ...rest] = path.split("/");
  return [root === "cache" ? Paths.cache : Paths.document, rest.join("/")];
}
export const fileAt = (path: FilePath) => new File(...split(path));
const folderAt = (path: FilePath) => new Directory(...split(path));

function madeFile(path: FilePath): File {
  const file = fileAt(path);
  if (!file.exists) file.create({ intermediates: true });
  return file;
}

async function move(file: File, target: File): Promise<void> {
  target.parentDirectory.create({ intermediates: true, idempotent: true });
  await file.move(target, { overwrite: true });
}

const infoOf = (path: FilePath, file: File): FileInfo => ({
  path,
  name: file.name,
  size: file.size ?? 0,
  modifiedAt: file.modificationTime ?? 0,
  createdAt: file.creationTime ?? 0,
});

export const files = {
  async info(path: FilePath): Promise<FileInfo | null> {
    const file = fileAt(path);
    return file.exists ? infoOf(path, file) : null;
  },
  async readText(path: FilePath): Promise<string> {
    return fileAt(path).text();
  },
  async readBytes(path: FilePath): Promise<Bytes> {
    return fileAt(path).bytes();
  },
  /** At most `length` bytes from `offset`; fewer at the end of the file. */
  async readRange(path: FilePath, offset: number, length: number): Promise<Bytes> {
    const handle = fileAt(path).open(FileMode.ReadOnly);
    try {
      handle.offset = offset;
      return handle.readBytes(length);
    } finally {
      handle.close();
    }
  },
  /** Replaces the whole file; folders on the way are made. */
  async write(path: FilePath, content: string | Uint8Array): Promise<void> {
    madeFile(path).write(content);
  },
  async append(path: FilePath, content: string | Uint8Array): Promise<void> {
    files.appendAtOnce(path, content);
  },
  /** Done when it returns: for the last thing that is written before the app ends. */
  appendAtOnce(path: FilePath, content: string | Uint8Array): void {
    const handle = madeFile(path).open(FileMode.Append);
    try {
      handle.writeBytes(typeof content === "string" ? new TextEncoder().encode(content) : content);
    } finally {
      handle.close();
    }
  },
  /** The files directly in a folder; none when there is no such folder. */
  async list(folder: FilePath): Promise<FileInfo[]> {
    const directory = folderAt(folder);
    if (!directory.exists) return [];
    return directory
      .list()
      .filter((entry) => entry instanceof File)
      .map((file) => infoOf(`${folder}/${file.name}`, file));
  },
  /** Replaces what stands at `to`. */
  async rename(from: FilePath, to: FilePath): Promise<void> {
    if (from !== to) await move(fileAt(from), fileAt(to));
  },
  /** Nothing happens when there is no such file. */
  async remove(path: FilePath): Promise<void> {
    const file = fileAt(path);
    if (file.exists) file.delete();
  },
  /** Fetches an address into a file; fails on any status outside 200 to 299. */
  async download(url: string, path: FilePath): Promise<FileInfo> {
    const target = fileAt(path);
    const part = fileAt(`${path}.part`);
    try {
      part.parentDirectory.create({ intermediates: true, idempotent: true });
      await File.downloadFileAsync(url, part, { idempotent: true });
      await move(part, target);
    } catch (error) {
      if (part.exists) part.delete();
      throw error;
    }
    return infoOf(path, fileAt(path));
  },
  /** An address that players and pictures understand. Give it to `releaseUri` when they are done. */
  async uri(path: FilePath): Promise<string> {
    return fileAt(path).uri;
  },
  releaseUri(_uri: string): void {},
};
