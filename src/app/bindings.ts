import { clearManifest } from "@/audio/tts/ttsManifest";
import { number, record, required, text } from "@/data/answer";
import { directClient } from "@/data/http";
import { onSignOutCleanUp } from "@/data/signOut";
import { followEarnings } from "@/features/progress/earnings";
import { bindDiagnosticsUpload } from "@/services/diagnostics/upload";

/** Lower modules that need a higher one get it here, once, when the app starts. */
const readReceipt = record({ reportId: required(text), publicUrl: text, sizeBytes: number });
bindDiagnosticsUpload(async (path, form, options) =>
  readReceipt((await directClient.post(path, form, options)).data),
);

onSignOutCleanUp(clearManifest);
followEarnings();
