/*
 * Holds the nickname being edited and saves it. A draft of null means that nobody is editing;
 * confirm checks the draft and passes it to save, which writes the server's answer to the user
 * store and closes the draft.
 */
import { useState } from "react";
import { showFailure } from "@/data/showFailure";
import { useUserStore } from "@/data/userStore";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showAlert } from "@/platform/alerts";
import { useOneAtATime } from "@/ui/useOneAtATime";
import { useUpdateProfileNameMutation } from "./queries";

const MAX_NICKNAME_LENGTH = 32;

/** The learner's name and the way to another one. */
export function useNickname() {
  const { t } = useMobileCoreI18n();
  const { userName, avatar, uid, setUserProfile } = useUserStore();
  const { mutateAsync: update } = useUpdateProfileNameMutation();
  const [draft, setDraft] = useState<string | null>(null);
  const [isSaving, run] = useOneAtATime();

  const save = (name: string) =>
    run(async () => {
      try {
        // Stores the name that the update returns, not the one typed; avatar and uid are passed on
        // as they were.
        setUserProfile({ name: await update(name), avatar, uid });
      } catch (error) {
        // What the server said lies in the request's own failure.
        const { cause } = error as Error;
        showFailure(t("core_update_failed"), cause, t("user_nickname_update_failed"));
        // The draft stays open after a failure, so the text can be sent again.
        return;
      }
      setDraft(null);
      showAlert(t("core_success"), t("user_nickname_updated"));
    });

  function confirm() {
    const name = draft?.trim() ?? "";
    // Spreading counts code points, not UTF-16 units: "👍" counts as 1, though its length is 2. The
    // cut in type counts the same way.
    const length = [...name].length;
    if (length < 1 || length > MAX_NICKNAME_LENGTH) {
      showAlert(t("core_validation_error"), t("user_nickname_length_error"));
    } else if (name === userName) setDraft(null);
    else save(name);
  }

  return {
    name: userName || t("user_default_name"),
    /** What is being typed; null while nothing is. */
    draft,
    isSaving,
    edit: () => setDraft(userName),
    type: (text: string) => setDraft([...text].slice(0, MAX_NICKNAME_LENGTH).join("")),
    cancel: () => setDraft(null),
    confirm,
  };
}
