import { clearManifest } from "@/audio/ttsManifest";
import { directClient } from "@/data/http";
import { onSignOutCleanUp } from "@/data/signOut";
import { bindDiagnosticsUpload } from "@/services/diagnostics/upload";

/** Lower modules that need a higher one get it here, once, when the app starts. */
bindDiagnosticsUpload(async (path, form, options) => (await directClient.post(path, form, options)).data);

onSignOutCleanUp(clearManifest);
