import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { EmptyState } from "@/ui/EmptyState";
import { Screen } from "@/ui/Screen";

/** Stands in for every screen that is not built yet. */
export function PlaceholderScreen() {
  const { t } = useMobileCoreI18n();
  return (
    <Screen>
      <EmptyState title={t("core_coming_soon")} />
    </Screen>
  );
}
