import { useAuthStore } from "@/data/authStore";
import { setApiClientCachedSettings } from "@/data/http";
import { queryClient } from "@/data/queryClient";
import { getUserSettingsWithToken } from "@/data/userApi";
import { useUserStore } from "@/data/userStore";
import { sleep, systemClock } from "@/platform/clock";
import { clearCachedUserSettings, saveCachedUserSettings } from "@/services/userSettings";

/** Makes a session of a token. The app is shown by the account's settings, so these come first. */
export async function startSession(token: string): Promise<void> {
  await clearCachedUserSettings();
  setApiClientCachedSettings(null);
  queryClient.clear();
  useUserStore.getState().clearUser();
  await preloadUserSettings(token);
  useAuthStore.getState().setToken(token);
  // Stored anew, as this session's own.
  await saveCachedUserSettings({});
}

async function preloadUserSettings(token: string): Promise<void> {
  let lastFailure: unknown;
  for (const delay of [0, 400, 1200]) {
    if (delay > 0) await sleep(systemClock, delay);
    try {
      await getUserSettingsWithToken(token);
      return;
    } catch (failure) {
      lastFailure = failure;
    }
  }
  throw lastFailure;
}
