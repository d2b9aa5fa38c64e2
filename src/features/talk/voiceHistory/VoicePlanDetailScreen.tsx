import { type RouteProp, useNavigation, useRoute } from "@react-navigation/native";
import type { RootRoutes } from "@/routes";
import { Screen } from "@/ui/Screen";
import { detailPage } from "./detailPage";
import { PlanDetailView } from "./PlanDetailView";

export function VoicePlanDetailScreen() {
  const { params } = useRoute<RouteProp<RootRoutes, "VoicePlanDetail">>();
  const navigation = useNavigation();
  const planId = Number(params?.planId);
  return (
    <Screen {...detailPage}>
      <PlanDetailView
        key={planId}
        planId={planId}
        onOpenSummary={({ id, createdAt, roundCount }) =>
          navigation.navigate("VoiceSummaryDetail", { summaryId: id, createdAt, roundCount })
        }
      />
    </Screen>
  );
}
