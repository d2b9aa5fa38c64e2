import { HeaderShownContext } from "@react-navigation/elements";
import { useNavigation } from "@react-navigation/native";
import { use } from "react";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { EmptyState } from "@/ui/EmptyState";
import { Screen } from "@/ui/Screen";

/** Stands in for every screen that is not built yet. Without a header it shows the way back itself. */
export function PlaceholderScreen() {
  const { t } = useMobileCoreI18n();
  const hasHeader = use(HeaderShownContext);
  const { canGoBack, goBack, getState } = useNavigation();
  const leadsBack = !hasHeader && canGoBack() && getState()?.index !== 0;
  return (
    <Screen>
      <EmptyState
        title={t("core_coming_soon")}
        actionLabel={t("core_voice_back_label")}
        onAction={leadsBack ? goBack : undefined}
      />
    </Screen>
  );
}
