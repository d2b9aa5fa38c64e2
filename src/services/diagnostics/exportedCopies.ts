import { type FilePath, files } from "@/platform/storage/files";

const FOLDER: FilePath = "cache/debug-export";

const uploading = new Set<FilePath>();

export const exportPath = (name: string): FilePath => `${FOLDER}/${name}`;

/** Nobody says when a shared copy has been read, so each stays until the next one is made or the log is cleared. */
export async function removeExportedCopies(): Promise<void> {
  const copies = await files.list(FOLDER).catch(() => []);
  for (const { path } of copies) {
    if (!uploading.has(path)) await files.remove(path).catch(() => {});
  }
}

/** Takes the place of an earlier file of that name. */
export async function createExportTextFile(name: string, text: string): Promise<FilePath> {
  await files.write(exportPath(name), text);
  return exportPath(name);
}

/** A copy for one upload, gone when that is over. */
export async function withUploadFile<T>(
  name: string,
  text: string,
  upload: (file: FilePath) => Promise<T>,
): Promise<T> {
  const path = exportPath(name);
  uploading.add(path);
  try {
    return await upload(await createExportTextFile(name, text));
  } finally {
    uploading.delete(path);
    await files.remove(path).catch(() => {});
  }
}
