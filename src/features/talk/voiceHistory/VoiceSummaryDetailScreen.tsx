import { type RouteProp, useRoute } from "@react-navigation/native";
import type { RootRoutes } from "@/routes";
import { Screen } from "@/ui/Screen";
import { detailPage } from "./detailPage";
import { SummaryDetailView } from "./SummaryDetailView";

export function VoiceSummaryDetailScreen() {
  const { params } = useRoute<RouteProp<RootRoutes, "VoiceSummaryDetail">>();
  return (
    <Screen {...detailPage}>
      <SummaryDetailView key={params.summaryId} {...params} />
    </Screen>
  );
}
