/*
 * Shows the card that stands in for recommendations that failed to load; its retry button hands
 * straight back to the caller.
 */
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { AppCard } from "@/ui/controls/AppCard";
import { ErrorState } from "@/ui/ErrorState";

export function FeedFailed({ onRetry }: { onRetry: () => void }) {
  const { t } = useMobileCoreI18n();
  return (
    <AppCard>
      <ErrorState title={t("core_recommend_load_failed")} retryLabel={t("core_retry")} onRetry={onRetry} />
    </AppCard>
  );
}
