import { decodeBase64 } from "@/platform/storage/base64";
import { files } from "@/platform/storage/files";

/** Writes each sound over the one before, and gives the path to it. */
export const keepSoundAs = (path: `cache/${string}`) => async (wavBase64: string) => {
  await files.write(path, decodeBase64(wavBase64));
  return path;
};
