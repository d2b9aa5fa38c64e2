import { type FilePath, files } from "@/platform/storage/files";
import type { ShareOutcome } from "@/platform/types";
import { copyText } from "./clipboard";

export type { ShareOutcome };

async function shareData(data: ShareData): Promise<ShareOutcome> {
  try {
    await navigator.share(data);
    return "shared";
  } catch (error) {
    if (error instanceof DOMException && error.name === "AbortError") return "dismissed";
    throw error;
  }
}

/** Opens the browser's share sheet with a file; where there is none for such a file, the file is downloaded. */
export async function shareFile(
  path: FilePath,
  { title }: { title: string; subject?: string },
): Promise<void> {
  const name = path.slice(path.lastIndexOf("/") + 1);
  const file = new File([await files.readBytes(path)], name, { type: "text/plain" });
  // No browser empties the cache folder, and what was made to be shared is not needed twice.
  if (path.startsWith("cache/")) await files.remove(path).catch(() => {});
  if (!(await isTakenByShareSheet({ files: [file], title }))) download(file);
}

/** Browsers also refuse single kinds of files, and every file that comes long after the tap. */
async function isTakenByShareSheet(data: ShareData): Promise<boolean> {
  if (!navigator.canShare?.(data)) return false;
  return shareData(data).then(
    () => true,
    () => false,
  );
}

function download(file: File): void {
  const anchor = document.createElement("a");
  anchor.href = URL.createObjectURL(file);
  anchor.download = file.name;
  anchor.click();
  // The download reads the address after the click has returned.
  setTimeout(() => URL.revokeObjectURL(anchor.href), 60_000);
}

/** Opens the browser's share sheet with a message; where there is none, the message is copied. */
export async function shareText(
  message: string,
  { title, url }: { title?: string; url?: string } = {},
): Promise<ShareOutcome> {
  if (typeof navigator.share === "function") return shareData({ text: message, title, url });
  await copyText(message);
  return "copied";
}
