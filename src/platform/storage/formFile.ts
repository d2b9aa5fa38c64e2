import { type FilePath, files } from "./files";

/** A file as a part of a multipart form; the system reads it from the device while it is sent. */
export async function formFile(path: FilePath, type: string): Promise<Blob> {
  const name = path.slice(path.lastIndexOf("/") + 1);
  return { uri: await files.uri(path), name, type } as unknown as Blob;
}
