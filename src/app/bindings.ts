// What was being written is forgotten also in a run that has not opened its screen.
import "@/features/articles/writing/articleDrafts";
import "@/features/articles/writing/articleOrders";
import { clearManifest } from "@/audio/tts/ttsManifest";
import { number, record, required, text } from "@/data/answer";
import { useAuthStore } from "@/data/authStore";
import { directClient } from "@/data/http";
import { signedInAccount } from "@/data/signedInAccount";
import { onSignOutCleanUp } from "@/data/signOut";
import { followLevel } from "@/features/articles/followLevel";
import { keyValueStore, storedKeys } from "@/platform/storage/keyValueStore";
import { bindDiagnosticsUpload } from "@/services/diagnostics/upload";
import { VOICE_HISTORY_CACHE_KEY_PREFIX } from "@/voice/rounds";

/** Lower modules that need a higher one get it here, once, when the app starts. */
const readReceipt = record({ reportId: required(text), publicUrl: text, sizeBytes: number });
bindDiagnosticsUpload(async (path, form, options) =>
  readReceipt((await directClient.post(path, form, options)).data),
);

onSignOutCleanUp(clearManifest);
followLevel();

/** The code that keeps conversations on the device may not have been loaded in this run. */
onSignOutCleanUp(async ({ isByHand }) => {
  if (!isByHand && !useAuthStore.getState().token) return;
  const own = `${VOICE_HISTORY_CACHE_KEY_PREFIX}:${signedInAccount()}:`;
  const isOthers = (key: string) => key.startsWith(VOICE_HISTORY_CACHE_KEY_PREFIX) && !key.startsWith(own);
  await Promise.all((await storedKeys()).filter(isOthers).map(keyValueStore.removeItem));
});
