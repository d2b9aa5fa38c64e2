import type { Translator } from "@/i18n/messages";
import { showAlert } from "@/platform/alerts";
import { copyText } from "@/platform/outside/clipboard";
import { shareText } from "@/platform/outside/share";

/** Where the clipboard cannot be reached, the share sheet passes the text on. */
export async function copyOrShare(text: string, label: string, t: Translator): Promise<void> {
  // Nothing has come yet, and what the learner copied before is not lost for it.
  if (!text) return;
  try {
    await copyText(text);
    showAlert(t("core_success"), t("user_copy_success", { label }));
  } catch {
    await shareText(text).catch(() => showAlert(t("core_action_failed"), t("user_copy_failed", { label })));
  }
}
