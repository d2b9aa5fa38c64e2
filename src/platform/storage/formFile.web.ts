import type { Bytes } from "@/platform/types";
import { type FilePath, files } from "./files";

/** A file as a part of a multipart form. */
export async function formFile(path: FilePath, type: string): Promise<Blob> {
  const name = path.slice(path.lastIndexOf("/") + 1);
  return new File([new Uint8Array(await files.readBytes(path))], name, { type });
}

/** The same for what is no file yet. */
export const formBytes = (bytes: Bytes, name: string, type: string): Blob =>
  new File([bytes], name, { type });
