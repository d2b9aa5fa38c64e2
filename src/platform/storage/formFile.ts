import type { Bytes } from "@/platform/types";
import { type FilePath, files } from "./files";

/** A file as a part of a multipart form; the system reads it from the device while it is sent. */
export async function formFile(path: FilePath, type: string): Promise<Blob> {
  const name = path.slice(path.lastIndexOf("/") + 1);
  return { uri: await files.uri(path), name, type } as unknown as Blob;
}

/** The same for what is no file yet, in a form that `streamingFetch` sends. A `Blob` of phones takes no bytes. */
export const formBytes = (bytes: Bytes, name: string, type: string): Blob =>
  ({ name, type, bytes: async () => bytes }) as unknown as Blob;
