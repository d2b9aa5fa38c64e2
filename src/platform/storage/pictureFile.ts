import { Image } from "expo-image";

/** A picture from an address as a file on the device, for drawings that cannot fetch one. */
export async function pictureFile(address: string): Promise<string> {
  let path = await Image.getCachePathAsync(address);
  if (!path && (await Image.prefetch(address, "disk"))) path = await Image.getCachePathAsync(address);
  if (!path) throw new Error("The picture cannot be fetched.");
  return path.startsWith("file:") ? path : `file://${path}`;
}
