import { useState } from "react";
import { useAuthStore } from "@/data/authStore";
import { queryClient } from "@/data/queryClient";
import { showFailure } from "@/data/showFailure";
import { deleteAccount } from "@/data/userApi";
import { useUserStore } from "@/data/userStore";
import type { Translator } from "@/i18n/messages";
import { showAlert } from "@/platform/alerts";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import { useOneAtATime } from "@/ui/useOneAtATime";

const DELETION = {
  category: "auth",
  errorCode: "ACCOUNT_DELETE_FAILED",
  operation: "account_delete",
  screen: "MeSettings",
};

/** The road from the settings to a deleted account. */
export function useAccountDeletion(t: Translator) {
  const [isAsking, setIsAsking] = useState(false);
  const [isDeleting, run] = useOneAtATime();

  const handleConfirmAccountDeletion = (confirmation: string) =>
    run(async () => {
      try {
        await withFailureReport(DELETION, () => deleteAccount({ confirmation, acknowledged: true }));
      } catch (error) {
        showFailure(t("core_error"), error, t("core_delete_account_failed"));
        return;
      }
      setIsAsking(false);
      queryClient.clear();
      useUserStore.getState().clearUser();
      void useAuthStore.getState().signOut();
      showAlert(t("core_account_deleted"), t("core_account_deleted_msg"));
    });

  return {
    isAsking,
    isDeleting,
    ask: () => setIsAsking(true),
    cancel: () => setIsAsking(false),
    handleConfirmAccountDeletion,
  };
}
