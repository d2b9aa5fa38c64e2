import { useState } from "react";
import { useAuthStore } from "@/data/authStore";
import { isTransientNetworkError, queryClient } from "@/data/queryClient";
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
      let told: [title: string, message: string] = [t("core_account_deleted"), t("core_account_deleted_msg")];
      try {
        await withFailureReport(DELETION, () => deleteAccount({ confirmation, acknowledged: true }));
      } catch (error) {
        if (!isTransientNetworkError(error)) {
          return showFailure(t("core_error"), error, t("core_delete_account_failed"));
        }
        // The deletion may be planned by now. Nobody learns on in an account that ends in two weeks.
        told = [t("core_notice"), t("core_delete_account_unknown")];
      }
      queryClient.clear();
      useUserStore.getState().clearUser();
      // The dialog stays, and is busy: behind it are the settings of an account that is no more.
      await useAuthStore.getState().signOut();
      setIsAsking(false);
      showAlert(...told);
    });

  return {
    isAsking,
    isDeleting,
    ask: () => setIsAsking(true),
    cancel: () => setIsAsking(false),
    handleConfirmAccountDeletion,
  };
}
