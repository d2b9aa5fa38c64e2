import { shareAsync } from "expo-sharing";
import { Platform, Share } from "react-native";
import { type FilePath, files } from "@/platform/storage/files";
import type { ShareOutcome } from "@/platform/types";

export type { ShareOutcome };

/** Opens the share sheet with a file; rejects when it cannot be opened. */
export async function shareFile(
  path: FilePath,
  { title, subject = title }: { title: string; subject?: string },
): Promise<void> {
  const url = await files.uri(path);
  // On Android the plain share sheet takes no files, and the one that does takes no subject.
  if (Platform.OS === "ios") await Share.share({ url, title }, { subject });
  else await shareAsync(url, { dialogTitle: title });
}

/** Opens the share sheet with a message; rejects when it cannot be opened. */
export async function shareText(
  message: string,
  { title, url }: { title?: string; url?: string } = {},
): Promise<ShareOutcome> {
  const { action } = await Share.share(url ? { message, title, url } : { message, title }, {
    subject: title,
  });
  return action === Share.dismissedAction ? "dismissed" : "shared";
}
