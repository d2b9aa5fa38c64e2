import { openAuthSessionAsync } from "expo-web-browser";
import { Linking } from "react-native";
import type { AuthSessionResult } from "@/platform/types";

export type { AuthSessionResult };

/** Rejects when nothing on the device can open the address. */
export async function openUrl(url: string): Promise<void> {
  await Linking.openURL(url);
}

/** Rejects when there is no mail app. */
export const openMail = (address: string, subject?: string): Promise<void> =>
  openUrl(`mailto:${address}${subject ? `?subject=${encodeURIComponent(subject)}` : ""}`);

/** Undefined where the app cannot lead to any settings. */
export const openSystemSettings: (() => Promise<void>) | undefined = () => Linking.openSettings();

/** Opens a sign-in page and waits until it leads to an address that begins with `redirectUrl`. */
export async function openAuthSession(
  page: string | Promise<string>,
  redirectUrl: string,
): Promise<AuthSessionResult> {
  const result = await openAuthSessionAsync(await page, redirectUrl);
  return result.type === "success" ? { type: "success", url: result.url } : { type: "cancel" };
}

let launchLinkGiven = false;

/** The link that launched the app, to the first caller only; the system itself would repeat it until the app ends. */
export async function initialUrl(): Promise<string | null> {
  if (launchLinkGiven) return null;
  launchLinkGiven = true;
  return Linking.getInitialURL();
}

/** Links that reach the running app. */
export function onUrl(listener: (url: string) => void): () => void {
  const subscription = Linking.addEventListener("url", ({ url }) => listener(url));
  return () => subscription.remove();
}
