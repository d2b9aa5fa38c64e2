import { Share } from "react-native";
import { type FilePath, files } from "./files";

/** "copied": there is no share sheet here, the text is on the clipboard instead. */
export type ShareOutcome = "shared" | "dismissed" | "copied";

/** Opens the share sheet with a file; rejects when it cannot be opened. */
export async function shareFile(
  path: FilePath,
  { title }: { title: string; subject?: string },
): Promise<void> {
  const sharing = await import("expo-sharing");
  await sharing.shareAsync(await files.uri(path), { dialogTitle: title });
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
