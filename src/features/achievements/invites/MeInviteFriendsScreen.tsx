import { useState } from "react";
import { failureMessage } from "@/data/failureMessage";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { spacing } from "@/theme/tokens";
import { ErrorState } from "@/ui/ErrorState";
import { Screen } from "@/ui/Screen";
import { ScreenLoading } from "@/ui/ScreenLoading";
import { InviteCodeCard } from "./InviteCodeCard";
import { InviteesDialog } from "./InviteesDialog";
import { InviterCard } from "./InviterCard";
import { InviteStatsCard } from "./InviteStatsCard";
import { useInvitation } from "./queries";

/** The learner's own invite code, who invited them, and whom they invited. */
export function MeInviteFriendsScreen() {
  const { t } = useMobileCoreI18n();
  const { invite, error, isLoadingError, refetch } = useInvitation();
  const [isListOpen, setIsListOpen] = useState(false);

  if (!invite) {
    return (
      <Screen>
        {isLoadingError ? (
          <ErrorState
            title={t("core_load_failed")}
            description={failureMessage(error, t("core_failed_to_load_profile"))}
            retryLabel={t("core_retry")}
            onRetry={refetch}
          />
        ) : (
          <ScreenLoading />
        )}
      </Screen>
    );
  }
  return (
    <Screen scroll column contentStyle={{ gap: spacing.md, paddingVertical: spacing.md }}>
      <InviteCodeCard invite={invite} />
      <InviterCard invite={invite} />
      <InviteStatsCard invite={invite} onOpenList={() => setIsListOpen(true)} />
      <InviteesDialog visible={isListOpen} onClose={() => setIsListOpen(false)} />
    </Screen>
  );
}
