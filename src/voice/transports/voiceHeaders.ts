/*
 * Builds the headers for a conversation's requests from the sign-in token, the device's locale and
 * timezone, and the learning space.
 */
import { useAuthStore } from "@/data/authStore";
import { getApiClientCachedSettingsSnapshot } from "@/data/http";
import { learningSpaceHeader } from "@/data/requestHeaders";
import { formattingLocale } from "@/platform/device";
import { getTimezoneHeaders } from "@/services/timezone";
import { loadCachedUserSettings } from "@/services/userSettings";

/** For the requests of a conversation, which do not go through the HTTP clients. The languages are the device's. */
export async function buildVoiceHeaders(): Promise<Record<string, string>> {
  // Stored settings are loaded only when there is no snapshot in memory.
  const settings = getApiClientCachedSettingsSnapshot() ?? (await loadCachedUserSettings());
  // Read at each call, so a new sign-in counts from the next build on.
  const { token } = useAuthStore.getState();
  const deviceLocale = formattingLocale() || "en-US";
  // A pair of header name and value. Without it the selector source is left out too.
  const space = learningSpaceHeader({ method: "post", path: "", settings, deviceLocale });
  return {
    ...(token && { Authorization: `Bearer ${token}` }),
    "X-User-Locale": deviceLocale,
    ...getTimezoneHeaders(),
    "X-Corvane-Ui-Locale": deviceLocale,
    "X-Corvane-Support-Locale": deviceLocale,
    ...(space && { [space[0]]: space[1], "X-Corvane-Selector-Source": "device" }),
  };
}
